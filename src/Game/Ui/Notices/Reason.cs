using System.Numerics;
using Engine;

namespace Game;

/// <summary>Says beside what was tried why it can't be done, until the player does the next thing.</summary>
sealed class Reason : Component
{
    const float Widest = 560;

    readonly long said = Clock.Frame;

    /// <param name="why">Key of what the player reads.</param>
    /// <param name="at">Where it was tried; by the pointer, if not said.</param>
    public static void Say(string why, Vector2? at = null)
    {
        var bubble = Bubble(why, Side.Above).Object.With(new Reason());
        bubble.GetBelow<Text>().First().MaxWidth = Widest;
        Stage.Current.Scene.Add(bubble);
        (bubble.Active, bubble.WorldPosition) = (true, (at ?? Stage.Current.Input.World) + new Vector2(0, 12));
    }

    protected override void Frame()
    {
        if (Stage.Current.Input.AnyPress && Clock.Frame > said) Object.Destroy();
    }
}
