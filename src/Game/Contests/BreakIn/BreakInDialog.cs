using Data;
using Engine;
using static Game.Intrusion;

namespace Game;

/// <summary>
/// The window of a machine that is broken into, with a clock, the clues to find and a button that leaves.
/// <see cref="BreakIn"/> decides whether closing the window wins, loses or just ends the break-in.
/// </summary>
public abstract class BreakInDialog : CustomDialog
{
    const float TaskGap = 10;

    /// <summary>ID of the target, a <see cref="TargetRow"/>.</summary>
    public string userid = "";

    private protected TargetRow target = null!;
    private protected Machine machine = null!;
    internal CountDown countDown = null!;
    DeleteWindow leaveAlert = null!;
    Button quitBtn = null!;
    SceneObject tasks = null!;
    Image place = null!;

    /// <summary>How far the background is moved up, because controls cover its lower part.</summary>
    private protected virtual float ViewOffset => 0;

    private protected string[] taskList { get; private set; } = [];

    /// <summary>True once the player is inside the machine.</summary>
    public bool IsInside { get; private set; }

    /// <summary>The same as <see cref="IsInside"/>.</summary>
    public bool pojieSucc => IsInside;

    /// <summary>True once time is up.</summary>
    public bool IsTimeUp { get; private set; }

    /// <summary>True if all clues of this target are found. The break-in can't be lost then.</summary>
    public bool IsTargetDone => taskList.All(IsFound);

    /// <summary>The same as <see cref="IsTargetDone"/>.</summary>
    public bool selectTaskOver => IsTargetDone;

    protected override void Started()
    {
        target = Tables.Targets[userid];
        machine = ReadMachine(target);
        taskList = target.mission.Ids();
        place.Source = machine.Place;
        ShowTasks();
    }

    protected override void AfterShowSize() => Home.notebook.Object.ToFront();

    int foundCount;

    /// <summary>Updates the list of clues when one is found, on whatever page.</summary>
    protected override void Frame()
    {
        var newCount = taskList.Count(IsFound);
        if (newCount == foundCount) return;
        foundCount = newCount;
        if (IsTargetDone) Complete(target);       // from now on no clue can be lost
        ShowTasks();
    }

    // --- the clock ---------------------------------------------------------------------------------------------

    /// <summary>Sets the clock and prepares its warnings. The caller starts the clock.</summary>
    private protected void EnterMachine()
    {
        IsInside = true;
        countDown.SetTime(machine.Seconds);
        countDown.TimeUp += OnTimeUp;
        Run(ShowWarnings());
    }

    /// <summary>
    /// Shows the warnings that the target's file lists, each at its time, such as that its owner is coming back.
    /// </summary>
    Routine ShowWarnings()
    {
        foreach (var (secondsLeft, words) in machine.Warnings)
        {
            yield return Until(() => countDown.count_down <= secondsLeft);
            var isUrgent = secondsLeft * 3 < machine.Seconds;      // in the last third of the time
            Warn(words, isUrgent);
        }
    }

    private protected abstract void Warn(string words, bool isUrgent);

    void OnTimeUp()
    {
        if (IsClosing) return;
        IsTimeUp = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        StopWork();
        SetFront();
        Home.CloseEnlarged();
        ShowMessage("^invade_label41", then: Close);
    }

    /// <summary>
    /// Shows a message over the whole content, so that it gets the keys until the player presses OK. The title
    /// bar isn't covered: if OK lies outside the screen, the player can drag the window back.
    /// </summary>
    private protected void ShowMessage(string words, Action then) => content.Find("body")!.Add(new InvadeAlert(words, then));

    // --- the way out -------------------------------------------------------------------------------------------

    /// <summary>Closes the window, after a question if clues would be left behind.</summary>
    private protected void LeaveOrConfirm()
    {
        if (IsTargetDone || IsTimeUp || !IsInside) Close();
        else Run(ConfirmLeaving());
    }

    /// <summary>Asks whether to leave, with the clock paused. Turning to another window counts as "no".</summary>
    Routine ConfirmLeaving()
    {
        leaveAlert.Object.ToFront();        // above a message
        leaveAlert.Show();
        yield return Until(() => !leaveAlert.Object.Active || Windows.Front != this);
        if (leaveAlert.Object.Active) leaveAlert.Hide();
    }

