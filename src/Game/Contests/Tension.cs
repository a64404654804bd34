using Engine;

namespace Game;

/// <summary>When a clock runs out, the music hurries, a heart beats and the edges of the screen go red. Under a long clock they glow more and more.</summary>
sealed class Tension : Component
{
    const float Hurry = 30, Panic = 10, Dread = 0.7f;

    readonly Rim rim = new() { Color = Theme.Danger };
    Takeover desk = null!;
    int total;

    /// <summary>It lasts as long as the clock.</summary>
    /// <param name="desk">Whose music hurries.</param>
    /// <param name="total">How long a long clock runs.</param>
    public static void Add(CountDown clock, Takeover desk, int total = 0)
    {
        var tension = new Tension { desk = desk, total = total };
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
        var glow = total == 0 ? 0 : Dread * MathF.Max(0, 1 - left / (float)total);
        // A step that nobody sees is not worth a whole picture.
        if (left > Panic && glow - rim.Object.Alpha is > 0.03f or < -0.03f) rim.Object.Alpha = glow;
        if (left > Panic) return;
        gameManager.soundManager.PlaySound("invade/heart");
        rim.Object.KillTweens();
        rim.Object.FadeTo(1, 0.12f).Then(() => rim.Object.FadeTo(0.25f, 0.7f).Then(() => rim.Object.FadeTo(glow, 2)));
    }

    /// <summary>It is over, or begins anew.</summary>
    public void Relax()
    {
        desk.Pitch = 1;
        rim.Object.KillTweens();
        rim.Object.Alpha = 0;
    }
}
