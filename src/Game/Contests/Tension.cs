using Engine;

namespace Game;

/// <summary>When a clock runs out, the music hurries, a heart beats and the edges of the screen go red. Under a long clock they glow more and more.</summary>
sealed class Tension : Component
{
    const float HurrySeconds = 30, HeartbeatSeconds = 10, MaxGlow = 0.7f;

    readonly Rim rim = new() { Color = Theme.Danger };
    Takeover takeover = null!;
    int totalSeconds;

    /// <summary>It lasts as long as the clock.</summary>
    /// <param name="takeover">Whose music hurries.</param>
    /// <param name="totalSeconds">How long a long clock runs.</param>
    public static void Add(CountDown clock, Takeover takeover, int totalSeconds = 0)
    {
        var tension = new Tension { takeover = takeover, totalSeconds = totalSeconds };
        clock.Object.With(tension);
        clock.Ticked += () => tension.Update(clock.count_down);
    }

    protected override void Created()
    {
        rim.Object.Alpha = 0;
        gameManager.homeScene!.Object.Add(rim.Fill());
    }

    protected override void Destroyed() => rim.Object.Destroy();

    void Update(int secondsLeft)
    {
        takeover.Pitch = secondsLeft > HurrySeconds ? 1 : 1 + 0.25f * (HurrySeconds - secondsLeft) / HurrySeconds;
        var glow = totalSeconds == 0 ? 0 : MaxGlow * MathF.Max(0, 1 - secondsLeft / (float)totalSeconds);
        // A step that nobody sees is not worth a whole picture.
        if (secondsLeft > HeartbeatSeconds && glow - rim.Object.Alpha is > 0.03f or < -0.03f) rim.Object.Alpha = glow;
        if (secondsLeft > HeartbeatSeconds) return;
        gameManager.soundManager.PlaySound("invade/heart");
        rim.Object.KillTweens();
        rim.Object.FadeTo(1, 0.12f).Then(() => rim.Object.FadeTo(0.25f, 0.7f).Then(() => rim.Object.FadeTo(glow, 2)));
    }

    /// <summary>It is over, or begins anew.</summary>
    public void Relax()
    {
        takeover.Pitch = 1;
        rim.Object.KillTweens();
        rim.Object.Alpha = 0;
    }
}
