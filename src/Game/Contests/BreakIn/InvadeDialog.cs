using static Game.Intrusion;

namespace Game;

/// <summary>The break-in into a server: the player types its address, and then its files are open until time is up.</summary>
public sealed partial class InvadeDialog : BreakInDialog
{
    const string Quit = "quit", PasswordCaption = "^invade01_label04";
    const float DeletionPause = 4.5f;

    DownloadDialog? downloadDialog { get => field.IfAlive(); set; }

    protected override void Started()
    {
        base.Started();
        listBox.ShowShelf();
    }

    protected override void AfterShowSize()
    {
        base.AfterShowSize();
        Run(ShowDoor());
    }

    // --- the locked server -------------------------------------------------------------------------------------

    public void PressEnter() => console.PressEnter();

    /// <summary>Handles input: the address while the server is locked, and the command to leave once it is open.</summary>
    /// <returns>True if the input was the right address.</returns>
    bool TryInput(string typed)
    {
        var isRightAddress = !IsInside && typed.Matches(I18N.Say(target.url));
        if (IsInside) TakeCommand(typed);
        else if (isRightAddress) Run(BreakThrough());
        else console.Refuse(delay: 0.9f);
        return isRightAddress;
    }

    void TakeCommand(string typed)
    {
        if (typed.Equals(Quit, StringComparison.OrdinalIgnoreCase)) LeaveOrConfirm();
        else ReasonBubble.Show("^invade_typequit", console.Object);
    }

    /// <summary>Opens the server after the right address: finds its password, and asks for a voice if it checks one.</summary>
    Routine BreakThrough()
    {
        Clipboard.ClearOwn();       // the copied address isn't needed any more
        console.Lock();
        yield return RunStep(1);

        ShowPasswordSearch();
        var password = RunPassword.GetPassword();
        yield return passwordFinder.SetPassword(password);
        console.SetLine(PasswordCaption, password);
        console.ShowStatus("^invade01_label02");        // "This one fits"
        yield return RunStep(2);
        console.SetLine(PasswordCaption);       // without the password

        yield return ShowNetworkAddress();
        console.Steps.CompleteStep(3);
        var checksVoice = target.type == 1;
        if (checksVoice) yield return AskForVoice();
        else yield return 0.6f;
        OpenFiles();
    }

    /// <summary>Shows one of the console's three steps while it is at work, and then as done.</summary>
    Routine RunStep(int step)
    {
        console.Code.Run();
        console.Steps.FillStep(step, success: true);
        yield return 4.2f;
        console.Code.Finish("ok");
        console.CompleteStep(step);
    }

    // --- inside ------------------------------------------------------------------------------------------------

    void OpenFiles()
    {
        PlaySound("in");
        downloadDialog = DownloadDialog.Prepare(target);
        EnterMachine();
        ShowFiles();
        ShowMessage(machine.Start, answered: () =>
        {
            countDown.RestartTime();
            console.Focus();
        });
    }

    /// <summary>True if the server is open and this clue has to be downloaded from it, not just taken.</summary>
    internal bool DownloadsClue(string clue) => IsInside && DownloadsOf(target).Contains(clue);

    /// <summary>Starts the download of a clue. Returns false if none is needed: the caller then gives the clue at once.</summary>
    internal bool TryDownload(string clue)
    {
        if (!DownloadsClue(clue)) return false;
        // There is no window for downloads if the player had all clues of this server before entering.
        downloadDialog?.StartDownload(clue, secondsLeft: countDown.SecondsLeft);
        Clue.RefreshMarks();
        return true;
    }

    /// <summary>Deletes a file, which the player gets as a clue. The clock pauses for a moment.</summary>
    internal void DeleteFile(string clue)
    {
        if (IsClosing) return;
        countDown.PauseFor(DeletionPause);
        if (!Clue.IsOwned(clue)) Home.CaseEvidence.Give([clue]);
        listBox.ShowShelf();        // without the file, because its clue is found
    }

    private protected override void StopWork()
    {
        if (!IsTargetDone) downloadDialog?.ShowFailed();
    }

    protected override void Closing() => downloadDialog?.FinishDownloads();

    internal void DelFile(string clue) => DeleteFile(clue);      // old name
}
