using Engine;

namespace Game;

/// <summary>Every sound that is not music: effects by number, and the voices of the story in the player's language.</summary>
public sealed class SoundManager : Component
{
    public const string Preference = "soundvol";

    /// <summary>Effects and voices, and what <see cref="PlaySoundLoop"/> repeats. The settings mute it.</summary>
    public AudioChannel audiosource { get; } = new() { Volume = Preferences.Float(Preference, 1) };

    /// <summary>What goes on under other effects.</summary>
    public AudioChannel audiosourceloop { get; } = new() { Volume = Preferences.Float(Preference, 1) };

    /// <summary>Who speaks while the player works: whoever closes a window silences all others, but not this one.</summary>
    public AudioChannel Aside { get; } = new();

    /// <summary>Clicks are heard in a menu, too, while all else waits.</summary>
    readonly AudioChannel clicks = new() { GoesOn = true };

    /// <summary>The room in which the computer stands. It never ends, and is heard when nothing else is: under the logo, and by whoever plays without music.</summary>
    public static AudioChannel RoomTone { get; } = new() { Volume = Preferences.Float(Preference, 1), GoesOn = true };

    /// <summary>The game has begun.</summary>
    public static void EnterRoom() => RoomTone.Play(Clip("room"), loop: true);

    /// <summary>The room and the repeated sounds are as loud as the effects, and silenced with them.</summary>
    protected override void Frame()
    {
        RoomTone.Volume = Aside.Volume = clicks.Volume = audiosource.Volume;
        audiosourceloop.Volume = audiosource.Volume * loopFactor;
        audiosourceloop.Mute = RoomTone.Mute = Aside.Mute = clicks.Mute = audiosource.Mute;
    }

    public float GetSoundVoice() => audiosource.Volume;
    public void SetSoundVoice(float voice) => audiosource.Volume = voice;

    public void PlaySound(int id) => (id == MenuSounds.Click ? clicks : audiosource).PlayOneShot(Clip(id));

    /// <summary>A sound of one tool, such as "phone/dial".</summary>
    public void PlaySound(string name) => audiosource.PlayOneShot(Clip(name));

    /// <summary>Plays an effect and calls the action when the channel is quiet, also after a voice that still speaks.</summary>
    public void PlaySound(int id, Action action)
    {
        if (Clip(id) is null) return;
        PlaySound(id);
        Run(Quiet());

        Routine Quiet()
        {
            yield return Until(() => !audiosource.IsPlaying);
            action();
        }
    }

    /// <summary>Repeats an effect until <see cref="Stop"/>.</summary>
    public void PlaySoundLoop(int id) => audiosource.Play(Clip(id), loop: true);

    /// <summary>Repeats an effect until <see cref="StopLoop"/>.</summary>
    public void PlaySoundsLoop(int id) => PlayLoop(Clip(id));
    public void PlaySoundsLoop(string name) => PlayLoop(Clip(name));

    public void PlayHackerSound(int id) => audiosource.PlayOneShot(Clip($"hacker/{id}"));
    public void PlayHackerSoundLoop(int id) => PlayLoop(Clip($"hacker/{id}"));
    public void PlayAudioClip(AudioClip? audioClip) => audiosource.PlayOneShot(audioClip);

    /// <summary>Ends all effects and voices.</summary>
    public void Stop() => audiosource.Stop();
    public void StopLoop() => audiosourceloop.Stop();

    /// <summary>What repeats goes on faintly, under voices.</summary>
    public void LowerLoop() => loopFactor = 0.12f;
    float loopFactor = 1;

    /// <summary>A voice of a chapter, such as 3 of "110001"; none for a chapter or a language without voices.</summary>
    public AudioClip? GetEventSound(int id, string eventID) =>
        Chapter.Find(eventID) is { } chapter ? FindVoice(chapter.Voices, id) : null;

    public void PlayEvent(string eventID, int id)
    {
        Log.Tell("eventid:::" + eventID);
        audiosource.PlayOneShot(GetEventSound(id, eventID));
    }

    /// <summary>Plays a voice, if wanted, and tells its length in seconds.</summary>
    public float PlayEventFinished(string eventID, int id, bool playAudio) => PlayVoice(GetEventSound(id, eventID), playAudio);

    /// <summary>A line (0 or 1) of the call after the <paramref name="i"/>th failure; from the third on she says the same.</summary>
    public float PlayFailed(int i, int id) => PlayVoice(FindVoice("failed", id + 2 * (Math.Min(i, 3) - 1)));

    public float PlayLiveVan(int id) => PlayVoice(FindVoice("sean&van", id));
    public float PlayLiveOrzQuestion(int id) => PlayVoice(FindVoice("seanreadquestion", id));

    /// <summary>The line that was spoken last.</summary>
    public AudioClip? Said { get; private set; }

    float PlayVoice(AudioClip? clip, bool play = true)
    {
        if (play) Said = clip;
        if (play) audiosource.PlayOneShot(clip);
        return clip?.Length ?? 0;
    }

    void PlayLoop(AudioClip? clip)
    {
        loopFactor = 1;
        audiosourceloop.Volume = audiosource.Volume;
        audiosourceloop.Play(clip, loop: true);
    }

    static AudioClip? Clip(object name) => Resources.Sound($"Sound/{name}");

    static AudioClip? FindVoice(string bank, int id) => id < 0 ? null : I18N.instance.gameLang switch
    {
        LanguageCode.EN => Clip($"{bank}_en/{id}"),
        LanguageCode.CN or LanguageCode.TC => Clip($"{bank}_cn/{id}"),
        _ => null,
    };
}
