namespace Game;

/// <summary>
/// The old computer on which Van first ran. While it is being deleted, Van talks; then it answers the player's question line by
/// line, up to the last page of its book. There is no clock, and the player can't fail: the script waits for each answer.
/// </summary>
sealed partial class CombatVan : Component, IClick, IKey
{
    /// <summary>Seconds for typing a line, and for the pause after it.</summary>
    const float TypeSeconds = 0.8f, LinePause = 0.8f;
    const float OpeningPause = 2, SentenceSeconds = 3.5f, ShortPause = 0.6f, MinEndSeconds = 1.5f;

    /// <summary>How long a spoken line stays visible, during the deletion and at the goodbye, unless the player clicks.</summary>
    const float LineSeconds = 2.4f, FarewellSeconds = 3.4f;

    /// <summary>The text of a spoken line is complete so many seconds before the voice ends.</summary>
    const float TextLead = 0.3f;

    /// <summary>At the end the player may stay as long as they like. After this time a line says how to leave.</summary>
    const float LeaveHintDelay = 8;
    const int FarewellLines = 4, SleepyState = SpriteAnimation.Wake;

    /// <summary>Percent by which each line of Van's talk, of the answer and of the goodbye advances the deletion.</summary>
    const int SpokenPercent = 4, AnswerPercent = 2, FarewellPercent = 7;

    /// <summary>Percent after the countdown behind the last answer. The lines before it add up to less.</summary>
    const int CountdownPercent = 60;

    const string DeleteCommand = "sudo rm -rf /*";
    const string LastSentence = "^vd0565";

    readonly Terminal script = WindowFile.Read<Terminal>(Resources.Root, Chapter.Current.Code);
    Row? deleteRow;
    Row? refusal;       // says that a typed command is unknown
    bool isDeletePressed;
    int percent;

    /// <summary>True when Van's last words are over.</summary>
    public bool IsAsleep { get; private set; }

    /// <summary>True when the player has left the room.</summary>
    public bool IsClosed { get; private set; }

    protected override void Started() => Run(Play());

    void IClick.Click(PointerEvent e) => replies.TryHandleClick();
    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter && replies.IsOffered;
    void IKey.KeyDown(Key key) => replies.TryHandleClick();

    /// <summary>Restores the voice's pitch and the music, which the last words may have changed.</summary>
    protected override void Destroyed()
    {
        gameManager.soundManager.audiosource.Pitch = 1;
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.ResumeVol();
    }

    Routine Play()
    {
        yield return Begin();
        yield return DeleteVan();
        yield return AnswerPlayer();
        yield return SayGoodbye();
        IsAsleep = true;
        leaveHint.FadeTo(1, 2).After(LeaveHintDelay);
        yield return MinEndSeconds;         // ignores clicks that were meant for the last words
        yield return Until(() => Stage.Current.Input.AnyPress);
        yield return Close();
        IsClosed = true;
    }

    /// <summary>Switches the computer on, and prints its first lines.</summary>
    Routine Begin()
    {
        gameManager.musicManager.LowerVol(0);
        gameManager.soundManager.PlayBackgroundLoop("duel/hum");
        yield return Image.Prepare(screen);
        yield return Open();
        yield return OpeningPause;
        foreach (var line in script.Begins) yield return Print(line);
    }

    /// <summary>Waits until the player runs the delete command. While it works, Van talks.</summary>
    Routine DeleteVan()
    {
        AddDeleteRow();
        yield return Until(() => isDeletePressed);
        deleteRow!.Type(DeleteCommand, TypeSeconds);
        yield return TypeSeconds;
        progress.Object.FadeTo(1, 0.5f);
        var lines = script.Says[1..^FarewellLines];     // the first one was said when Van appeared
        foreach (var line in lines) yield return SayLine(line, SpokenPercent, LineSeconds);
    }

    /// <summary>Lets the player ask a question, and prints the answer.</summary>
    Routine AnswerPlayer()
    {
        yield return OfferReply(0);
        terminal.DestroyChildren();
        halo.Object.FadeTo(1, 2);
        foreach (var line in script.Answers) yield return Print(line, AnswerPercent);
    }

    /// <summary>Lets the player say good night. Van says goodbye and falls asleep.</summary>
    Routine SayGoodbye()
    {
        yield return OfferReply(1);
        yield return terminal.FadeTo(0, 1.5f);
        terminal.DestroyChildren();
        terminal.Alpha = 1;
        yield return Print(script.Ends[0]);
        var lines = script.Says[^FarewellLines..^1];     // the last line is said while Van falls asleep
        foreach (var line in lines) yield return SayLine(line, FarewellPercent, FarewellSeconds);
        yield return FallAsleep();
        yield return Print(script.Ends[1]);
    }

    // --- the terminal ------------------------------------------------------------------------------------------

    /// <summary>Prints a line of the script, or shows the picture that it contains.</summary>
    /// <param name="addedPercent">Percent by which the deletion advances.</param>
    Routine Print(TerminalLine line, int addedPercent = 0)
    {
        if (addedPercent > 0) RaisePercentTo(percent + addedPercent, TypeSeconds);
        return line.Picture != "" ? ShowPage(line.Picture) : PrintText(line);
    }

