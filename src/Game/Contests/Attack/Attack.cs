namespace Game;

/// <summary>
/// The attack on the player's computer after a case is handed in: a drawn face praises the player, then the
/// desktop is copied and broken, and a helper who can only type assists in repairing it. If the player quits
/// before the mast is solved, the case has to be handed in again; after that, only the restart is left.
/// </summary>
sealed class Attack : Contest, ICueListener
{
    /// <summary>Names in the save of the steps to which the player can return.</summary>
    const string TerminalStep = "Dialog/Hacker/hackerdialog", DesktopStep = "Dialog/Hacker/startpc";

    /// <summary>The calls, in their order. Behind the drawn face it is Van who speaks.</summary>
    const string PraiseCall = "hackervideoDialog01", PauseCall = "hackervideoDialog02", VerdictCall = "hackervideoDialog03",
        VanCall = "hackervideoDialog04", RirCall = "hackervideoDialog06";

    HackerBk backdrop = null!;      // open until the desktop restarts
    TornFace? tornFace;

    /// <summary>True once the story before the terminal has been told: every later try begins with the terminal.</summary>
    static bool IsExplained => playerdata.opened.Contains(TerminalStep);

    /// <summary>True once the mast is solved: from then on the contest can't be lost.</summary>
    static bool IsRestored => playerdata.opened.Contains(DesktopStep);

    /// <summary>Saves that this step is reached, see <see cref="IsExplained"/> and <see cref="IsRestored"/>.</summary>
    static void SaveReached(string step) => gameManager.player.SetOpened(step);

    protected override ContestKind? Kind => ContestKind.Attack;
    protected override Failure Failure => new("^hacker_over", "^hacker_again", KeepsCase: true) { Text = "^hacker_over_text" };
    internal override bool SurvivesLeaving => IsRestored;
    internal override string OwnRestartNotice
    {
        get
        {
            if (!IsRestored) return base.OwnRestartNotice;
            return Home.IsCallOpen ? "^leave_call" : "";
        }
    }

    /// <summary>Plays the attack, without the parts that the player has finished in an earlier try or session.</summary>
    protected override Routine Play()
    {
        Desk.LocksDock = true;
        if (!IsRestored)
        {
            backdrop = Open<HackerBk>();
            if (IsExplained) backdrop.Darken();
            else
            {
                yield return CopyDesk();
                yield return Explain();
            }
            SaveReached(TerminalStep);
            yield return RepairDesk();
        }
        yield return RestartDesk();
    }

    /// <summary>The drawn face praises the player, copies the desktop, and is torn off after a last word about it.</summary>
    Routine CopyDesk()
    {
        yield return Ring(PraiseCall);

        yield return backdrop.FreezeDesk();
        var upload = Open<HackerUploadDialog>();
        upload.Copied += backdrop.ShowCopied;
        yield return Until(() => upload.HasPaused || upload.IsOver);
        if (upload.HasPaused)
        {
            yield return Ring(PauseCall);
            upload.CopyRest();
            yield return Until(() => upload.IsOver);
        }
        yield return backdrop.SoundAlarm();
        upload.Hide();

        yield return Ring(VerdictCall, Verdict(upload.HasPaused));
        yield return Until(() => tornFace is { IsOver: true });     // the end of the call has opened it, see OnCue
    }

    /// <summary>Van explains the reason in front of the city, and breaks the screen.</summary>
    Routine Explain()
    {
        backdrop.Darken();
        Desk.Music = Tracks.VanTalks;
        // By now tornFace shows Van's face. It stays until Van's call has opened.
        tornFace!.Delay(0.5f, tornFace.Object.Destroy);
        backdrop.ShowCity();
        yield return Ring(VanCall, Explanation());
        Desk.Music = null;
        yield return Until(() => backdrop.IsBroken);
    }

    /// <summary>Opens the terminal and its clock, and waits until its puzzle is solved and the desktop restored.</summary>
    Routine RepairDesk()
    {
        Desk.Music = Tracks.Tense;
        gameManager.soundManager.StopLoop();        // stops the alarm
        var terminal = Open<HackerDialog>();
        yield return Until(() => terminal.IsAwake);
        backdrop.OpenUselessWindows();
        yield return Until(() => terminal.IsPuzzleStarted);
        var clock = Open<HackerCountDown>();
        clock.TimeLeft.TimeUp += Lose;
        Tension.Add(clock.TimeLeft, Desk);
        yield return Until(() => terminal.IsSolved);
        // From now on the contest can't be lost: after quitting, it begins with the restart of the desktop.
        SaveReached(DesktopStep);
        RememberToResume();
        clock.StopTime();
        backdrop.CloseUselessWindows();
        Desk.Music = null;
        Desk.Pitch = 1;     // Tension has raised it
        yield return Until(() => terminal.IsRestored);
    }

    /// <summary>Restarts the desktop. On its first screen Rir rings; waits until her call is over.</summary>
    Routine RestartDesk()
    {
        StartPc? screen = null;
        var reload = Open<LoadingPanel>(panel => panel.Object.Layer = ZOrder.Attack);
        reload.SetReload(onStarted: () =>
        {
            screen = Open<StartPc>();
            reload.Object.ToFront();        // fades out in front of the new screen
        });
        CloseTerminal();        // at once, because the panel covers it
        yield return Until(() => screen is { IsAnswered: true });
        yield return Ring(RirCall);
    }

    /// <summary>What the drawn face says after the copy. The first line is about whether the player paused it.</summary>
    static Talk Verdict(bool hasPaused)
    {
        var talk = Talks.Find(VerdictCall)!;
        var firstLine = hasPaused ? talk.Lines[0] : talk.Lines[1];
        return talk with { Lines = [firstLine, .. talk.Lines[2..]] };
    }

    /// <summary>Van's explanation. With each line that has no other effect, more windows of the city go dark.</summary>
    internal static Talk Explanation()
    {
        var talk = Talks.Find(VanCall)!;
        var pleaIndex = talk.Lines.Length - 2;      // "Please don't.", which has an effect of its own
        return talk with { KeepsDeskLit = true, Lines = [.. talk.Lines.Select(Darken)] };

        TalkLine Darken(TalkLine line, int i)
        {
            if (line.Effect is not null) return line;
            var isAfterPlea = i > pleaIndex;
            var darkPercent = isAfterPlea ? 100 : 100 * i / pleaIndex;
            return line with { Effect = $"tell dark {darkPercent}" };
        }
    }

    /// <summary>Runs the effects that lines of the calls trigger.</summary>
    void ICueListener.OnCue(Cue cue, int number)
    {
        switch (cue)
        {
            case Cue.Tear: tornFace = Open<TornFace>(); break;
            // After "Please don't.", useless windows open by themselves.
            case Cue.Please: backdrop.Delay(1.5f, backdrop.OpenUselessWindows); break;
            case Cue.Break: backdrop.Break(); break;
            case Cue.Dark: backdrop.PutOut(number / 100f); break;
        }
    }

    protected override void AfterWin() => Home.CaseEvidence.EndChapter();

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
