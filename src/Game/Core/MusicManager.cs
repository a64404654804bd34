namespace Game;

/// <summary>The background music, one track at a time. Tracks change with a fade-out and a fade-in of a second each.</summary>
public sealed class MusicManager : Component
{
    public const string Preference = "musicvol";
    const float FadeSeconds = 1, VolumeUnderVoices = 0.15f;

    const int None = -1;

    int loopingTrack = None;    // during a fade the next one; None while a track plays only once
    bool isFadingOut;           // true while the previous track fades out
    readonly Dictionary<Component, float> duckedVolumes = [];      // by the component that asked for them
    Coroutine? changeRoutine;
    Tween? volumeTween;

    /// <summary>The channel of the music. The settings mute it, and some endings stop it.</summary>
    public AudioChannel audiosource { get; } = new() { Volume = StoredVolume, PlaysWhilePaused = true };

    /// <summary>True from <see cref="Stop"/> until the next track is requested.</summary>
    public bool isStop { get; private set; } = true;

    static float StoredVolume => Preferences.Float(Preference, 1);

    /// <summary>Loops a track, or its version for the current chapter. Does nothing if this track loops already.</summary>
    /// <param name="startsDucked">True to start the track at a low volume, as under a voice.</param>
    public void PlayMusicLoop(int id, bool startsDucked)
    {
        var track = TrackOfChapter(id);
        var loopsAlready = track == loopingTrack && !isStop;
        if (loopsAlready) return;
        var isQuietAnyway = StoredVolume <= 0.2f;       // about as quiet as ducked music
        Loop(track, startsDucked && !isQuietAnyway);
    }

    /// <summary>Loops exactly this track if the music was stopped; otherwise does nothing.</summary>
    public void PlayMusic(int id)
    {
        if (isStop) Loop(id);
    }

    /// <summary>Changes to this track, and loops it.</summary>
    void Loop(int track, bool startsDucked = false)
    {
        loopingTrack = track;
        isStop = false;
        ChangeTrack(() => audiosource.Play(Clip(track), loop: true), startsDucked);
    }

    /// <summary>
    /// Plays a track once, and then loops the track <paramref name="next"/>. In chapters that
    /// don't resume their music, after the last case and in test mode, silence follows instead.
    /// </summary>
    public void PlayNormalMusic(int id, int next)
    {
        var track = id == Tracks.Song ? Tracks.SongInPlayersLanguage : id;
        loopingTrack = None;
        ChangeTrack(() => audiosource.PlayOneShot(Clip(track)), whenOver: ResumeMusic);

        void ResumeMusic()
        {
            var resumesMusic = Chapter.Current.ResumesMusic && Chapter.Reached <= StoryPoint.Case && !gameManager.IsTestMode;
            if (resumesMusic) PlayMusicLoop(next, startsDucked: false);
        }
    }

    /// <summary>Fades the music out.</summary>
    public void Stop()
    {
        isStop = true;
        ChangeTrack(start: () => { });      // no other track follows
    }

    // --- volume ------------------------------------------------------------------------------------------------

    /// <summary>Ducks the music: lowers it to this volume while something else is heard.</summary>
    /// <param name="by">The component that asks for it, by default this one. The music
    /// stays ducked until each of them has called <see cref="ResumeVol"/>.</param>
    public void LowerVol(float vol, Component? by = null)
    {
        duckedVolumes[by ?? this] = vol;
        FadeToTargetVolume();
    }

    /// <summary>Ends the ducking for which this component has asked.</summary>
    public void ResumeVol(Component? by = null)
    {
        duckedVolumes.Remove(by ?? this);
        FadeToTargetVolume();
    }

    /// <summary>True while the music is ducked.</summary>
    public bool IsDucked => duckedVolumes.Count > 0;

    /// <summary>The player's volume, or the lowest volume for which a component has asked.</summary>
    float TargetVolume => duckedVolumes.Values.Append(StoredVolume).Min();

    /// <summary>Saves the player's choice of volume. Ducked music stays ducked.</summary>
    public void SetVolume(float volume)
    {
        Preferences.Set(Preference, volume);
        if (!isFadingOut) volumeTween?.Kill();     // a fade-out goes on, because the next track waits for its end
        audiosource.Volume = TargetVolume;
    }

    public float GetMusicVoice() => audiosource.Volume;

    void FadeToTargetVolume()
    {
        if (!isFadingOut) FadeTo(TargetVolume);     // a fade-out goes on; the next track then fades to this volume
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
    /// <param name="startsDucked">True to duck the next track until <see cref="ResumeVol"/> is called.</param>
    /// <param name="whenOver">Called when the next track has ended.</param>
    void ChangeTrack(Action start, bool startsDucked = false, Action? whenOver = null)
    {
        if (!startsDucked) ResumeVol();     // ends the ducking with which the last track may have started
        else if (!IsDucked) LowerVol(VolumeUnderVoices);        // unless a voice has ducked the music already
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
