using Engine;

namespace Game;

/// <summary>The background music: one track at a time, each change a fade.</summary>
public sealed class MusicManager : Component
{
    const float Time = 1;

    readonly AudioChannel audiosource = new() { Volume = Stored };
    Running? next;
    Tween? fade;
    int track = -1;

    static float Stored => Preferences.Float("musicvol", 1);

    /// <summary>The one channel of the music; the settings mute it.</summary>
    public AudioChannel Channel => audiosource;

    public float GetMusicVoice() => audiosource.Volume;

    /// <summary>Loops a track, unless it plays already.</summary>
    /// <param name="isneedlow">Starts it as softly as under a voice.</param>
    public void PlayMusicLoop(int id, bool isneedlow)
    {
        id = OfChapter(id);
        if (id == track) return;
        track = id;
        Change(() =>
        {
            audiosource.Play(Clip(id), loop: true);
            if (isneedlow && Stored > 0.2f) LowerVol(0.15f);
            else ResumeVol();
        });
    }

    /// <summary>Plays a track once and then loops another.</summary>
    public void PlayNormalMusic(int id, int last)
    {
        if (id == 9 && I18N.instance.gameLang == LanguageCode.EN) id = 11;
        track = -1;
        Change(() =>
        {
            audiosource.Play(Clip(id));
            ResumeVol();
        }, () => PlayMusicLoop(last, false));
    }

    /// <summary>Plays a track after <see cref="Stop"/>; while other music plays it does nothing.</summary>
    public void PlayMusic(int id)
    {
        if (track >= 0) return;
        track = id;
        Change(() =>
        {
            audiosource.Play(Clip(id));
            ResumeVol();
        });
    }

    public void Stop()
    {
        track = -1;
        Change(ResumeVol);
    }

    /// <summary>Softens the music under something else.</summary>
    public void LowerVol(float vol)
    {
        if (vol < Stored) FadeTo(vol);
    }

    public void ResumeVol() => FadeTo(Stored);

    Tween FadeTo(float volume)
    {
        fade?.Kill();
        return fade = Tween.Value(Object, audiosource.Volume, volume, Time, v => audiosource.Volume = v).With(Eases.Linear);
    }

    void Change(Action start, Action? whenOver = null)
    {
        next?.Stop();
        next = Run(Changing());

        Routine Changing()
        {
            if (audiosource.IsPlaying) yield return FadeTo(0);
            audiosource.Stop();
            start();
            if (whenOver is null) yield break;
            yield return Until(() => !audiosource.IsPlaying);
            whenOver();
        }
    }

    static AudioClip? Clip(int id) => Resources.Sound("Music/" + id);

    /// <summary>The desktop and the tense moments sound different in each part of the story.</summary>
    static int OfChapter(int id) => (id, GameManager.Instance.player.playerdata.eventid) switch
    {
        (3, 4 or 5) => 2,
        (3, 6) => 13,
        (4, 1 or 2) => 1,
        (4, 6) => 14,
        _ => id,
    };
}
