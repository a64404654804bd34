using Engine;

namespace Game;

/// <summary>
/// Adds tension when time is short: the music speeds up, a heart beats, and the edges of
/// the screen turn red. With a long clock the edges glow more and more from the start.
/// </summary>
sealed class Tension : Component
{
    const float HurrySeconds = 30, HeartbeatSeconds = 10, MaxGlow = 0.7f;

    readonly EdgeGlow rim = new() { Color = Theme.Danger };
    Takeover takeover = null!;
    int totalSeconds;

    /// <summary>Adds the effects to a clock; they are removed together with it.</summary>
    /// <param name="takeover">The takeover whose music speeds up.</param>
    /// <param name="totalSeconds">Total time of a long clock; 0 for a short one.</param>
    public static void Add(CountDown clock, Takeover takeover, int totalSeconds = 0)
    {
        var tension = new Tension { takeover = takeover, totalSeconds = totalSeconds };
        clock.Object.With(tension);
        clock.Ticked += () => tension.Update(clock.count_down);
    }

    protected override void Created()
    {
        rim.Object.Alpha = 0;
        Home.Object.Add(rim.Fill());
    }

    protected override void Destroyed() => rim.Object.Destroy();

    void Update(int secondsLeft)
    {
        takeover.Pitch = secondsLeft > HurrySeconds ? 1 : 1 + 0.25f * (HurrySeconds - secondsLeft) / HurrySeconds;
        var isLongClock = totalSeconds > 0;     // given only for long clocks
        // Short clocks glow only with the heartbeat.
        var glow = isLongClock ? MaxGlow * MathF.Max(0, 1 - secondsLeft / (float)totalSeconds) : 0;
        if (secondsLeft > HeartbeatSeconds)
        {
            // Small changes aren't drawn: each one would repaint the whole screen.
            if (MathF.Abs(glow - rim.Object.Alpha) > 0.03f) rim.Object.Alpha = glow;
            return;
        }
        gameManager.soundManager.PlaySound("invade/heart");
        rim.Object.KillTweens();
        // A heartbeat: bright at once, then slowly back.
        rim.Object.FadeTo(1, 0.12f).Then(() => rim.Object.FadeTo(0.25f, 0.7f).Then(() => rim.Object.FadeTo(glow, 2)));
    }

    /// <summary>Removes the effects, because the clock has ended or starts anew.</summary>
    public void Reset()
    {
        takeover.Pitch = 1;
        rim.Object.KillTweens();
        rim.Object.Alpha = 0;
    }
}
