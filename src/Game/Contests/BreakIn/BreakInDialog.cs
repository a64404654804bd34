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
    public readonly string userid;

    private protected readonly TargetRow target;
    private protected readonly Machine machine;
    readonly string[] taskList;     // the clues to find

    internal readonly CountDown countDown;
    readonly SceneObject tasks = Row(TaskGap);
    readonly Button quitButton;
    readonly DeleteWindow leaveQuestion = Confirm("^invade_leave", "^invade_leave_yes", "^invade_leave_no", danger: true);

    int foundCount;

    public bool IsInside { get; private set; }

    public bool IsTimeUp { get; private set; }

    /// <summary>True if all clues of this target are found. The break-in can't be lost then.</summary>
    public bool IsTargetDone => taskList.All(IsFound);

    /// <param name="showsHours">True for a clock with hours, too.</param>
    private protected BreakInDialog(string userid, bool showsHours)
    {
        this.userid = userid;
        target = Tables.Targets[userid];
        machine = ReadMachine(target);
        taskList = CluesOf(target);
        countDown = CountDown.Make(Brand, showsHours);
        quitButton = MainButton("^invade_quit", LeaveOrConfirm, "leave", Brand).DisabledReason("^invade_quit_why", Side.Below);
    }

    protected override void Started() => ShowTasks();
    protected override void AfterShowSize() => Home.CaseEvidence.Object.ToFront();

    /// <summary>Updates the list of clues when one is found, on whatever page.</summary>
    protected override void Frame()
    {
        var newCount = taskList.Count(IsFound);
        if (newCount == foundCount) return;
        foundCount = newCount;
        if (IsTargetDone) Complete(target);       // from now on, no clue can be lost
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

    /// <summary>Shows the target's warnings, each at its time, such as that its owner is coming back.</summary>
    Routine ShowWarnings()
    {
        foreach (var (secondsLeft, words) in machine.Warnings)
        {
            yield return Until(() => countDown.SecondsLeft <= secondsLeft);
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
        Home.CloseEnlarged();       // an enlarged picture would cover the message
        ShowMessage("^invade_label41", answered: Close);
    }

    /// <summary>
    /// Shows a message over the whole content, so that it gets the keys until the player presses OK. The title
    /// bar isn't covered: if OK lies outside the screen, the player can drag the window back.
    /// </summary>
    private protected void ShowMessage(string words, Action answered) =>
        content.Find("body")!.Add(new InvadeAlert(words, answered));

    /// <summary>Stops downloads or scans when time is up, before the message about it.</summary>
    private protected virtual void StopWork() { }

    // --- the way out -------------------------------------------------------------------------------------------

    /// <summary>Closes the window, after a question if clues would be left behind.</summary>
    private protected void LeaveOrConfirm()
    {
        if (IsTargetDone || IsTimeUp || !IsInside) Close();
        else Run(ConfirmLeaving());
    }

    /// <summary>Asks whether to leave. Turning to another window counts as "no".</summary>
    Routine ConfirmLeaving()
    {
        leaveQuestion.Object.ToFront();        // above a message
        leaveQuestion.Show();
        yield return Until(() => !leaveQuestion.Object.Active || Windows.Front != this);
        if (leaveQuestion.Object.Active) leaveQuestion.Hide();
    }

    // --- looks -------------------------------------------------------------------------------------------------

    /// <summary>Builds the window, with the machine's place behind it. Closing calls <see cref="LeaveOrConfirm"/>.</summary>
    /// <param name="viewOffset">How far the picture is moved up, because controls cover its lower part.</param>
    private protected void BuildWindow(string icon, float viewOffset, params SceneObject[] content)
    {
        var place = Picture(machine.Place, Framing.Cover);
        place.Fill(top: -viewOffset, bottom: viewOffset);       // as large as the view, but moved up
        var view = Group("view", place);
        view.ClipChildren();
        leaveQuestion.confirmCallback = Close;
        leaveQuestion.Object.With(new Takeover { PausesClocks = true });        // reading the question costs no time
        width = 1232;
        height = 868;
        Window(this, "^invade_title", icon: icon, color: Brand.Ground, content: [view.Fill(), .. content, leaveQuestion]);
        this.At(-240, -24);
        btn_close!.ClearActions();      // the usual action closes the window without a question
        btn_close.Clicked += LeaveOrConfirm;
    }

    /// <summary>A dark panel that keeps text legible over the background.</summary>
    private protected static Panel TextBacking(float radius = 0) => Block(BackingColor, radius);
    private protected static SKColor BackingColor => Brand.Ground.WithAlpha(222);

    /// <summary>Makes the head with the clock, the list of clues and the button that leaves.</summary>
    /// <param name="listLeft">Distance of the list from the left. It is beside or below the clock.</param>
    /// <param name="listTop">Distance of the list from the top.</param>
    private protected SceneObject MakeHead(float listLeft, float listTop)
    {
        // A bubble says why the button is disabled. It ends at the button's right edge, so that it stays inside the window.
        var reasonBubble = quitButton.Object.Find("hint")!;
        reasonBubble.Anchor(1, 0).Pivot = new(1, 1);
        return Group("head",
            countDown.FromTopLeft(0, 0, 270, 92),
            tasks.FromTopLeft(listLeft, listTop, 0, 36),
            quitButton.Name("quitBtn").FromTopRight(0, -4, 200, 44));
    }

    /// <summary>Lists the clues of this target, each named only once it is found.</summary>
    void ShowTasks()
    {
        tasks.DestroyChildren();
        var labels = Array.ConvertAll(taskList, MakeTaskLabel);
        var widths = FitIntoRow(labels);
        for (var i = 0; i < labels.Length; i++)
        {
            var task = Group("task",
                MakeMark(IsFound(taskList[i])),
                labels[i].Fill(left: 28));
            tasks.Add(task.At(0, 0, widths[i], 36));
        }
        quitButton.Interactable = IsTargetDone;     // until then, the player can leave by the close button
    }

    /// <summary>Makes a tick, or a dot before a clue that is still to be found.</summary>
    static SceneObject MakeMark(bool isFound)
    {
        if (isFound) return Icon("check", 20, Brand.Accent).Pin(0, 0.5f);
        return Block(Brand.Soft, radius: 4).FromLeft(6, 8, 8);
    }

    static Text MakeTaskLabel(string clue)
    {
        if (IsFound(clue)) return OneLine(Clue.Row(clue)!.message, Theme.Small, Brand.Ink);
        var task = IsDeletion(clue) ? "^invade_todelete" : "^invade_open";
        return OneLine(task, Theme.Small, Brand.Soft);
    }

    /// <summary>True if the player gets this clue by deleting a file.</summary>
    static bool IsDeletion(string clue) => Tables.ServerFiles.Values.Any(file => DeletionCluesOf(file).Contains(clue));

    /// <summary>Returns the width of each label with its mark. If the row is too short, long names are cut.</summary>
    float[] FitIntoRow(Text[] labels)
    {
        const float markWidth = 44, shortWidth = 250;
        var widths = Array.ConvertAll(labels, label => markWidth + TextLayout.MeasureWidth(label.Content, label.Style));
        var rowWidth = tasks.Parent!.Width - tasks.X;
        var spareWidth = rowWidth - widths.Sum() - TaskGap * (widths.Length - 1);
        if (spareWidth >= 0) return widths;
        // Usually only one name is long, so it alone gives up all the width that is missing.
        var missingWidth = -spareWidth;
        return Array.ConvertAll(widths, width => width > shortWidth ? MathF.Max(shortWidth, width - missingWidth) : width);
    }

    // Old names.
    public bool pojieSucc => IsInside;
    public bool selectTaskOver => IsTargetDone;
}
