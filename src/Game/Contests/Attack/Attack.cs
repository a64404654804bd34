using Data;

namespace Game;

/// <summary>
/// The case is handed in, the face says "Well done", and then it copies the player's computer. Whatever wears that face explains politely
/// why, and breaks the desk; she who can only type helps to bring it back. Whoever quits before the mast holds hands in the case again,
/// and hears nothing twice once only the mast is left.
/// </summary>
sealed class Attack : Contest, IListens
{
    HackerBk backdrop = null!;
    TornFace? torn;

    const string TerminalStep = "Dialog/Hacker/hackerdialog", DesktopStep = "Dialog/Hacker/startpc";

    /// <summary>Nobody listens to it twice: another try, also on another evening, begins with the terminal.</summary>
    static bool IsExplained => playerdata.opened.Contains(TerminalStep);

    /// <summary>The mast holds, and nothing can be lost any more.</summary>
    static bool IsRestored => playerdata.opened.Contains(DesktopStep);

    protected override ContestKind? Kind => ContestKind.Attack;
    protected override Failure Failure => new("^hacker_over", "^hacker_again", KeepsCase: true) { Text = "^hacker_over_text" };

    internal override bool Lasts => IsRestored;
    internal override string Anew => !IsRestored ? base.Anew : Home.isshowvideo ? "^leave_call" : "";

    protected override Routine Play()
    {
        Desk.LocksDock = true;
        if (!IsRestored)
        {
            backdrop = Open<HackerBk>();
            if (IsExplained) backdrop.Darken(); else yield return CopyAndExplain();
            gameManager.player.KeepOpen(TerminalStep);
            yield return RepairDesk();
        }
        yield return RestartDesk();
    }

    /// <summary>The desk is copied, and then somebody explains.</summary>
    Routine CopyAndExplain()
    {
        yield return Ring("hackervideoDialog01");

        yield return backdrop.FreezeDesk();
        var upload = Open<HackerUploadDialog>();
        upload.Copied += backdrop.ShowCopied;
        yield return Until(() => upload.is40 || upload.IsOver);
        if (upload.is40)
        {
            yield return Ring("hackervideoDialog02");
            upload.GoOn();
            yield return Until(() => upload.IsOver);
        }
        yield return backdrop.SoundAlarm();
        upload.Hide();

        yield return Ring("hackervideoDialog03", Verdict(upload.is40));
        yield return Until(() => torn is { IsOver: true });
        backdrop.Darken();
        Desk.Music = Tracks.VanTalks;
        torn!.Delay(0.5f, torn.Object.Destroy);         // behind it the same light begins to speak
        backdrop.ShowCity();
        yield return Ring("hackervideoDialog04", Explanation());
        Desk.Music = null;
        yield return Until(() => backdrop.IsBroken);
    }

    /// <summary>Somebody starts the machine by hand, and the player helps.</summary>
    Routine RepairDesk()
    {
        Desk.Music = Tracks.Tense;
        gameManager.soundManager.StopLoop();        // the alarm
        var terminal = Open<HackerDialog>();
        yield return Until(() => terminal.IsAwake);
        backdrop.Crash();
        yield return Until(() => terminal.IsPuzzleStarted);
        var clock = Open<HackerCountDown>(clock => clock.callBak = () => Lose());
        Tension.Add(clock.TimeLeft, Desk);
        yield return Until(() => terminal.IsSolved);
        gameManager.player.KeepOpen(DesktopStep);
        ResumeIfLeft();
        clock.StopTime();
        backdrop.DestroyAllLast();
        (Desk.Music, Desk.Pitch) = (null, 1);
        yield return Until(() => terminal.IsRestored);
    }

    /// <summary>The desk starts, and she rings.</summary>
    Routine RestartDesk()
    {
        StartPc? screen = null;
        var reload = Open<LoadingPanel>(panel => panel.Object.Layer = Above.Attack);
        reload.SetReload(() =>
        {
            screen = Open<StartPc>();
            reload.Object.ToFront();
        });
        CloseTerminal();
        yield return Until(() => screen is { IsAnswered: true });
        yield return Ring("hackervideoDialog06");
    }

    /// <summary>Its first line depends on whether the player has paused the copy.</summary>
    static Data.Talk Verdict(bool hasPaused)
    {
        var talk = Talks.Find("hackervideoDialog03")!;
        return talk with { Lines = [talk.Lines[hasPaused ? 0 : 1], .. talk.Lines[2..]] };
    }

    /// <summary>With every line it grows darker outside.</summary>
    internal static Data.Talk Explanation()
    {
        var talk = Talks.Find("hackervideoDialog04")!;
        return talk with { Bright = true, Lines = [.. talk.Lines.Select((line, i) => line.Effect is null ? line with { Effect = $"tell dark {100 * i / (talk.Lines.Length - 2)}" } : line)] };
    }

    /// <summary>What happens while somebody still speaks.</summary>
    void IListens.Hear(Cue cue, int number)
    {
        switch (cue)
        {
            case Cue.Tear: torn = Open<TornFace>(); break;
            case Cue.Please: backdrop.Delay(1.5f, backdrop.Crash); break;     // when it has been said
            case Cue.Break: backdrop.Break(); break;
            case Cue.Dark: backdrop.PutOut(number / 100f); break;
        }
    }

    protected override void Won() => Home.notebook.StartCloseAllDialog();

    protected override Routine Lost()
    {
        yield return backdrop.GoDark();
        CloseTerminal();
    }

    static void CloseTerminal()
    {
        Windows.Find<HackerDialog>()?.Object.Destroy();
        Windows.Find<HackerCountDown>()?.Object.Destroy();
    }
}
