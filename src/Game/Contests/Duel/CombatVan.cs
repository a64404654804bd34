using Data;
using Engine;

namespace Game;

/// <summary>
/// Van's first machine. It is deleted, and talks meanwhile; then somebody asks how it is, and it answers, line by line, up to the last page
/// of its book. No clock runs and nothing can go wrong: it only waits for what the player says.
/// </summary>
sealed partial class CombatVan : Component, IClick, IKey
{
    /// <summary>Typing a line, and the pause after it.</summary>
    const float time = 0.8f;
    const float OpeningPause = 2, SentenceSeconds = 3.5f, ShortPause = 0.6f, MinEndSeconds = 1.5f;

    /// <summary>How long its words stand once they are said: while it is deleted, and when it says goodbye. A click goes on.</summary>
    const float LineSeconds = 2.4f, FarewellSeconds = 3.4f;

    /// <summary>When all is over the player stays as long as they like. Then it is said how to leave.</summary>
    const float LeaveHintDelay = 8;
    const int FarewellLines = 4, SleepyState = SpriteAnimation.Wake;
    const string DeleteCommand = "sudo rm -rf /*";

    readonly Terminal script = WindowFile.Read<Terminal>(Resources.Root, Chapter.Current.Code);
    Row? delInput;
    int percent;
    bool isDeletePressed;

    /// <summary>It has been put to bed.</summary>
    public bool IsAsleep { get; private set; }

    /// <summary>The player has left it.</summary>
    public bool IsClosed { get; private set; }

    protected override void Started() => Run(Play());

    void IClick.Click(PointerEvent e) => selectGroup.GoOn();
    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter && selectGroup.IsOffered;
    void IKey.KeyDown(Key key) => selectGroup.GoOn();

    /// <summary>The last words were slowed down: whatever is heard after them has its own speed again.</summary>
    protected override void Destroyed()
    {
        gameManager.soundManager.audiosource.Pitch = 1;
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.ResumeVol();
    }

    Routine Play()
    {
        gameManager.musicManager.LowerVol(0);
        gameManager.soundManager.PlaySoundsLoop("duel/hum");
        yield return Image.Prepare(bk);
        yield return Open();
        yield return OpeningPause;
        foreach (var line in script.Begins) yield return Print(line);

        AddDelete();
        yield return Until(() => isDeletePressed);
        delInput!.Type(DeleteCommand, time);
        yield return time;
        combatLoad.Object.FadeTo(1, 0.5f);
        foreach (var line in script.Says[1..^FarewellLines]) yield return SayLine(line, 30 / (script.Says.Length - FarewellLines - 1), LineSeconds);

        yield return OfferReply(0);
        content.DestroyChildren();
        tabbak.Object.FadeTo(1, 2);
        foreach (var line in script.Answers) yield return Print(line, 45 / (script.Answers.Length + 8));

        yield return OfferReply(1);
        yield return content.FadeTo(0, 1.5f);
        content.DestroyChildren();
        content.Alpha = 1;
        yield return Print(script.Ends[0]);
        foreach (var line in script.Says[^FarewellLines..^1]) yield return SayLine(line, 31 / FarewellLines, FarewellSeconds);
        yield return FallAsleep();
        yield return Print(script.Ends[1]);
        IsAsleep = true;
        leaveHint.FadeTo(1, 2).After(LeaveHintDelay);
        yield return MinEndSeconds;         // many a hand still clicks through her last words
        yield return Until(() => Stage.Current.Input.AnyPress);
        yield return Close();
        IsClosed = true;
    }

    /// <summary>One line of the machine, or the picture that it waits for.</summary>
    Routine Print(TerminalLine line, int more = 0)
    {
        if (more > 0) RaisePercent(more, time);
        if (line.Picture != "") yield return ShowPicture(line.Picture);
        else
        {
            var row = AddRow();
            row.Type(line.Text, time);
            yield return time;
            if (line.Text == script.Begins[^1].Text) ShowVan();
            yield return time;
            if (line.Seconds > 0) yield return RunCountdown(row, line.Seconds);
        }
    }

