namespace Game;

/// <summary>All sounds except music: effects by number, and the voices in the player's language.</summary>
public sealed class SoundManager : Component
{
    public const string Preference = "soundvol";

    /// <summary>Effects, voices, and the loop of <see cref="PlaySoundLoop"/>. The settings mute it.</summary>
    public AudioChannel audiosource { get; } = new() { Volume = Preferences.Float(Preference, 1) };

    /// <summary>Loops that continue under other effects.</summary>
    public AudioChannel audiosourceloop { get; } = new() { Volume = Preferences.Float(Preference, 1) };

    /// <summary>
    /// The voice of a <see cref="Remark"/>. It has its own channel, because windows stop all other voices when they close.
    /// </summary>
    public AudioChannel RemarkVoice { get; } = new();

    /// <summary>Clicks have their own channel, because they are heard in menus while everything else is paused.</summary>
    readonly AudioChannel clicks = new() { PlaysWhilePaused = true };

    /// <summary>The faint background noise of the player's room. It never stops, and is heard when nothing else plays.</summary>
    public static AudioChannel RoomTone { get; } = new() { Volume = Preferences.Float(Preference, 1), PlaysWhilePaused = true };

    /// <summary>Starts the noise of the room, at the start of the game.</summary>
    public static void StartRoomTone() => RoomTone.Play(Clip("room"), loop: true);

    /// <summary>
    /// Gives the volume and the mute setting of the effects to all other channels, because the settings only change the effects.
    /// </summary>
    protected override void Frame()
    {
        RoomTone.Volume = RemarkVoice.Volume = clicks.Volume = audiosource.Volume;
        audiosourceloop.Volume = audiosource.Volume * loopVolume;
        audiosourceloop.Mute = RoomTone.Mute = RemarkVoice.Mute = clicks.Mute = audiosource.Mute;
    }

    public float GetSoundVoice() => audiosource.Volume;
    public void SetSoundVoice(float voice) => audiosource.Volume = voice;

    /// <summary>Plays an effect, a number in <see cref="Sounds"/>.</summary>
    public void PlaySound(int id)
    {
        var channel = id == MenuSounds.Click ? clicks : audiosource;
        channel.PlayOneShot(Clip(id));
    }

    /// <summary>A sound of one tool, such as "phone/dial".</summary>
    public void PlaySound(string name) => audiosource.PlayOneShot(Clip(name));

    /// <summary>
    /// Plays an effect, and runs the action when all effects and voices have ended. Does neither if the effect has no file.
    /// </summary>
    public void PlaySound(int id, Action action)
    {
        if (Clip(id) is null) return;
        PlaySound(id);
        Run(ActWhenSilent());

        Routine ActWhenSilent()
        {
            yield return Until(() => !audiosource.IsPlaying);
            action();
        }
    }

    /// <summary>Loops an effect until <see cref="Stop"/>.</summary>
    public void PlaySoundLoop(int id) => audiosource.Play(Clip(id), loop: true);

    /// <summary>The same as <see cref="PlayBackgroundLoop(int)"/>.</summary>
    public void PlaySoundsLoop(int id) => PlayBackgroundLoop(id);

    /// <summary>
    /// Loops an effect until <see cref="StopLoop"/>. It continues under other effects, and after <see cref="Stop"/>.
    /// </summary>
    internal void PlayBackgroundLoop(int id) => PlayLoop(Clip(id));
    internal void PlayBackgroundLoop(string name) => PlayLoop(Clip(name));

    public void PlayHackerSound(int id) => audiosource.PlayOneShot(Clip($"hacker/{id}"));
    public void PlayHackerSoundLoop(int id) => PlayLoop(Clip($"hacker/{id}"));
    public void PlayAudioClip(AudioClip? audioClip) => audiosource.PlayOneShot(audioClip);

    /// <summary>Stops all effects and voices.</summary>
    public void Stop() => audiosource.Stop();
    public void StopLoop() => audiosourceloop.Stop();

    /// <summary>Lowers the volume of the background loop under a voice, until another loop starts.</summary>
    public void LowerLoop() => loopVolume = 0.12f;
    float loopVolume = 1;       // relative to the effects

    // --- voices ------------------------------------------------------------------------------------------------