    Routine PrintText(TerminalLine line)
    {
        var row = AddRow();
        row.Type(line.Text, TypeSeconds);
        yield return TypeSeconds;
        var asksForVan = line == script.Begins[^1];        // "anyone awake?"
        if (asksForVan)
        {
            portrait.ScaleTo(1, 0.3f);
            Speak(script.Says[0]);
        }
        yield return LinePause;
        if (line.Seconds > 0) yield return RunCountdown(row, line.Seconds);
    }

    /// <summary>Shows the last page of the book until the player clicks it; then the sentence on it fills the screen.</summary>
    Routine ShowPage(string picture)
    {
        var isClicked = false;
        AddPage(picture, clicked: () => isClicked = true);
        yield return Until(() => isClicked);
        yield return FadeRoom(0, 1);
        yield return TypeSentence();
        yield return SentenceSeconds;
        sentence.Object.FadeTo(0, 1);
        yield return FadeRoom(1, 1);
        AddRow().Type(LastSentence, seconds: 0);      // the sentence stays as a line of the terminal
        yield return LinePause;
    }

    /// <summary>Types the sentence on the dark screen, slowly and without a voice.</summary>
    Routine TypeSentence()
    {
        sentence.Object.Alpha = 1;
        yield return sentence.Type(2.2f).With(Eases.Linear);
    }

    /// <summary>Counts down behind the line while Van falls asleep. Then the line says that the call was ended.</summary>
    Routine RunCountdown(Row row, int seconds)
    {
        var countdown = new CombatInvoke(seconds);
        row.WithChildren(countdown);
        yield return 1;
        van.SetState(SleepyState);
        // Until Van closes its eyes: the countdown flickers for 0.4 seconds, then there is a pause of 1.6.
        RaisePercentTo(CountdownPercent, seconds + 2);
        portrait.FadeTo(0.55f, seconds);
        litMachine.FadeTo(0.6f, seconds);
        yield return countdown.Run();
        yield return 1.6f;
        countdown.Object.Destroy();
        van.Stop();     // closes its eyes
        row.Type("^end_van83", TypeSeconds);
        yield return TypeSeconds;
    }

    // --- Van ---------------------------------------------------------------------------------------------------

    /// <summary>Lets Van speak a line while the deletion advances. A click ends the pause after it.</summary>
    /// <param name="addedPercent">Percent by which the deletion advances.</param>
    Routine SayLine(string line, int addedPercent, float pause)
    {
        var seconds = Speak(line);
        RaisePercentTo(percent + addedPercent, seconds);
        yield return seconds;
        yield return UntilClick(pause);
    }

    /// <summary>Waits for a click, but no longer than this.</summary>
    static Func<bool> UntilClick(float seconds)
    {
        var end = Clock.Now + seconds;
        return () => Clock.Now >= end || Stage.Current.Input.AnyPress;
    }

    /// <summary>Speaks the last words at half the pace, then switches off Van, the light and the computer's hum.</summary>
    Routine FallAsleep()
    {
        var sound = gameManager.soundManager;
        sound.audiosource.Pitch = 0.5f;
        var seconds = Speak(script.Says[^1]);
        RaisePercentTo(percent + FarewellPercent, seconds);
        yield return seconds + ShortPause;
        sound.audiosource.Pitch = 1;
        sound.StopLoop();
        sound.PlaySound(Sounds.VanVanishes);
        portrait.FadeTo(0, 4);
        litMachine.FadeTo(0, 4);
        halo.Object.FadeTo(0, 4);
        caption.Object.FadeTo(0, 1.5f).After(3.5f);
        RaisePercentTo(100, 5);
        yield return 5;
        sound.PlayBackgroundLoop("duel/lake");
        yield return 2;
    }

    /// <summary>Speaks a line, shows it as a caption, and returns how many seconds it takes.</summary>
    float Speak(string line)
    {
        var sound = gameManager.soundManager;
        var clip = script.Clip + Array.IndexOf(script.Says, line);
        // A voice at half the pitch takes twice as long.
        var voiceSeconds = sound.PlayVoice(script.Bank, clip) / sound.audiosource.Pitch;
        var hasVoice = voiceSeconds > 0;
        var seconds = hasVoice ? voiceSeconds : I18N.SpeakingTime(line);
        if (voiceSeconds > TextLead) seconds -= TextLead;
        MoveLips(hasVoice ? sound.LastLine : null, seconds);
        caption.SetText(line);
        caption.Type(seconds).With(Eases.Linear);
        return seconds;
    }

    void MoveLips(AudioClip? voice, float seconds)
    {
        if (van.state != SleepyState) van.SetState(SpriteAnimation.Speak);
        van.Lips = new(voice, seconds);
        Delay(seconds, StopSpeaking);
    }

    void StopSpeaking()
    {
        if (van.state != SleepyState) van.SetState(SpriteAnimation.Normal);
    }

    void RaisePercentTo(int newPercent, float seconds)
    {
        percent = newPercent;
        progress.SetPercent(percent, seconds);
    }

    /// <summary>Offers the player a reply, and waits until it is chosen.</summary>
    Routine OfferReply(int number)
    {
        var chosen = false;
        replies.SetSelect([script.Replies[number]], _ => chosen = true);
        yield return Until(() => chosen);
        caption.SetText("");
        yield return ShortPause;
    }
}
