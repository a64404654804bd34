using Data;
using Engine;

namespace Game;

/// <summary>
/// The old computer on which Van first ran. While it is being deleted, Van talks; then it answers the player's question line by line, up to the last
/// page of its book. There is no clock, and the player can't fail: the script waits for each answer.
/// </summary>
sealed partial class CombatVan : Component, IClick, IKey
{
    /// <summary>Seconds for typing a line, and for the pause after it.</summary>
    const float TypeSeconds = 0.8f, LinePause = 0.8f;
    const float OpeningPause = 2, SentenceSeconds = 3.5f, ShortPause = 0.6f, MinEndSeconds = 1.5f;

    /// <summary>How long a spoken line stays visible, during the deletion and at the goodbye, unless the player clicks.</summary>
    const float LineSeconds = 2.4f, FarewellSeconds = 3.4f;

    /// <summary>At the end the player may stay as long as they like. After this time a line says how to leave.</summary>
    const float LeaveHintDelay = 8;
    const int FarewellLines = 4, SleepyState = SpriteAnimation.Wake;

    /// <summary>Percent by which the deletion advances with each line that Van speaks during it, with each line of the answer, and with each line of the goodbye.</summary>
    const int SpokenPercent = 4, AnswerPercent = 2, FarewellPercent = 7;

    /// <summary>Percent after the countdown behind the last answer. The lines before it add up to less.</summary>
    const int CountdownPercent = 60;
    const string DeleteCommand = "sudo rm -rf /*";

    readonly Terminal script = WindowFile.Read<Terminal>(Resources.Root, Chapter.Current.Code);
    Row? deleteRow;
    int percent;
    bool isDeletePressed;

    /// <summary>True when Van's last words are over.</summary>
    public bool IsAsleep { get; private set; }

    /// <summary>True when the player has left the room.</summary>
    public bool IsClosed { get; private set; }

    protected override void Started() => Run(Play());

    void IClick.Click(PointerEvent e) => selectGroup.TryHandleClick();
    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter && selectGroup.IsOffered;
    void IKey.KeyDown(Key key) => selectGroup.TryHandleClick();

    /// <summary>Restores the voice's pitch and the music, which the last words may have changed.</summary>
    protected override void Destroyed()
    {
        gameManager.soundManager.audiosource.Pitch = 1;
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.ResumeVol();
    }

    Routine Play()
    {
        gameManager.musicManager.LowerVol(0);
        gameManager.soundManager.PlayBackgroundLoop("duel/hum");
        yield return Image.Prepare(screen);
        yield return Open();
        yield return OpeningPause;
        foreach (var line in script.Begins) yield return Print(line);

        AddDelete();
        yield return Until(() => isDeletePressed);
        deleteRow!.Type(DeleteCommand, TypeSeconds);
        yield return TypeSeconds;
        combatLoad.Object.FadeTo(1, 0.5f);
        var lines = script.Says[1..^FarewellLines];     // the first one was said when Van appeared
        foreach (var line in lines) yield return SayLine(line, SpokenPercent, LineSeconds);

        yield return OfferReply(0);
        content.DestroyChildren();
        halo.Object.FadeTo(1, 2);
        foreach (var line in script.Answers) yield return Print(line, AnswerPercent);

        yield return OfferReply(1);
        yield return content.FadeTo(0, 1.5f);
        content.DestroyChildren();
        content.Alpha = 1;
        yield return Print(script.Ends[0]);
        var farewell = script.Says[^FarewellLines..^1];     // the last line is said while Van falls asleep
        foreach (var line in farewell) yield return SayLine(line, FarewellPercent, FarewellSeconds);
        yield return FallAsleep();
        yield return Print(script.Ends[1]);
        IsAsleep = true;
        leaveHint.FadeTo(1, 2).After(LeaveHintDelay);
        yield return MinEndSeconds;         // ignores clicks that were meant for the last words
        yield return Until(() => Stage.Current.Input.AnyPress);
        yield return Close();
        IsClosed = true;
    }

