namespace Game;

/// <summary>Plays a recording, which can be paused and moved, and ducks the music. Without sound it measures the time.</summary>
public sealed class Playback : Component
{
    readonly AudioChannel channel = new();
    float position;
    bool hasSkippedPart;

    public AudioClip? Clip { get; set; }

    /// <summary>In seconds; for a recording without sound, the time that it would take.</summary>
    public float Length { get => Clip?.Length ?? field; set; } = 1;

    /// <summary>Creates a player for a piece of music, during which the game's own is silent.</summary>
    public static Playback OfMusic(int track)
    {
        var file = track == Tracks.Song ? Tracks.SongInPlayersLanguage : track;
        var music = new Playback
        {
            Clip = Resources.Sound($"Music/{file}"),
            GameMusicVolume = 0,
            Volume = () => Preferences.Float(MusicManager.Preference, 1),
        };
        music.Finished += () =>
        {
            if (!music.hasSkippedPart) gameManager.UnlockAchievements(AchievementName.WholeSong);
        };
        return music;
    }

    /// <summary>Volume of the game's own music during playback.</summary>
    public float GameMusicVolume { get; init; } = 0.15f;

    public Func<float> Volume { get; init; } = () => gameManager.soundManager.GetSoundVoice();
    public bool IsPlaying { get; private set; }

    public event Action? Finished;

    /// <summary>In seconds. Setting it moves the recording.</summary>
    public float Position
    {
        get => position;
        set
        {
            var isBeginning = value <= 0;
            if (isBeginning) hasSkippedPart = false;
            position = Math.Clamp(value, 0, Length);
            if (IsPlaying) StartSound();
        }
    }

    /// <param name="share">Position from 0 to 1.</param>
    public void PlayFrom(float share)
    {
        var start = share * Length;
        var skipsAhead = start > position;
        if (skipsAhead) hasSkippedPart = true;
        Position = start;
        if (position < Length) Play();
    }

    /// <summary>Continues. At the end, starts again.</summary>
    public void Play()
    {
        if (IsPlaying) return;
        if (position >= Length) Position = 0;
        IsPlaying = true;
        gameManager.musicManager.LowerVol(GameMusicVolume, this);
        StartSound();
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        channel.Stop();
        gameManager.musicManager.ResumeVol(this);
    }

    public void PlayOrPause()
    {
        if (IsPlaying) Pause();
        else Play();
    }

    void StartSound()
    {
        ApplyVolume();
        channel.Play(Clip, from: position);
    }

    // The settings can change during playback.
    void ApplyVolume()
    {
        channel.Volume = Volume();
        channel.Mute = gameManager.soundManager.audiosource.Mute;
    }

    protected override void Frame()
    {
        if (!IsPlaying) return;
        ApplyVolume();
        position = Math.Min(position + Clock.Delta, Length);
        if (position < Length) return;
        Pause();
        Finished?.Invoke();
    }

    protected override void Disabled() => Pause();

    internal static Recording Read(string name) => WindowFile.Read<Recording>(Resources.Root, name);

    internal static AudioClip? ClipOf(Recording recording) =>
        gameManager.soundManager.GetEventSound(recording.Clip, recording.Bank);

    /// <summary>Length of a recording in seconds; 0 if it has no sound.</summary>
    internal static float LengthOf(string name) => ClipOf(Read(name))?.Length ?? 0;

    /// <summary>Formats seconds as "1:05".</summary>
    public static string FormatTime(float seconds) => $"{(int)seconds / 60}:{(int)seconds % 60:00}";
}
