namespace Engine;

/// <summary>
/// Plays one clip, looped if asked, and any number of one-shots over it. When a sound ends follows the
/// game's clock, so that the game runs alike with and without an audio device.
/// </summary>
public sealed class AudioChannel
{
    readonly List<Playing> oneShots = [];
    Playing? main;

    readonly record struct Playing(AudioClip Clip, double End, Voice? Voice);

    /// <summary>0 to 1. Changes glide, so that none is heard as a click.</summary>
    public float Volume { get; set { field = Math.Clamp(value, 0, 1); SetGain(); } } = 1;
    public bool Mute { get; set { field = value; SetGain(); } }

    internal volatile float Gain = 1;

    void SetGain() => Gain = Mute ? 0 : Volume;

    public bool IsPlaying
    {
        get
        {
            oneShots.RemoveAll(shot => shot.End <= Clock.Now);
            return oneShots.Count > 0 || Clip is not null;
        }
    }

    /// <summary>What <see cref="Play"/> started and is not over.</summary>
    public AudioClip? Clip => main is { } playing && playing.End > Clock.Now ? playing.Clip : null;

    /// <summary>Replaces the clip that plays; one-shots play on. Null stops it.</summary>
    public void Play(AudioClip? clip, bool loop = false)
    {
        main?.Voice?.Stop();
        main = clip is null ? null : Start(clip, loop);
    }

    public void PlayOneShot(AudioClip? clip)
    {
        oneShots.RemoveAll(shot => shot.End <= Clock.Now);
        if (clip is not null) oneShots.Add(Start(clip, false));
    }

    /// <summary>Ends the clip and all one-shots.</summary>
    public void Stop()
    {
        Play(null);
        foreach (var shot in oneShots) shot.Voice?.Stop();
        oneShots.Clear();
    }

    Playing Start(AudioClip clip, bool loop) =>
        new(clip, loop ? double.PositiveInfinity : Clock.Now + clip.Length, AudioDevice.Start(this, clip, loop));
}
