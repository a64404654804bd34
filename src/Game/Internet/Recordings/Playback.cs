using Data;
using Engine;

namespace Game;

/// <summary>Plays one recording: it can be paused and moved, and the music makes room for it. Without a sound only the time runs.</summary>
public sealed class Playback : Component
{
    readonly AudioChannel channel = new();
    float at;
    bool isWhole = true;        // nothing has been left out

    public AudioClip? Clip { get; set; }

    /// <summary>In seconds; of a recording without a sound, how long it would take.</summary>
    public float Length { get => Clip?.Length ?? field; set; } = 1;

    /// <summary>A piece of music that the player hears instead of the game's own; the song in the player's language. Whoever hears the whole of it gets an achievement.</summary>
    public static Playback OfMusic(int track)
    {
        var music = new Playback { Clip = Resources.Sound($"Music/{(track == Tracks.Song ? Tracks.ThemeSong : track)}"), MusicBelow = 0, Volume = () => Preferences.Float(MusicManager.Preference, 1) };
        music.Over += () => { if (music.isWhole) gameManager.UnlockAchievements(AchievementName.WholeSong); };
        return music;
    }

    /// <summary>How loud the music may be beside it, and how loud it is itself.</summary>
    public float MusicBelow { get; init; } = 0.15f;
    public Func<float> Volume { get; init; } = () => gameManager.soundManager.GetSoundVoice();

    public bool IsPlaying { get; private set; }

    /// <summary>It has been heard to the end.</summary>
    public event Action? Over;

    /// <summary>Seconds heard; setting it moves the recording.</summary>
    public float Position
    {
        get => at;
        set
        {
            isWhole |= value <= 0;
            at = Math.Clamp(value, 0, Length);
            if (IsPlaying) Begin();
        }
    }

    /// <param name="share">Of the whole.</param>
    public void PlayFrom(float share)
    {
        isWhole &= share * Length <= at;
        Position = share * Length;
        if (at < Length) Play();
    }

    /// <summary>Goes on, from the beginning when all has been heard.</summary>
    public void Play()
    {
        if (IsPlaying) return;
        if (at >= Length) Position = 0;
        IsPlaying = true;
        gameManager.musicManager.LowerVol(MusicBelow, this);
        Begin();
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        channel.Stop();
        gameManager.musicManager.ResumeVol(this);
    }

    public void PlayOrPause() { if (IsPlaying) Pause(); else Play(); }

    void Begin()
    {
        Follow();
        channel.Play(Clip, from: at);
    }

    // The settings may change while it plays.
    void Follow() => (channel.Volume, channel.Mute) = (Volume(), gameManager.soundManager.audiosource.Mute);

    protected override void Frame()
    {
        if (!IsPlaying) return;
        Follow();
        at = Math.Min(at + Clock.Delta, Length);
        if (at < Length) return;
        Pause();
        Over?.Invoke();
    }

    protected override void Disabled() => Pause();

    /// <summary>"1:05".</summary>
    public static string Time(float seconds) => $"{(int)seconds / 60}:{(int)seconds % 60:00}";
}
