namespace Engine;

/// <summary>
/// Plays one clip, looped if asked, and any number of one-shots over it. The game's clock
/// decides when a sound ends, so that the game runs alike with and without an audio device.
/// </summary>
public sealed class AudioChannel
{
    readonly List<Playing> oneShots = [];
    Playing? current;

    /// <summary>
    /// A sound that plays. Start and end are in channel time, which is
    /// paused with the channel and runs faster with a higher pitch.
    /// </summary>
    readonly record struct Playing(AudioClip Clip, double Start, double End, Voice? Voice)
    {
        public bool IsLooped => double.IsInfinity(End);
    }

    double timeAtChange, clockAtChange, speed = 1;      // channel time and clock when the speed last changed
    double ClockTime => PlaysWhilePaused ? Clock.AppTime : Clock.Now;
    double Time => timeAtChange + (ClockTime - clockAtChange) * speed;

    /// <summary>Lets the channel's time go on from where it is, at the speed that pause and pitch now ask for.</summary>
    void UpdateSpeed()
    {
        timeAtChange = Time;
        clockAtChange = ClockTime;
        speed = Paused ? 0 : Pitch;
    }

    /// <summary>Keeps playing while the scene is paused.</summary>
    public bool PlaysWhilePaused { get; init; }

    /// <summary>From 0 to 1. Changes are smoothed, so that they don't click.</summary>
    public float Volume { get; set { field = Math.Clamp(value, 0, 1); UpdateGain(); } } = 1;
    public bool Mute { get; set { field = value; UpdateGain(); } }

    /// <summary>Speed and pitch of all sounds: 0.5 is an octave lower and takes twice as long.</summary>
    public float Pitch { get; set { field = Math.Clamp(value, 0.1f, 4); UpdateSpeed(); VoicePitch = field; } } = 1;

    /// <summary>True while the channel is paused: until <see cref="Resume"/> or the next <see cref="Play"/>.</summary>
    public bool Paused { get => paused; private set { paused = value; UpdateSpeed(); } }
    public void Pause() => Paused = true;
    public void Resume() => Paused = false;

    // Read by the sound thread.
    internal volatile float VoicePitch = 1;
    volatile float gain = 1;
    volatile bool paused;
    internal bool VoicePaused => paused || Clock.IsPaused && !PlaysWhilePaused;
    internal float Gain => VoicePaused ? 0 : gain;

    void UpdateGain() => gain = Mute ? 0 : Volume;

    /// <summary>True until all sounds have ended; a paused one counts as playing.</summary>
    public bool IsPlaying
    {
        get
        {
            RemoveEnded();
            return oneShots.Count > 0 || Clip is not null;
        }
    }

    /// <summary>True until this clip has ended; a paused one counts as playing.</summary>
    public bool Plays(AudioClip clip)
    {
        RemoveEnded();
        return Clip == clip || oneShots.Exists(shot => shot.Clip == clip);
    }

    /// <summary>The clip started by <see cref="Play"/>; null once it has ended.</summary>
    public AudioClip? Clip => current is { } playing && playing.End > Time ? playing.Clip : null;

    /// <summary>Seconds into the clip; 0 if none plays. Setting it seeks.</summary>
    public float Position
    {
        get => Clip is { } clip ? (float)((Time - current!.Value.Start) % clip.Length) : 0;
        set
        {
            if (current is not { } playing || Clip is not { } clip) return;
            playing.Voice?.Stop();
            current = Start(clip, playing.IsLooped, value);
        }
    }

    /// <summary>Replaces the clip; one-shots play on. Null stops it.</summary>
    /// <param name="from">Seconds into the clip.</param>
    public void Play(AudioClip? clip, bool loop = false, float from = 0)
    {
        current?.Voice?.Stop();
        if (Paused) Resume();
        current = clip is null ? null : Start(clip, loop, from);
    }

    public void PlayOneShot(AudioClip? clip)
    {
        RemoveEnded();
        if (clip is not null) oneShots.Add(Start(clip, loop: false, from: 0));
    }

    /// <summary>Stops the clip and all one-shots.</summary>
    public void Stop()
    {
        Play(null);
        foreach (var shot in oneShots) shot.Voice?.Stop();
        oneShots.Clear();
    }

    void RemoveEnded()
    {
        var now = Time;
        oneShots.RemoveAll(shot => shot.End <= now);
    }

    /// <summary>Starts a clip at this second of it, as if it had begun so much earlier.</summary>
    Playing Start(AudioClip clip, bool loop, float from)
    {
        from = Math.Clamp(from, 0, clip.Length);
        var start = Time - from;
        var end = loop ? double.PositiveInfinity : start + clip.Length;
        return new(clip, start, end, AudioDevice.Start(this, clip, loop, from));
    }
}
