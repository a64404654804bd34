namespace Game;

/// <summary>Adds tension when time is short: the music speeds up, a heart beats, and the screen's edges turn red.</summary>
sealed class Tension : Component
{
    const float HurrySeconds = 30, HeartbeatSeconds = 10;
    const float MaxSpeedUp = 0.25f, MaxGlow = 0.7f;

    readonly Takeover takeover;
    readonly int? totalSeconds;
    readonly EdgeGlow rim = new() { Color = Theme.Danger };

    Tension(Takeover takeover, int? totalSeconds)
    {
        this.takeover = takeover;
        this.totalSeconds = totalSeconds;
        rim.Object.Alpha = 0;
    }

    /// <summary>Adds the effects to a clock; they are removed together with it.</summary>
    /// <param name="takeover">The takeover whose music speeds up.</param>
    /// <param name="totalSeconds">Total time of a long clock, which lets the edges get brighter; null for a short one.</param>
    public static void Add(CountDown clock, Takeover takeover, int? totalSeconds = null)
    {
        var tension = new Tension(takeover, totalSeconds);
        clock.Object.With(tension);
        clock.Ticked += () => tension.Update(clock.SecondsLeft);
    }

    protected override void Created() => Home.Object.Add(rim.Fill());
    protected override void Destroyed() => rim.Object.Destroy();

    void Update(int secondsLeft)
    {
        var hurrySeconds = MathF.Max(0, HurrySeconds - secondsLeft);
        takeover.Pitch = 1 + MaxSpeedUp * hurrySeconds / HurrySeconds;
        var glow = GlowFor(secondsLeft);
        if (secondsLeft <= HeartbeatSeconds) BeatHeart(glow);
        // Small changes aren't drawn: each one would repaint the whole screen.
        else if (MathF.Abs(glow - rim.Object.Alpha) > 0.03f) rim.Object.Alpha = glow;
    }

    /// <summary>How bright the edges are between heartbeats: brighter as time runs out, but dark without a total time.</summary>
    float GlowFor(int secondsLeft)
    {
        if (totalSeconds is not { } total) return 0;
        var shareOfTimeGone = 1 - secondsLeft / (float)total;
        return MaxGlow * MathF.Max(0, shareOfTimeGone);
    }

    /// <summary>Lights up the edges at once, and lets them fade slowly back.</summary>
    void BeatHeart(float glow)
    {
        gameManager.soundManager.PlaySound("invade/heart");
        rim.Object.KillTweens();
        rim.Object.FadeTo(1, 0.12f).Then(Dim);

        void Dim() => rim.Object.FadeTo(0.25f, 0.7f).Then(FadeBack);
        void FadeBack() => rim.Object.FadeTo(glow, 2);
    }

    /// <summary>Removes the effects, because the clock has ended or starts anew.</summary>
    public void Reset()
    {
        takeover.Pitch = 1;
        rim.Object.KillTweens();
        rim.Object.Alpha = 0;
    }
}
