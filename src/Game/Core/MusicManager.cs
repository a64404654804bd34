using Engine;

namespace Game;

/// <summary>The background music: one track at a time. Every change is a fade of a second out and one in.</summary>
public sealed class MusicManager : Component
{
    public const string Preference = "musicvol";
    const float FadeSeconds = 1, VolumeUnderVoices = 0.15f;

    int track = -1;         // that loops, or will when the last one has faded
    bool loops;
    readonly Dictionary<Component, float> duckedVolumes = [];      // while something else is to be heard, by whom
    bool isFadingOut;           // the last track is fading out
    Running? changeRoutine;
    Tween? volumeTween;

    /// <summary>The one channel of the music. The settings mute it, some endings stop it.</summary>
    public AudioChannel audiosource { get; } = new() { Volume = StoredVolume, GoesOn = true };

    /// <summary>No music was asked for since <see cref="Stop"/>.</summary>
    public bool isStop { get; private set; } = true;

    static float StoredVolume => Preferences.Float(Preference, 1);

    /// <summary>Loops a track, unless it loops already.</summary>
    /// <param name="isneedlow">Starts it as softly as under a voice.</param>
    public void PlayMusicLoop(int id, bool isneedlow)
    {
        id = TrackOfChapter(id);
        if (id == track && !isStop) return;
        (track, isStop, loops) = (id, false, true);
        ChangeTrack(() => audiosource.Play(Clip(id), loop: true), isneedlow && StoredVolume > 0.2f);
    }

    /// <summary>Plays a track once and then loops another.</summary>
    public void PlayNormalMusic(int id, int last)
    {
        if (id == Tracks.Song) id = Tracks.ThemeSong;
        track = -1;
        ChangeTrack(() => audiosource.PlayOneShot(Clip(id)), whenOver: () =>
        {
            var manager = gameManager;
            if (Chapter.Current.MusicReturns && !manager.player.playerdata.islast4 && !manager.isbug) PlayMusicLoop(last, false);
        });
    }

    /// <summary>Plays a track after <see cref="Stop"/>; while other music plays it does nothing.</summary>
    public void PlayMusic(int id)
    {
        if (!isStop) return;
        (track, isStop) = (id, false);
        ChangeTrack(() => audiosource.Play(Clip(id), loops));
    }

    public void Stop()
    {
        isStop = true;
        ChangeTrack(() => { });
    }

    /// <summary>Softens the music under something else.</summary>
    /// <param name="by">Who speaks beside others: it stays soft until all of them have resumed it.</param>
    public void LowerVol(float vol, Component? by = null) => SetDuckedVolume(by, vol);
    public void ResumeVol(Component? by = null) => SetDuckedVolume(by, null);

    /// <summary>It makes room for something else.</summary>
    public bool IsLowered => duckedVolumes.Count > 0;
    float TargetVolume => duckedVolumes.Values.Append(StoredVolume).Min();

    /// <summary>The player's own choice. Under a voice the music stays soft.</summary>
    public void SetVolume(float volume)
    {
        Preferences.Set(Preference, volume);
        if (!isFadingOut) volumeTween?.Kill();     // else the next track waits for it
        audiosource.Volume = TargetVolume;
    }

    public float GetMusicVoice() => audiosource.Volume;

    /// <summary>Plays a short sound of a cutscene over the track.</summary>
    public void PlayAnimationSound(int id) => audiosource.PlayOneShot(Clip($"animation/{id}"));

    void SetDuckedVolume(Component? by, float? volume)
    {
        if (volume is { } soft) duckedVolumes[by ?? this] = soft; else duckedVolumes.Remove(by ?? this);
        if (!isFadingOut) FadeTo(TargetVolume);
    }

    Tween FadeTo(float volume)
    {
        volumeTween?.Kill();
        return volumeTween = Tween.Value(Object, audiosource.Volume, volume, FadeSeconds, v => audiosource.Volume = v).With(Eases.Linear);
    }

    /// <summary>Fades out, lets the next track begin and fades in. A later change takes the place of one under way.</summary>
    void ChangeTrack(Action start, bool isLow = false, Action? whenOver = null)
    {
        if (!isLow) ResumeVol(); else if (!IsLowered) LowerVol(VolumeUnderVoices);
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

    /// <summary>The desktop (3) and tense moments (4) sound different in each part of the story.</summary>
    static int TrackOfChapter(int id) => id switch
    {
        Tracks.Desktop => Chapter.Current.DeskMusic,
        Tracks.Tense => Chapter.Current.TenseMusic,
        _ => id,
    };
}
