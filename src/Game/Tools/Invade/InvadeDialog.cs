using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>
/// The console that breaks into a server: the player types the address, the rest goes by itself, and then the files lie open
/// until somebody notices. Whoever leaves before all is done loses what he found.
/// </summary>
public sealed partial class InvadeDialog : CustomDialog
{
    const string Quit = "quit";
    const float HeldByDeletion = 4.5f;

    /// <summary>The target, a row of DATA33.</summary>
    public string userid = "";

    DATA33 target = null!;
    Machine machine = null!;
    bool run, ends;

    /// <summary>The files lie open.</summary>
    public bool pojieSucc { get; private set; }

    /// <summary>All that was to be done here is done: it can't be lost any more.</summary>
    public bool selectTaskOver => taskList.Length == done.Count;

    string[] taskList = [];
    readonly HashSet<string> done = [];

    DownloadDialog? downloadDialog { get => field.IfAlive(); set; }

    protected override void Started()
    {
        target = gameManager.dataManager.dic33[userid];
        machine = Read(target);
        taskList = target.mission.Ids();
        Begin(target);
        ShowTarget();
    }

    protected override void AfterShowSize()
    {
        gameManager.homeScene!.notebook.Object.ToFront();
        Object.With(countDown.tension = new Tension());
        Run(ShowDoor());
    }

    // --- the door ----------------------------------------------------------------------------------------------

    /// <summary>Takes what stands in the input line: the address, or later the wish to leave.</summary>
    public void PressEnter()
    {
        var typed = editInput.Text.Trim();
        editInput.Text = "";
        if (pojieSucc)
        {
            if (typed.Equals(Quit, StringComparison.OrdinalIgnoreCase)) Leave();
        }
        else if (!run && typed != "") Run(IsAddress(typed) ? Enter() : Refuse());
    }

    bool IsAddress(string typed)
    {
        var address = target.url.StartsWith('^') ? I18N.instance.getValue(target.url) : target.url;
        return typed.Equals(address, StringComparison.OrdinalIgnoreCase) || typed.Equals("https://" + address, StringComparison.OrdinalIgnoreCase);
    }

    Routine Refuse()
    {
        run = true;
        pojieBox.StepLoading(1, false);
        yield return 0.9f;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        resultObj.Object.Active = true;
        yield return 1.5f;
        resultObj.Object.Active = false;
        run = false;
    }

    /// <summary>The address is right: a password is found and entered, the server says where it is, and opens.</summary>
    Routine Enter()
    {
        run = true;
        Clipboard.Empty();
        editInput.ReadOnly = true;
        btn_enter.Interactable = false;
        yield return Pass(1);

        ShowPassword();
        var password = RunPassword.GetPassword();
        yield return textInfo.SetPassword(password);
        editInput.Text = password;
        yield return 0.5f;
        editInput.Text = "";
        yield return Pass(2);

        yield return ShowPlace();
        pojieBox.Step(3);
        if (target.type == 1) yield return AskForVoice();
        else yield return 0.6f;
        Open();
    }

    Routine Pass(int step)
    {
        codeRun.Run();
        pojieBox.StepLoading(step, true);
        yield return 4.2f;
        codeRun.Run(0, "ok");
        pojieBox.Step(step);
        Play("right");
    }

    // --- inside ------------------------------------------------------------------------------------------------

    void Open()
    {
        pojieSucc = true;
        // Nobody rings while the clock runs.
        gameManager.istaohuashow = true;
        Play("in");
        downloadDialog = DownloadDialog.Open(target);
        ShowFiles();
        countDown.SetTime(machine.Seconds);
        countDown.callBak += () => Run(TimeIsUp());
        InvadeAlert.Show(inside, machine.Start, () =>
        {
            countDown.RestartTime();
            editInput.Focus();
        });
    }

    /// <summary>The clue is downloaded from here, not taken.</summary>
    internal bool Loads(string clue) => pojieSucc && target.collect.Ids().Contains(clue);
    internal bool IsLoading(string clue) => downloadDialog?.IsLoading(clue) == true;

    /// <summary>A clue was chosen in a file. False: it is the player's at once.</summary>
    internal bool Take(string clue)
    {
        var loads = Loads(clue);
        if (loads && !ends) downloadDialog?.StartLoad(clue, countDown.count_down);
        CompleteTask(clue);
        return loads;
    }

    void CompleteTask(string clue)
    {
        if (ends || !taskList.Contains(clue) || !done.Add(clue)) return;
        if (selectTaskOver) Complete(target);
        ShowTasks();
    }

    /// <summary>Deletes the file whose loss is this clue. The server needs a moment to notice; the clock is held.</summary>
    internal void DelFile(string clue)
    {
        if (ends) return;
        listBox.Delete(clue);
        countDown.PauseTime();
        CancelCalls(countDown.RestartTime);
        Delay(HeldByDeletion, countDown.RestartTime);
        CompleteTask(clue);
        gameManager.homeScene!.notebook.AddNewItem(clue);
    }

    // --- the end -----------------------------------------------------------------------------------------------

    /// <summary>The player wants to go: with everything done at once, else only if he means it.</summary>
    void Leave()
    {
        if (selectTaskOver || !pojieSucc) End();
        else leaveAlert.Show();
    }

    Routine TimeIsUp()
    {
        if (ends) yield break;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        InvadeAlert.Show(inside, "^invade_label41");
        yield return 1;
        End();
    }

    /// <summary>Whoever has not done everything has lost it.</summary>
    void End()
    {
        if (ends) return;
        ends = true;
        Close();
        if (!pojieSucc) return;
        gameManager.istaohuashow = false;
        if (selectTaskOver)
        {
            playerdata.delSec[userid] = true;
            Call(machine, "done");
            gameManager.homeScene!.ShowNextVideo();
        }
        else
        {
            downloadDialog?.LoadFailed();
            Fail(target, "invade");
        }
    }

    protected override void Destroyed()
    {
        if (pojieSucc && !ends) gameManager.istaohuashow = false;
    }
}