    /// <summary>Prints a line of the script, or shows the picture that it contains.</summary>
    /// <param name="addedPercent">Percent by which the deletion advances.</param>
    Routine Print(TerminalLine line, int addedPercent = 0)
    {
        if (addedPercent > 0) RaisePercentTo(percent + addedPercent, TypeSeconds);
        if (line.Picture != "")
        {
            yield return ShowPicture(line.Picture);
            yield break;
        }
        var row = AddRow();
        row.Type(line.Text, TypeSeconds);
        yield return TypeSeconds;
        var asksForVan = line == script.Begins[^1];        // "anyone awake?"
        if (asksForVan) ShowVan();
        yield return LinePause;
        if (line.Seconds > 0) yield return RunCountdown(row, line.Seconds);
    }

    /// <summary>Shows Van, who says the first line.</summary>
    void ShowVan()
    {
        portrait.ScaleTo(1, 0.3f);
        Speak(script.Says[0]);
    }

    /// <summary>Shows the last page of the book until the player clicks it; then the sentence on it fills the screen.</summary>
    Routine ShowPicture(string picture)
    {
        var isClicked = false;
        AddPicture(picture, () => isClicked = true);
        yield return Until(() => isClicked);
        yield return FadeRoom(0, 1);
        yield return TypeSentence();
        yield return SentenceSeconds;
        sentence.Object.FadeTo(0, 1);
        yield return FadeRoom(1, 1);
        AddRow().Type("^vd0565", time: 0);      // the sentence stays as a line of the terminal
        yield return LinePause;
    }

    /// <summary>Counts down behind the line while Van falls asleep and the light of the computer fades; then the line says that the call was ended properly.</summary>
    Routine RunCountdown(Row row, int seconds)
    {
        var label = new CombatInvoke(seconds);
        row.WithChildren(label);
        yield return 1;
        van.SetState(SleepyState);
        // Until Van closes its eyes: the countdown flickers for 0.4 seconds, then there is a pause of 1.6.
        RaisePercentTo(CountdownPercent, seconds + 2);
        portrait.FadeTo(0.55f, seconds);
        litMachine.FadeTo(0.6f, seconds);
        yield return label.Run();
        yield return 1.6f;
        label.Object.Destroy();
        van.Stop();     // closes its eyes
        row.Type("^end_van83", TypeSeconds);
        yield return TypeSeconds;
    }

    /// <summary>Lets Van speak a line while the deletion advances, and waits until the player clicks or the pause after it is over.</summary>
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
        var clipSeconds = sound.PlayVoice(script.Bank, clip) / sound.audiosource.Pitch;
        var seconds = clipSeconds switch
        {
            0 => I18N.SpeakingTime(line),       // the line has no voice
            > 0.3f => clipSeconds - 0.3f,       // the text is complete a little before the voice ends
            _ => clipSeconds,
        };
        if (van.state != SleepyState) van.SetState(SpriteAnimation.Speak);
        van.Lips = new(clipSeconds == 0 ? null : sound.LastLine, seconds);
        Delay(seconds, StopSpeaking);
        caption.SetText(line);
        caption.Type(seconds).With(Eases.Linear);
        return seconds;
    }

    void StopSpeaking()
    {
        if (van.state != SleepyState) van.SetState(SpriteAnimation.Normal);
    }

    void RaisePercentTo(int newPercent, float seconds)
    {
        percent = newPercent;
        combatLoad.SetPercent(percent, seconds);
    }

    /// <summary>Offers the player a reply, and waits until it is chosen.</summary>
    Routine OfferReply(int number)
    {
        var chosen = false;
        selectGroup.SetSelect([script.Replies[number]], _ => chosen = true);
        yield return Until(() => chosen);
        caption.SetText("");
        yield return ShortPause;
    }
}
