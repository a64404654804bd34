namespace Game;

/// <summary>
/// Breaks into a server or a telephone. If the player leaves in time, all clues found there are kept, and the rest can be
/// found later. When time is up, the clues found in this break-in are lost at once, except those that already prove something.
/// </summary>
sealed class BreakIn(TargetRow target) : Contest
{
    internal const float DeskDarkness = 0.66f;

    readonly string id = target.ID.ToString();
    readonly bool isPhone = Intrusion.IsPhone(target);

    /// <summary>What the player would fail at now, for <see cref="RingAboutFailure"/>: lure, invadephone or invade.</summary>
    string failureKind = "";

    /// <summary>The chapter's first telephone or server, with its clues taken from the player again.</summary>
    internal static TargetRow SampleTarget(bool isPhone)
    {
        var target = Chapter.Current.Targets.First(target => Intrusion.IsPhone(target) == isPhone);
        playerdata.itemlist.RemoveAll(Intrusion.CluesOf(target).Contains);
        return target;
    }

    protected override ContestKind? Kind => null;
    protected override Failure Failure
    {
        get
        {
            if (failureKind == "lure") return new("^mission_faild03_4", "^mission_faild04_3") { Text = "^fish_lost" };
            return new("^mission_faild03_3", "^mission_faild04_3") { Text = "^invade_lost" };
        }
    }

    internal override string OwnRestartNotice
    {
        get
        {
            if (Intrusion.IsDone(target)) return "";
            return Windows.Find<BreakInDialog>() is { IsInside: true } ? "^invade_leave" : base.OwnRestartNotice;
        }
    }

    protected override Routine Play()
    {
        Desk.DelaysCalls = false;        // a call may explain how to get in
        if (isPhone) yield return SendLure();       // ends the break-in if the lure fails

        TakeOverDesk();
        failureKind = isPhone ? "invadephone" : "invade";
        BreakInDialog window = isPhone ? Open(new InvadePhoneDialog(id)) : Open(new InvadeDialog(id));
        yield return Until(() => window.IsInside || window.IsClosing);
        if (window.IsInside) yield return SearchMachine(window);     // ends the break-in unless everything is found
        else End();
    }

    /// <summary>Lets the player search the open machine. The break-in goes on, and is won, only if all clues are found.</summary>
    Routine SearchMachine(BreakInDialog window)
    {
        Desk.DelaysCalls = true;
        Tension.Add(window.countDown, Desk);
        BarClock.Add(window.countDown, isPhone ? "phone" : "server", target.name);
        string[] missingBefore = [.. Intrusion.CluesOf(target).Where(clue => !Intrusion.IsFound(clue))];
        yield return Until(() => window.IsTimeUp || window.IsClosing);
        // The clues are taken at once, so that the player can't keep them by quitting before the message is read.
        if (window.IsTimeUp && !window.IsTargetDone) TakeBack(missingBefore);
        yield return Until(() => window.IsClosing);
        if (window.IsTargetDone) yield break;
        // Both Lose and End stop the whole break-in.
        if (window.IsTimeUp) Lose(); else End();
    }

    void TakeOverDesk()
    {
        Desk.Music = Tracks.BreakIn;
        Desk.Darkness = DeskDarkness;
    }

    /// <summary>Lets the player send a picture to the telephone's owner. Only the right one lets the break-in go on.</summary>
    Routine SendLure()
    {
        failureKind = "lure";
        var pictureChoice = Open(new FishPhoneThought(id));
        yield return Until(() => !pictureChoice.Alive);
        TakeOverDesk();
        var lure = Open(new FishPhoneInvadeDialog(id, pictureChoice.Picture, pictureChoice.IsRight));
        yield return Until(() => lure.IsClosing);
        if (lure.IsOpened) yield break;
        // Both Lose and End stop the whole break-in.
        if (lure.IsIgnored) Lose();
        else End();     // the player has closed the window too early
    }

    /// <summary>Lets the call happen that <see cref="Intrusion.Complete"/> has saved for this moment.</summary>
    protected override void AfterWin() => Home.PendingConsequences.LetHappen(Intrusion.CallsAfter(target));

    protected override Routine Lost()
    {
        if (Chapter.Current.CallerHearsPlayer) yield return RingAboutFailure(failureKind);
    }

    /// <summary>Opens the list of targets, so that the player can also choose another one.</summary>
    protected override void Retry()
    {
        End();
        Home.Dock.FrontTool(ComputerButtonBox.Phishing);
    }

    /// <summary>Takes clues from the player, so that the target isn't done. Those that have solved a board stay.</summary>
    void TakeBack(string[] clues)
    {
        var losableClues = clues.Where(clue => !gameManager.reasoningManager!.IsEvidenceOfSolved(clue)).ToArray();
        Intrusion.ForgetCompletion(target);
        Home.CaseEvidence.TakeBack(losableClues);
        gameManager.saveManager.SavePlayerData();
    }
}