    /// <summary>Stops downloads or scans when time is up, before the message about it.</summary>
    private protected virtual void StopWork() { }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <summary>
    /// Builds the window with a picture of the machine's place behind
    /// the content. Its close button calls <see cref="LeaveOrConfirm"/>.
    /// </summary>
    private protected SceneObject BuildWindow(string title, string icon, params SceneObject[] content)
    {
        place = Picture("", Framing.Cover);
        var view = Group("view", place.Fill(top: -ViewOffset, bottom: ViewOffset)).Fill();
        view.ClipRadius = 0;
        (width, height) = (1232, 868);
        leaveAlert = Confirm("^invade_leave", "^invade_leave_yes", "^invade_leave_no", danger: true);
        leaveAlert.confirmCallback = Close;
        leaveAlert.Object.With(new Takeover { PausesClocks = true });        // reading the question costs no time
        var window = Window(this, title, icon: icon, color: Brand.Ground, content: [view, .. content, leaveAlert]).At(-240, -24);
        btn_close!.ClearActions();
        btn_close.Clicked += LeaveOrConfirm;
        return window;
    }

    /// <summary>A dark panel that keeps text legible over the background.</summary>
    private protected static Panel TextBacking(float radius = 0) => Block(BackingColor, radius);
    private protected static SkiaSharp.SKColor BackingColor => Brand.Ground.WithAlpha(222);

    /// <summary>Makes the clock, the list of clues and the button that leaves.</summary>
    /// <param name="x">Left edge of the list, which is beside or below the clock.</param>
    /// <param name="y">Distance of the list from the top.</param>
    private protected SceneObject Header(float x, float y, bool withHours = false)
    {
        countDown = CountDown.Make(Brand, withHours);
        quitBtn = MainButton("^invade_quit", LeaveOrConfirm, "leave", Brand).DisabledReason("^invade_quit_why", Side.Below).Name("quitBtn");
        var reasonBubble = quitBtn.Object.Find("hint")!;        // made by DisabledReason
        // Its right edge is that of the button, so that it stays inside the window.
        reasonBubble.Anchor(1, 0).Pivot = new(1, 1);
        tasks = Row(TaskGap);
        return Group("head",
            countDown.FromTopLeft(0, 0, 270, 92),
            tasks.FromTopLeft(x, y, 0, 36),
            quitBtn.FromTopRight(0, -4, 200, 44));
    }

    /// <summary>True if the player gets this clue by deleting a file.</summary>
    static bool IsDeletion(string clue) => Tables.ServerFiles.Values.Any(file => file.del.Ids().Contains(clue));

    /// <summary>
    /// Lists the clues of this target, each named only once it is found. If the row is too short, long names are cut.
    /// </summary>
    void ShowTasks()
    {
        tasks.DestroyChildren();
        var labels = taskList.Select(MakeLabel).ToArray();
        const float markWidth = 44, shortWidth = 250;
        var widths = labels.Select(text => markWidth + TextLayout.MeasureWidth(text.Content, text.Style)).ToArray();
        var spareWidth = tasks.Parent!.Width - tasks.X - widths.Sum() - TaskGap * (widths.Length - 1);
        var isTooWide = spareWidth < 0;
        for (var i = 0; i < labels.Length; i++)
        {
            var isFound = IsFound(taskList[i]);
            SceneObject mark = isFound ? Icon("check", 20, Brand.Accent).Pin(0, 0.5f) : Block(Brand.Soft, 4).FromLeft(6, 8, 8);
            // Usually only one name is long, so it alone gives up all the width that is missing.
            var isCut = isTooWide && widths[i] > shortWidth;
            var width = isCut ? MathF.Max(shortWidth, widths[i] + spareWidth) : widths[i];
            tasks.Add(Group("task", mark, labels[i].Fill(left: 28)).At(0, 0, width, 36));
        }
        quitBtn.Interactable = IsTargetDone;

        static Text MakeLabel(string clue)
        {
            if (IsFound(clue)) return OneLine(Clue.Row(clue)!.message, Theme.Small, Brand.Ink);
            return OneLine(IsDeletion(clue) ? "^invade_todelete" : "^invade_open", Theme.Small, Brand.Soft);
        }
    }
}
