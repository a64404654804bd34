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
    const float Waits = 2, Alone = 3.5f, Breath = 0.6f, Quiet = 1.5f;

    /// <summary>How long its words stand once they are said: while it is deleted, and when it says goodbye. A click goes on.</summary>
    const float Stands = 2.4f, Farewell = 3.4f;

    /// <summary>When all is over the player stays as long as they like. Then it is said how to leave.</summary>
    const float Silence = 8;
    const int LastWords = 4, Sleepy = SpriteAnimation.Wake;
    const string Delete = "sudo rm -rf /*";

    readonly Terminal script = WindowFile.Read<Terminal>(Resources.Root, Chapter.Current.Code);
    Row? delInput;
    int percent;
    bool isPressed;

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
        yield return Waits;
        foreach (var line in script.Begins) yield return Print(line);

        AddDelete();
        yield return Until(() => isPressed);
        delInput!.Type(Delete, time);
        yield return time;
        combatLoad.Object.FadeTo(1, 0.5f);
        foreach (var line in script.Says[1..^LastWords]) yield return SayOneOf(line, 30 / (script.Says.Length - LastWords - 1), Stands);

        yield return Reply(0);
        content.DestroyChildren();
        tabbak.Object.FadeTo(1, 2);
        foreach (var line in script.Answers) yield return Print(line, 45 / (script.Answers.Length + 8));

        yield return Reply(1);
        yield return content.FadeTo(0, 1.5f);
        content.DestroyChildren();
        content.Alpha = 1;
        yield return Print(script.Ends[0]);
        foreach (var line in script.Says[^LastWords..^1]) yield return SayOneOf(line, 31 / LastWords, Farewell);
        yield return FallAsleep();
        yield return Print(script.Ends[1]);
        IsAsleep = true;
        leave.FadeTo(1, 2).After(Silence);
        yield return Quiet;         // many a hand still clicks through her last words
        yield return Until(() => Stage.Current.Input.AnyPress);
        yield return Close();
        IsClosed = true;
    }

    /// <summary>One line of the machine, or the picture that it waits for.</summary>
    Routine Print(TerminalLine line, int more = 0)
    {
        if (more > 0) Raise(more, time);
        if (line.Picture != "") yield return HoldUp(line.Picture);
        else
        {
            var row = AddRow();
            row.Type(line.Text, time);
            yield return time;
            if (line.Text == script.Begins[^1].Text) Wake();
            yield return time;
            if (line.Seconds > 0) yield return CountDown(row, line.Seconds);
        }
    }

    /// <summary>Somebody lives in it.</summary>
    void Wake()
    {
        place.ScaleTo(1, 0.3f);
        Speak(script.Says[0]);
    }

    /// <summary>Oren's page lies before its lamp until the player says what belongs to it. Meanwhile nothing else is to be seen.</summary>
    Routine HoldUp(string picture)
    {
        var said = false;
        AddPage(picture, () => said = true);
        yield return Until(() => said);
        yield return Dim(0, 1);
        yield return SayAlone();
        yield return Alone;
        words.Object.FadeTo(0, 1);
        yield return Dim(1, 1);
        AddRow().Type("^vd0565", 0);
        yield return time;
    }

    /// <summary>It runs down with the machine's light, its eyes grow small, and the call has ended as calls should.</summary>
    Routine CountDown(Row row, int seconds)
    {
        var label = new CombatInvoke(seconds);
        row.Holds(label);
        yield return 1;
        van.SetState(Sleepy);
        Raise(60 - percent, seconds + 2);
        place.FadeTo(0.55f, seconds);
        awake.FadeTo(0.6f, seconds);
        yield return label.Run();
        yield return 1.6f;
        label.Object.Destroy();
        van.Stop();     // they close
        row.Type("^end_van83", time);
        yield return time;
    }

    Routine SayOneOf(string line, int more, float stands)
    {
        var lasts = Speak(line);
        Raise(more, lasts);
        yield return lasts;
        yield return Pause(stands);
    }

    /// <summary>Until somebody clicks, but no longer than that.</summary>
    static Func<bool> Pause(float seconds)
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
        Raise(31 / LastWords, lasts);
        yield return lasts + Breath;
        sound.audiosource.Pitch = 1;
        sound.StopLoop();
        sound.PlaySound(Sounds.VanVanishes);
        place.FadeTo(0, 4);
        awake.FadeTo(0, 4);
        tabbak.Object.FadeTo(0, 4);
        caption.Object.FadeTo(0, 1.5f).After(3.5f);
        Raise(100 - percent, 5);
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
        if (van.state != Sleepy) van.SetState(SpriteAnimation.Speak);
        van.Lips = new(length == 0 ? null : sound.Said, lasts);
        Delay(lasts, Rest);
        caption.Say(line);
        caption.Type(lasts).With(Eases.Linear);
        return lasts;
    }

    void Rest()
    {
        if (van.state != Sleepy) van.SetState(SpriteAnimation.Normal);
    }

    void Raise(int more, float time) => combatLoad.SetPercent(percent += more, time);

    Routine Reply(int number)
    {
        var chosen = false;
        selectGroup.SetSelect([script.Replies[number]], _ => chosen = true);
        yield return Until(() => chosen);
        caption.Say("");
        yield return Breath;
    }
}
