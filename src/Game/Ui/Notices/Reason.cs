using System.Numerics;
using Engine;

namespace Game;

/// <summary>Says beside what was tried why it can't be done, until the player goes on.</summary>
sealed class Reason : Component
{
    const float Widest = 560, Apart = 12, Far = 60;

    /// <param name="why">Key of what the player reads.</param>
    /// <param name="tried">Over this; over the pointer, if not said.</param>
    public static void Say(string why, SceneObject? tried = null)
    {
        var bubble = Bubble(why, Side.Above);
        bubble.Object.GetBelow<Text>().First().MaxWidth = Widest;
        var reason = bubble.Object.With(new Reason()).Get<Reason>()!;
        Stage.Current.Scene.Add(bubble);
        bubble.Object.Active = true;
        Stage.Current.Arrange();
        var at = tried is null ? Stage.Current.Input.World : Stage.Current.ToWorld(new(tried.ScreenRect.MidX, tried.ScreenRect.Top));
        var room = Vector2.Max(default, Stage.Current.Root.Size / 2 - bubble.Object.Size * new Vector2(0.5f, 1) - new Vector2(Apart));
        bubble.Object.WorldPosition = Vector2.Clamp(at + new Vector2(0, Apart), -room, room);       // whole, also at the screen's edge
        reason.WhenGoneOn(reason.Object.Destroy);
        reason.Run(reason.GiveWay(Stage.Current.Input.World, I18N.ReadingTime(why)));
    }

    /// <summary>It lies on what can be pressed: whoever has read it and moves on doesn't need it.</summary>
    Routine GiveWay(Vector2 from, float read)
    {
        yield return read;
        yield return Until(() => Vector2.Distance(Stage.Current.Input.World, from) > Far && !Object.HasPointer());
        Object.Destroy();
    }
}
