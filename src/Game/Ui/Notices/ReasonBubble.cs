using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A small bubble that says why something can't be done. The next press
/// closes it, or the pointer when it moves away after the reading time.
/// </summary>
sealed class ReasonBubble : Component
{
    const float MaxWidth = 560, Margin = 12, AwayDistance = 60;

    /// <param name="why">Key of the text.</param>
    /// <param name="target">Shown above this object; null for above the pointer.</param>
    public static void Show(string why, SceneObject? target = null)
    {
        var bubble = new ReasonBubble();
        Bubble(why, Side.Above).Object.With(bubble);
        bubble.Object.GetBelow<Text>().First().MaxWidth = MaxWidth;
        Stage.Current.Scene.Add(bubble);
        bubble.Object.Active = true;
        Stage.Current.Arrange();        // the place depends on the bubble's size
        var pointer = Stage.Current.Input.World;
        var anchor = target is null ? pointer : MiddleOfUpperEdge(target);
        var aboveAnchor = anchor + new Vector2(0, Margin);
        bubble.Object.WorldPosition = KeepOnScreen(aboveAnchor, bubble.Object.Size);
        bubble.AfterNextPress(bubble.Object.Destroy);
        bubble.Run(bubble.CloseWhenRead(I18N.ReadingTime(why), pointer));
    }

    static Vector2 MiddleOfUpperEdge(SceneObject target) =>
        Stage.Current.ToWorld(new(target.ScreenRect.MidX, target.ScreenRect.Top));

    /// <summary>
    /// Moves the position of a bubble's lower edge, so that the whole bubble is on the screen.
    /// Positions count from the middle of the screen, so the same limit holds for opposite edges.
    /// </summary>
    static Vector2 KeepOnScreen(Vector2 position, Vector2 bubbleSize)
    {
        var roomBeside = bubbleSize.X / 2 + Margin;
        var roomAbove = bubbleSize.Y + Margin;      // kept free below, too, where less would do
        var halfScreen = Stage.Current.Root.Size / 2;
        var limit = Vector2.Max(Vector2.Zero, halfScreen - new Vector2(roomBeside, roomAbove));
        return Vector2.Clamp(position, -limit, limit);
    }

    /// <summary>
    /// Closes the bubble after it could be read and the pointer has moved
    /// away, because it may cover something that the player wants to press.
    /// </summary>
    Routine CloseWhenRead(float readingSeconds, Vector2 pointerAtStart)
    {
        yield return readingSeconds;
        yield return Until(HasPointerLeft);
        Object.Destroy();

        bool HasPointerLeft()
        {
            var distance = Vector2.Distance(Stage.Current.Input.World, pointerAtStart);
            return distance > AwayDistance && !Object.HasPointer();
        }
    }
}