    /// <summary>Somebody lives in it.</summary>
    void ShowVan()
    {
        portrait.ScaleTo(1, 0.3f);
        Speak(script.Says[0]);
    }

    /// <summary>Oren's page lies before its lamp until the player says what belongs to it. Meanwhile nothing else is to be seen.</summary>
    Routine ShowPicture(string picture)
    {
        var said = false;
        AddPicture(picture, () => said = true);
        yield return Until(() => said);
        yield return FadeRoom(0, 1);
        yield return TypeSentence();
        yield return SentenceSeconds;
        sentence.Object.FadeTo(0, 1);
        yield return FadeRoom(1, 1);
        AddRow().Type("^vd0565", 0);
        yield return time;
    }

    /// <summary>It runs down with the machine's light, its eyes grow small, and the call has ended as calls should.</summary>
    Routine RunCountdown(Row row, int seconds)
    {
        var label = new CombatInvoke(seconds);
        row.Holds(label);
        yield return 1;
        van.SetState(SleepyState);
        RaisePercent(60 - percent, seconds + 2);
        portrait.FadeTo(0.55f, seconds);
        litMachine.FadeTo(0.6f, seconds);
        yield return label.Run();
        yield return 1.6f;
        label.Object.Destroy();
        van.Stop();     // they close
        row.Type("^end_van83", time);
        yield return time;
    }

    Routine SayLine(string line, int more, float pause)
    {
        var lasts = Speak(line);
        RaisePercent(more, lasts);
        yield return lasts;
        yield return UntilClick(pause);
    }

    /// <summary>Until somebody clicks, but no longer than that.</summary>
    static Func<bool> UntilClick(float seconds)
    {
        var end = Clock.Now + seconds;
        return () => Clock.Now >= end || Stage.Current.Input.AnyPress;
    }

    /// <summary>The last words are said once, at half the pace. Then the light goes, and with it the hum.</summary>
    Routine FallAsleep()
    {
        var sound = gameManager.soundManager;
        sound.audiosource.Pitch = 0.5f;
        var lasts = Speak(script.Says[^1], pitch: 0.5f);
        RaisePercent(31 / FarewellLines, lasts);
        yield return lasts + ShortPause;
        sound.audiosource.Pitch = 1;
        sound.StopLoop();
        sound.PlaySound(Sounds.VanVanishes);
        portrait.FadeTo(0, 4);
        litMachine.FadeTo(0, 4);
        tabbak.Object.FadeTo(0, 4);
        caption.Object.FadeTo(0, 1.5f).After(3.5f);
        RaisePercent(100 - percent, 5);
        yield return 5;
        sound.PlaySoundsLoop("duel/lake");
        yield return 2;
    }

    /// <summary>Says a line, and tells how long that takes.</summary>
    float Speak(string line, float pitch = 1)
    {
        var sound = gameManager.soundManager;
        var length = sound.PlayEventFinished(script.Bank, script.Clip + Array.IndexOf(script.Says, line), true) / pitch;
        var lasts = length > 0.3f ? length - 0.3f : length == 0 ? I18N.SpeakingTime(line) : length;
        if (van.state != SleepyState) van.SetState(SpriteAnimation.Speak);
        van.Lips = new(length == 0 ? null : sound.Said, lasts);
        Delay(lasts, StopSpeaking);
        caption.Say(line);
        caption.Type(lasts).With(Eases.Linear);
        return lasts;
    }

    void StopSpeaking()
    {
        if (van.state != SleepyState) van.SetState(SpriteAnimation.Normal);
    }

    void RaisePercent(int more, float time) => combatLoad.SetPercent(percent += more, time);

    Routine OfferReply(int number)
    {
        var chosen = false;
        selectGroup.SetSelect([script.Replies[number]], _ => chosen = true);
        yield return Until(() => chosen);
        caption.Say("");
        yield return ShortPause;
    }
}
