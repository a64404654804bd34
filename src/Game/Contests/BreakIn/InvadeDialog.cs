using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>The console that breaks into a server: the player types the address, the rest goes by itself, and then the files lie open until somebody notices.</summary>
public sealed partial class InvadeDialog : BreakInDialog
{
    const string Quit = "quit";
    const float DeletionPause = 4.5f;

    DownloadDialog? downloadDialog { get => field.IfAlive(); set; }

    protected override void Started()
    {
        base.Started();
        ShowTarget();
    }

    protected override void AfterShowSize()
    {
        base.AfterShowSize();
        Run(ShowDoor());
    }

    // --- the door ----------------------------------------------------------------------------------------------

    public void PressEnter() => console.PressEnter();

    /// <summary>Takes what stood in the input line: the address, or later the wish to leave.</summary>
    void TakeInput(string typed)
    {
        if (pojieSucc)
        {
            if (typed.Equals(Quit, StringComparison.OrdinalIgnoreCase)) LeaveOrConfirm();
            else Reason.Say("^invade_typequit", console.Object);
        }
        else if (typed.Means(I18N.Say(target.url))) Run(BreakThrough());
        else console.Refuse(0.9f);
    }

    /// <summary>The address is right: a password is found and entered, the server says where it is, and opens.</summary>
    Routine BreakThrough()
    {
        Clipboard.Empty();
        console.Lock();
        yield return RunStep(1);

        ShowPassword();
        var password = RunPassword.GetPassword();
        yield return passwordFinder.SetPassword(password);
        console.SetLine("^invade01_label04", password);
        console.ShowStatus("^invade01_label02");
        yield return RunStep(2);
        console.SetLine("^invade01_label04");

        yield return ShowNetworkAddress();
        console.Steps.Step(3);
        if (target.type == 1) yield return AskForVoice();
        else yield return 0.6f;
        OpenFiles();
    }

    Routine RunStep(int step)
    {
        console.Code.Run();
        console.Steps.StepLoading(step, true);
        yield return 4.2f;
        console.Code.Run(0, "ok");
        console.CompleteStep(step);
    }

    // --- inside ------------------------------------------------------------------------------------------------

    void OpenFiles()
    {
        Sound("in");
        downloadDialog = DownloadDialog.Prepare(target);
        EnterMachine();
        ShowFiles();
        InvadeAlert.Show(inside, machine.Start, () =>
        {
            countDown.RestartTime();
            console.Focus();
        });
    }

    /// <summary>The clue is downloaded from here, not taken.</summary>
    internal bool Loads(string clue) => pojieSucc && target.collect.Ids().Contains(clue);

    /// <summary>A clue was chosen in a file. False: it is the player's at once.</summary>
    internal bool Take(string clue)
    {
        if (!Loads(clue)) return false;
        downloadDialog?.StartLoad(clue, countDown.count_down);
        Clue.ShowAgain();
        return true;
    }

    /// <summary>Deletes the file whose loss is this clue. The server needs a moment to notice; the clock is held.</summary>
    internal void DelFile(string clue)
    {
        if (IsClosing) return;
        countDown.PauseFor(DeletionPause);
        gameManager.homeScene!.notebook.AddNewItem(clue);
        listBox.ShowShelf();
    }

    private protected override void TimeOver()
    {
        if (!selectTaskOver) downloadDialog?.LoadFailed();
    }

    protected override void Closing() => downloadDialog?.LoadSuccess();
}
