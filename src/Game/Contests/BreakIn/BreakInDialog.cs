using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>A window on somebody else's machine, with a clock. What closing it means is told in <see cref="BreakIn"/>.</summary>
public abstract class BreakInDialog : CustomDialog
{
    const float TaskGap = 10;

    /// <summary>The target, a row of TargetRow.</summary>
    public string userid = "";

    private protected TargetRow target = null!;
    private protected Machine machine = null!;
    internal CountDown countDown = null!;
    DeleteWindow leaveAlert = null!;
    Button quitBtn = null!;
    SceneObject tasks = null!;
    Image place = null!;

    /// <summary>How far the view is moved up, when its lower part lies behind controls.</summary>
    private protected virtual float ViewOffset => 0;

    private protected string[] taskList { get; private set; } = [];

    /// <summary>The machine lies open, and the clock matters.</summary>
    public bool pojieSucc { get; private set; }

    /// <summary>The time is up.</summary>
    public bool IsTimeUp { get; private set; }

    /// <summary>All that was to be done here is done: it can't be lost any more.</summary>
    public bool selectTaskOver => taskList.All(IsFound);

    protected override void Started()
    {
        target = gameManager.dataManager.dic33[userid];
        machine = Read(target);
        taskList = target.mission.Ids();
        place.Source = machine.Place;
        ShowTasks();
    }

    protected override void AfterShowSize() => gameManager.homeScene!.notebook.Object.ToFront();

    int foundCount;

    /// <summary>Clues come in through the evidence box, from whatever page.</summary>
    protected override void Frame()
    {
        var now = taskList.Count(IsFound);
        if (now == foundCount) return;
        foundCount = now;
        if (selectTaskOver) Complete(target);       // everything stays with the player
        ShowTasks();
    }

    // --- the clock ---------------------------------------------------------------------------------------------

    /// <summary>The machine lies open. The clock stands until it is started.</summary>
    private protected void EnterMachine()
    {
        pojieSucc = true;
        countDown.SetTime(machine.Seconds);
        countDown.callBak += OnTimeUp;
        Run(ShowWarnings());
    }

    /// <summary>One hears somebody come nearer.</summary>
    Routine ShowWarnings()
    {
        foreach (var (left, words) in machine.Warnings)
        {
            yield return Until(() => countDown.count_down <= left);
            Warn(words, left * 3 < machine.Seconds);
        }
    }

    private protected abstract void Warn(string words, bool urgent);

    void OnTimeUp()
    {
        if (IsClosing) return;
        IsTimeUp = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        TimeOver();
        // The title bar stays free: if OK lies outside the screen, the player can drag the window back.
        SetFront();
        InvadeAlert.Show(content.Find("body")!, "^invade_label41", Close);
    }

    // --- the way out -----------------------------------------------------------------------------------------------

    /// <summary>The player wants to go: with everything done at once, else only if he means it.</summary>
    private protected void LeaveOrConfirm()
    {
        if (selectTaskOver || IsTimeUp || !pojieSucc) Close();
        else Run(ConfirmLeaving());
    }

    /// <summary>The clock stands as long as one is asked. Whoever turns to another window stays, and the clock goes on.</summary>
    Routine ConfirmLeaving()
    {
        leaveAlert.Show();
        yield return Until(() => !leaveAlert.Object.Active || Windows.Front != this);
        if (leaveAlert.Object.Active) leaveAlert.Hide();
    }

    private protected virtual void TimeOver() { }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <summary>The frame, with a view of where the machine stands; its close button means leaving.</summary>
    private protected SceneObject BuildWindow(string title, string icon, params SceneObject[] content)
    {
        var view = Group("view", place = Picture("", Framing.Cover).Fill(0, -ViewOffset, 0, ViewOffset)).Fill();
        view.Clip = 0;
        (width, height) = (1232, 868);
        leaveAlert = Confirm("^invade_leave", "^invade_leave_yes", "^invade_leave_no", danger: true);
        leaveAlert.confirmCallback = Close;
        leaveAlert.Object.With(new Takeover { StopsClocks = true });        // nobody loses time by reading what it means
        var window = Window(this, title, icon: icon, color: Brand.Ground, content: [view, .. content, leaveAlert]).At(-240, -24);
        btn_close!.ClearActions();
        btn_close.Clicked += LeaveOrConfirm;
        return window;
    }

    /// <summary>Keeps words legible over the place.</summary>
    private protected static Panel TextBacking(float radius = 0) => Block(Brand.Ground.WithAlpha(222), radius);

    /// <summary>Clock, what is to be found, and the way out.</summary>
    /// <param name="x">Place of what is to be found, beside or below the clock.</param>
    private protected SceneObject Header(float x, float y, bool withHours = false)
    {
        countDown = CountDown.Make(Brand, withHours);
        quitBtn = MainButton("^invade_quit", LeaveOrConfirm, "leave", Brand).Why("^invade_quit_why", Side.Below).Name("quitBtn");
        quitBtn.Object.Find("hint")!.Anchor(1, 0).Pivot = new(1, 1);        // beside the clock, and within the window
        tasks = Row(TaskGap);
        return Group("head", countDown.Pin(0, 1).At(0, 0, 270, 92), tasks.Pin(0, 1).At(x, -y, 0, 36), quitBtn.Pin(1, 1).At(0, 4, 200, 44));
    }

    static bool IsDeletion(string clue) => gameManager.dataManager.dic42.Values.Any(file => file.del.Ids().Contains(clue));

    /// <summary>What is to be found shows only when it is found. Where the row is too short for all, the long ones give way.</summary>
    void ShowTasks()
    {
        tasks.DestroyChildren();
        var labels = taskList.Select(clue => IsFound(clue) ? Words(Clue.Row(clue)!.message, Theme.Small, Brand.Ink) : Words(IsDeletion(clue) ? "^invade_todelete" : "^invade_open", Theme.Small, Brand.Soft)).ToArray();
        var widths = labels.Select(text => 44 + TextLayout.Advance(text.Content, text.Style)).ToArray();
        var spare = tasks.Parent!.Width - tasks.X - widths.Sum() - TaskGap * (widths.Length - 1);
        for (var i = 0; i < labels.Length; i++)
        {
            SceneObject mark = IsFound(taskList[i]) ? Icon("check", 20, Brand.Accent).Pin(0, 0.5f) : Block(Brand.Soft, 4).Pin(0, 0.5f).At(6, 0, 8, 8);
            tasks.Add(Group("task", mark, labels[i].Fill(28)).At(0, 0, MathF.Min(widths[i], MathF.Max(250, widths[i] + spare)), 36));
        }
        quitBtn.Interactable = selectTaskOver;
    }
}
