using Engine;

namespace Game;

/// <summary>Every sound that is not music: effects by number, and the voices of the story in the player's language.</summary>
public sealed class SoundManager : Component
{
    readonly AudioChannel audiosource = new() { Volume = Preferences.Float("soundvol", 1) };
    readonly AudioChannel audiosourceloop = new() { Volume = Preferences.Float("soundvol", 1) };

    /// <summary>The channel of effects and voices; the settings mute it.</summary>
    public AudioChannel Channel => audiosource;

    public float GetSoundVoice() => audiosource.Volume;
    public void SetSoundVoice(float voice) => audiosource.Volume = audiosourceloop.Volume = voice;

    public void PlaySound(int id) => audiosource.PlayOneShot(Effect(id));

    /// <summary>Plays an effect and calls the action when all is quiet.</summary>
    public void PlaySound(int id, Action action)
    {
        PlaySound(id);
        Run(Quiet());

        Routine Quiet()
        {
            yield return Until(() => !audiosource.IsPlaying);
            action();
        }
    }

    /// <summary>Repeats an effect until <see cref="Stop"/>.</summary>
    public void PlaySoundLoop(int id) => audiosource.Play(Effect(id), loop: true);

    /// <summary>Repeats an effect until <see cref="StopLoop"/>.</summary>
    public void PlaySoundsLoop(int id) => audiosourceloop.Play(Effect(id), loop: true);

    public void PlayHackerSound(int id) => audiosource.PlayOneShot(Clip($"hacker/{id}"));
    public void PlayHackerSoundLoop(int id) => audiosourceloop.Play(Clip($"hacker/{id}"), loop: true);
    public void PlayAudioClip(AudioClip? audioClip) => audiosource.PlayOneShot(audioClip);

    /// <summary>Ends all effects and voices.</summary>
    public void Stop() => audiosource.Stop();
    public void StopLoop() => audiosourceloop.Stop();

    /// <summary>A voice of a chapter, such as 3 of "110001".</summary>
    public AudioClip? GetEventSound(int id, string eventID) =>
        id < 0 ? null : Clip($"{(eventID == "110000" ? "teach" : "event0" + eventID[^1])}_{Language}/{id}");

    public void PlayEvent(string eventID, int id) => audiosource.PlayOneShot(GetEventSound(id, eventID));

    /// <summary>Plays a voice, if wanted, and tells its length in seconds.</summary>
    public float PlayEventFinished(string eventID, int id, bool playAudio) => Voice(GetEventSound(id, eventID), playAudio);

    /// <summary>A line (0 or 1) of the call after a failure; she has new words the first three times.</summary>
    public float PlayFailed(int i, int id) => Voice(Clip($"failed_{Language}/{id + 2 * (Math.Min(i, 3) - 1)}"));

    public float PlayLiveVan(int id) => Voice(Clip($"sean&van_{Language}/{id}"));
    public float PlayLiveOrzQuestion(int id) => Voice(Clip($"seanreadquestion_{Language}/{id}"));

    float Voice(AudioClip? clip, bool play = true)
    {
        if (play) audiosource.PlayOneShot(clip);
        return clip?.Length ?? 0;
    }

    static string Language => I18N.instance.gameLang == LanguageCode.EN ? "en" : "cn";
    static AudioClip? Effect(int id) => Clip(id.ToString());
    static AudioClip? Clip(string name) => Resources.Sound("Sound/" + name);
}
