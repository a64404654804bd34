using System.Numerics;
using Engine;

namespace Game;

/// <summary>Says beside what was tried why it can't be done, until the player goes on.</summary>
sealed class Reason : Component
{
    const float Widest = 560;

    /// <param name="why">Key of what the player reads.</param>
    /// <param name="at">Where it was tried; by the pointer, if not said.</param>
    public static void Say(string why, Vector2? at = null)
    {
        var bubble = Bubble(why, Side.Above);
        bubble.Object.GetBelow<Text>().First().MaxWidth = Widest;
        var reason = bubble.Object.With(new Reason()).Get<Reason>()!;
        Stage.Current.Scene.Add(bubble);
        (bubble.Object.Active, bubble.Object.WorldPosition) = (true, (at ?? Stage.Current.Input.World) + new Vector2(0, 12));
        reason.WhenGoneOn(reason.Object.Destroy);
    }
}
