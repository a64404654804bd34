using Engine;

namespace Game;

/// <summary>When a clock runs out, the music hurries, a heart beats and the edges of the screen go red.</summary>
sealed class Tension : Component
{
    const float Hurry = 30, Panic = 10;

    readonly Rim rim = new() { Color = Theme.Danger };
    Takeover desk = null!;

    /// <summary>It lasts as long as the clock.</summary>
    /// <param name="desk">Whose music hurries.</param>
    public static void Add(CountDown clock, Takeover desk)
    {
        var tension = new Tension { desk = desk };
        clock.Object.With(tension);
        clock.Ticked += () => tension.Feel(clock.count_down);
    }

    protected override void Created()
    {
        rim.Object.Alpha = 0;
        gameManager.homeScene!.Object.Add(rim.Fill());
    }

    protected override void Destroyed() => rim.Object.Destroy();

    void Feel(int left)
    {
        desk.Pitch = left > Hurry ? 1 : 1 + 0.25f * (Hurry - left) / Hurry;
        if (left > Panic) return;
        gameManager.soundManager.PlaySound("invade/heart");
        rim.Object.KillTweens();
        rim.Object.FadeTo(1, 0.12f).Then(() => rim.Object.FadeTo(0.25f, 0.7f).Then(() => rim.Object.FadeTo(0, 2)));
    }
}
