using Engine;

namespace Game;

/// <summary>The background music, one track at a time. Tracks change with a fade-out and a fade-in of a second each.</summary>
public sealed class MusicManager : Component
{
    public const string Preference = "musicvol";
    const float FadeSeconds = 1, VolumeUnderVoices = 0.15f;

    /// <summary>Value of <see cref="track"/> while a track plays only once, so that any other may replace it.</summary>
    const int NoLoop = -1;

    int track = NoLoop;         // the looping track, or the next one during a fade
    bool loops;                 // true once any track was looped
    bool isFadingOut;           // true while the previous track fades out
    readonly Dictionary<Component, float> duckedVolumes = [];      // by the component that asked for them
    Coroutine? changeRoutine;
    Tween? volumeTween;

    /// <summary>The channel of the music. The settings mute it, and some endings stop it.</summary>
    public AudioChannel audiosource { get; } = new() { Volume = StoredVolume, PlaysWhilePaused = true };

    /// <summary>True from <see cref="Stop"/> until the next track is requested.</summary>
    public bool isStop { get; private set; } = true;

    static float StoredVolume => Preferences.Float(Preference, 1);

    /// <summary>Loops a track. Does nothing if this track loops already.</summary>
    /// <param name="startsDucked">True to start the track ducked, as under a voice.</param>
    public void PlayMusicLoop(int id, bool startsDucked)
    {
        id = TrackOfChapter(id);
        var loopsAlready = id == track && !isStop;
        if (loopsAlready) return;
        track = id;
        isStop = false;
        loops = true;
        var isQuietAnyway = StoredVolume <= 0.2f;       // about as quiet as ducked music
        ChangeTrack(() => audiosource.Play(Clip(id), loop: true), startsDucked && !isQuietAnyway);
    }

    /// <summary>
    /// Plays a track once, and then loops the track <paramref name="next"/>. In chapters that
    /// don't resume their music, after the last case and in test mode, silence follows instead.
    /// </summary>
    public void PlayNormalMusic(int id, int next)
    {
        if (id == Tracks.Song) id = Tracks.SongInPlayersLanguage;
        track = NoLoop;
        ChangeTrack(() => audiosource.PlayOneShot(Clip(id)), whenOver: ResumeMusic);

        void ResumeMusic()
        {
            var resumesMusic = Chapter.Current.ResumesMusic && !playerdata.islast4 && !gameManager.IsTestMode;
            if (resumesMusic) PlayMusicLoop(next, startsDucked: false);
        }
    }

    /// <summary>Plays a track if the music was stopped; otherwise does nothing.</summary>
    public void PlayMusic(int id)
    {
        if (!isStop) return;
        track = id;
        isStop = false;
        ChangeTrack(() => audiosource.Play(Clip(id), loops));
    }

    public void Stop()
    {
        isStop = true;
        ChangeTrack(start: () => { });      // only fades the old track out
    }

    // --- volume ------------------------------------------------------------------------------------------------

    /// <summary>Ducks the music while something else is heard.</summary>
    /// <param name="by">Which component asks for it. The music stays ducked
    /// until each of them has called <see cref="ResumeVol"/>.</param>
    public void LowerVol(float vol, Component? by = null)
    {
        duckedVolumes[by ?? this] = vol;
        FadeToTargetVolume();
    }

    public void ResumeVol(Component? by = null)
    {
        duckedVolumes.Remove(by ?? this);
        FadeToTargetVolume();
    }

    /// <summary>True while the music is ducked.</summary>
    public bool IsDucked => duckedVolumes.Count > 0;

    /// <summary>The lowest of the player's volume and the ducked ones.</summary>
    float TargetVolume => duckedVolumes.Values.Append(StoredVolume).Min();

    /// <summary>Saves the player's choice of volume. Ducked music stays ducked.</summary>
    public void SetVolume(float volume)
    {
        Preferences.Set(Preference, volume);
        if (!isFadingOut) volumeTween?.Kill();     // during a fade-out the next track waits for this tween
        audiosource.Volume = TargetVolume;
    }

    public float GetMusicVoice() => audiosource.Volume;

    void FadeToTargetVolume()
    {
        if (!isFadingOut) FadeTo(TargetVolume);     // after a fade-out, the next track fades to it anyway
    }

    Tween FadeTo(float volume)
    {
        volumeTween?.Kill();
        volumeTween = Tween.Value(Object, from: audiosource.Volume, to: volume, FadeSeconds, now => audiosource.Volume = now);
        return volumeTween.With(Eases.Linear);
    }

    // --- tracks ------------------------------------------------------------------------------------------------

    /// <summary>Plays a short sound of a film in addition to the music.</summary>
    public void PlayAnimationSound(int id) => audiosource.PlayOneShot(Clip($"animation/{id}"));

    /// <summary>Fades out, runs the action that starts the next track, and fades in. A later change cancels this one.</summary>
    /// <param name="whenOver">Called when the next track has ended.</param>
    void ChangeTrack(Action start, bool startsDucked = false, Action? whenOver = null)
    {
        if (!startsDucked) ResumeVol();
        else if (!IsDucked) LowerVol(VolumeUnderVoices);
        changeRoutine?.Stop();
        changeRoutine = Run(Changing());

        Routine Changing()
        {
            isFadingOut = true;
            yield return FadeTo(0);
            isFadingOut = false;
            audiosource.Stop();
            start();
            FadeTo(TargetVolume);
            if (whenOver is null) yield break;
            yield return Until(() => !audiosource.IsPlaying);
            whenOver();
        }
    }

    static AudioClip? Clip(object name) => Resources.Sound($"Music/{name}");

    /// <summary>Replaces the general tracks "desktop" and "tense" by those of the current chapter.</summary>
    static int TrackOfChapter(int id) => id switch
    {
        Tracks.Desktop => Chapter.Current.DeskMusic,
        Tracks.Tense => Chapter.Current.TenseMusic,
        _ => id,
    };
}
