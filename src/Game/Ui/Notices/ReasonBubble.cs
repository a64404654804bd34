namespace Game;

/// <summary>
/// A small bubble that says why something can't be done. The next press
/// closes it, or the pointer when it moves away after the reading time.
/// </summary>
sealed class ReasonBubble : Component
{
    const float MaxWidth = 560, Margin = 12, AwayDistance = 60;

    ReasonBubble(string why)
    {
        Bubble(why, Side.Above).Object.With(this);
        Object.GetBelow<Text>().First().MaxWidth = MaxWidth;
    }

    /// <summary>Shows why something can't be done, until that is read or the player presses anything.</summary>
    /// <param name="why">Key of the text.</param>
    /// <param name="target">Shown above this object; null for above the pointer.</param>
    public static void Show(string why, SceneObject? target = null)
    {
        var bubble = new ReasonBubble(why);
        Stage.Current.Scene.Add(bubble);
        bubble.Object.Active = true;
        Stage.Current.Arrange();        // gives the bubble its size
        var pointer = Stage.Current.Input.World;
        var point = target is null ? pointer : MiddleOfUpperEdge(target);
        bubble.Object.WorldPosition = PlaceAbove(point, bubble.Object.Size);
        bubble.AfterNextPress(bubble.Object.Destroy);
        bubble.Run(bubble.CloseWhenRead(I18N.ReadingTime(why), pointer));
    }

    static Vector2 MiddleOfUpperEdge(SceneObject target) =>
        Stage.Current.ToWorld(new(target.ScreenRect.MidX, target.ScreenRect.Top));

    /// <summary>
    /// Returns a position for the middle of the bubble's lower edge: above this point, or as near to
    /// that as the whole bubble fits on the screen. All positions count from the middle of the screen.
    /// </summary>
    static Vector2 PlaceAbove(Vector2 point, Vector2 bubbleSize)
    {
        var halfScreen = Stage.Current.Root.Size / 2;
        var maxX = MathF.Max(0, halfScreen.X - (bubbleSize.X / 2 + Margin));
        var maxY = MathF.Max(0, halfScreen.Y - (bubbleSize.Y + Margin));
        return new(Math.Clamp(point.X, -maxX, maxX), Math.Clamp(point.Y + Margin, -maxY, maxY));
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
