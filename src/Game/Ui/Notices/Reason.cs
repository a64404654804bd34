using System.Numerics;
using Engine;

namespace Game;

/// <summary>Says beside what was tried why it can't be done, until the player goes on.</summary>
sealed class Reason : Component
{
    const float MaxWidth = 560, Margin = 12, AwayDistance = 60;

    /// <param name="why">Key of what the player reads.</param>
    /// <param name="target">Over this; over the pointer, if not said.</param>
    public static void Say(string why, SceneObject? target = null)
    {
        var bubble = Bubble(why, Side.Above);
        bubble.Object.GetBelow<Text>().First().MaxWidth = MaxWidth;
        var reason = bubble.Object.With(new Reason()).Get<Reason>()!;
        Stage.Current.Scene.Add(bubble);
        bubble.Object.Active = true;
        Stage.Current.Arrange();
        var anchor = target is null ? Stage.Current.Input.World : Stage.Current.ToWorld(new(target.ScreenRect.MidX, target.ScreenRect.Top));
        var limit = Vector2.Max(default, Stage.Current.Root.Size / 2 - bubble.Object.Size * new Vector2(0.5f, 1) - new Vector2(Margin));
        bubble.Object.WorldPosition = Vector2.Clamp(anchor + new Vector2(0, Margin), -limit, limit);       // whole, also at the screen's edge
        reason.WhenGoneOn(reason.Object.Destroy);
        reason.Run(reason.CloseWhenRead(Stage.Current.Input.World, I18N.ReadingTime(why)));
    }

    /// <summary>It lies on what can be pressed: whoever has read it and moves on doesn't need it.</summary>
    Routine CloseWhenRead(Vector2 from, float read)
    {
        yield return read;
        yield return Until(() => Vector2.Distance(Stage.Current.Input.World, from) > AwayDistance && !Object.HasPointer());
        Object.Destroy();
    }
}