    /// <summary>
    /// Plays a spoken line, and returns its length in seconds. Whatever people say in the game
    /// goes through this method, except recordings that the player can wind (<see cref="Playback"/>).
    /// </summary>
    /// <param name="line">Null for a line without a voice.</param>
    /// <param name="channel">By default that of the effects, which windows stop when they close.</param>
    public float Speak(AudioClip? line, AudioChannel? channel = null)
    {
        LastLine = line;
        voiceChannel = channel ?? audiosource;
        voiceChannel.PlayOneShot(line);
        return LengthOf(line);
    }

    AudioChannel? voiceChannel;

    /// <summary>The voice of the last line, for the lips of the person who says it.</summary>
    public AudioClip? LastLine { get; private set; }

    /// <summary>True while a voice speaks.</summary>
    public bool IsSpeaking => LastLine is not null && voiceChannel!.Plays(LastLine);

    /// <summary>A voice of a chapter, such as clip 3 of "110001"; null if the chapter or the language has no voices.</summary>
    public AudioClip? GetEventSound(int clip, string chapter) => FindChapterVoice(chapter, clip);

    /// <param name="chapter">Code of a chapter, or <see cref="Data.Talk.FailureBank"/> for the comments on failures.</param>
    static AudioClip? FindChapterVoice(string chapter, int clip)
    {
        var voiceBank = chapter == Data.Talk.FailureBank ? chapter : Chapter.Find(chapter)?.VoiceBank;
        return voiceBank is null ? null : FindVoice(voiceBank, clip);
    }

    /// <summary>Speaks a line of a chapter; nothing if <paramref name="clip"/> is -1.</summary>
    public void PlayEvent(string chapter, int clip)
    {
        Log.Print("eventid:::" + chapter);
        Speak(FindChapterVoice(chapter, clip));
    }

    /// <summary>Speaks a line of a chapter or a comment on a failure, and returns its length in seconds.</summary>
    public float PlayVoice(string chapter, int clip) => Speak(FindChapterVoice(chapter, clip));

    /// <summary>
    /// Returns the length of a chapter's line in seconds, and speaks it if <paramref name="playAudio"/> is true.
    /// </summary>
    public float PlayEventFinished(string chapter, int clip, bool playAudio) =>
        playAudio ? PlayVoice(chapter, clip) : LengthOf(FindChapterVoice(chapter, clip));

    /// <summary>
    /// Speaks one of the two lines of the call after a failure, and returns its length
    /// in seconds. There are three such calls; the third is repeated from then on.
    /// </summary>
    /// <param name="i">How often the player has failed, from 1.</param>
    /// <param name="id">0 for the first line, 1 for the second.</param>
    public float PlayFailed(int i, int id)
    {
        const int linesPerCall = 2, lastCall = 3;
        var call = Math.Min(i, lastCall);
        var firstClip = (call - 1) * linesPerCall;
        return Speak(FindVoice(Data.Talk.FailureBank, firstClip + id));
    }

    /// <summary>Speaks a line on the stage of the live show, and returns its length.</summary>
    public float PlayLiveVan(int id) => Speak(FindVoice("sean&van", id));

    /// <summary>Speaks a question that is read out in the live show, and returns its length.</summary>
    public float PlayLiveOrzQuestion(int id) => Speak(FindVoice("seanreadquestion", id));

    static float LengthOf(AudioClip? clip) => clip?.Length ?? 0;

    /// <summary>Finds a clip of a voice bank in the player's language; null if there is none, or for the id -1.</summary>
    static AudioClip? FindVoice(string bank, int id)
    {
        if (id < 0) return null;
        return I18N.instance.gameLang switch
        {
            LanguageCode.EN => Clip($"{bank}_en/{id}"),
            LanguageCode.CN or LanguageCode.TC => Clip($"{bank}_cn/{id}"),
            _ => null,
        };
    }

    // --- clips -------------------------------------------------------------------------------------------------

    void PlayLoop(AudioClip? clip)
    {
        loopVolume = 1;
        audiosourceloop.Volume = audiosource.Volume;
        audiosourceloop.Play(clip, loop: true);
    }

    static AudioClip? Clip(object name) => Resources.Sound($"Sound/{name}");
}
