using Engine;
using static Game.Theme;

namespace Game;

partial class LastGoalDialog
{
    internal const float Breadth = 420;

    /// <summary>Position of the panel from the upper right corner of the screen.</summary>
    const float Margin = -24;

    /// <summary>
    /// Height that stays free above the panel while it is beside the evidence box, for the close button of a window.
    /// </summary>
    const float CloseButtonSpace = 100;

    SceneObject content = null!, list = null!;
    Text txt_title = null!, txt_count = null!;
    Button? handIn;

    // Advice on a question, below the questions.
    SceneObject answer = null!;
    readonly Text askedQuestion = Paragraph("", Small, Soft);
    AdviceNote advice = null!;
    Advice? shownAdvice;

    /// <summary>True while the panel is in front of the windows.</summary>
    bool isRaised;

    /// <summary>True while the panel is to the left of the open evidence box, which covers its usual place.</summary>
    bool isBeside;

    /// <summary>Keeps the panel raised until the player presses something else.</summary>
    Coroutine? raising;

    [Template("Desktop/goalPanel")]
    static SceneObject Look()
    {
        var panel = new LastGoalDialog { txt_title = Label("^goal_title", Small, Soft, bold: true, wrap: false), txt_count = Label("", Small, Soft, TextAlign.Right, wrap: false) };
        var head = Group("head",
            panel.txt_title.Fill(left: 20),
            panel.txt_count.Fill(right: 20)).At(0, 0, 0, 44);
        panel.list = Column(0, head);
        panel.advice = AdviceNote.Make(beforeOpening: panel.MoveBack);
        panel.answer = Column(4, panel.askedQuestion, panel.advice).Name("answer").Hide();
        var answerLayout = panel.answer.Get<LayoutGroup>()!;
        answerLayout.Left = answerLayout.Right = 20;
        panel.content = Group("content").With(Card(shadow: 20))
            .With(new LayoutGroup { Stretches = true, Bottom = 8 }).WithChildren(panel.list, panel.answer).FromTopRight(-HiddenX, 0, Breadth, 0);
        return panel.FromTopRight(-Margin, -Margin, Breadth, 0).WithChildren(panel.content);
    }

    /// <summary>
    /// Shows advice on a question below all questions, so that none of them
    /// moves. It stays until it has been followed or another question is clicked.
    /// </summary>
    internal void ShowAdvice(GoalItem question)
    {
        if (question.Advice is not { } newAdvice) { question.Object.Pulse(); return; }
        shownAdvice = newAdvice;
        advice.Show(newAdvice);
        askedQuestion.SetText(question.Question);
        answer.Active = true;
    }

    void HideDoneAdvice()
    {
        if (shownAdvice?.IsDone == true && !answer.HasPointer()) answer.Active = false;
    }

    /// <summary>Adds or removes the button that hands in the case.</summary>
    internal void OfferHandIn(bool isReady)
    {
        handIn?.Object.Parent!.Destroy();
        handIn = null;
        if (!isReady) return;
        Action askToHandIn = Home.notebook.ShowTishiAlert;
        handIn = MainButton(Chapter.Current.HandInLabel, askToHandIn, "check").Name("btn_handin");
        list.Add(Group("handin", handIn.Fill(left: 20, top: 10, right: 20, bottom: 12)).At(0, 0, 0, 74));
        RaiseUntilPress();
    }

    /// <summary>Disables the button that hands in the case while the dock is locked.</summary>
    internal void ShowLock(bool isLocked)
    {
        var isEnabled = !isLocked;
        if (handIn is null || handIn.Interactable == isEnabled) return;
        handIn.Interactable = isEnabled;
        handIn.Caption().SetText(Chapter.Current.HandInLabel);      // the call that locked the dock may have changed it
        Home.notebook.RefreshSubmitLabel();
    }

    /// <summary>
    /// Brings the panel in front of the windows when something new can be pressed in it, until the player presses something else.
    /// </summary>
    internal void RaiseUntilPress()
    {
        SetRaised(false);
        raising = Run(StayRaised());
    }
    public void SetFront() => RaiseUntilPress();

    /// <summary>
    /// Raises the panel once it has slid in, if something covers it. It stays raised until
    /// the player has had time to read its new button, and then presses something else.
    /// </summary>
    Routine StayRaised()
    {
        yield return Until(() => IsSlidIn && gameManager.homeScene is { IsTakenOver: false, Evidence.VisibleWidth: 0 });
        // The code window needs the player's attention.
        if (!IsCovered || WouldCoverControls || Windows.Front is CodeDialog) yield break;
        isRaised = true;
        // The new button hands in the case, or opens a board and has about as many words.
        var secondsToReadButton = I18N.ReadingTime(Chapter.Current.HandInLabel);
        yield return secondsToReadButton;
        yield return Until(() => Stage.Current.Input.WentDown && !content.HasPointer() && !Home.IsTakenOver);
        isRaised = false;
    }

    bool IsSlidIn => content.X == 0;

    /// <summary>
    /// Moves the panel beside the open evidence box, which covers it, or back.
    /// It returns when a window comes to the front, or the player presses something elsewhere.
    /// </summary>
    internal void ToggleBeside(ItemBox box)
    {
        isBeside = !isBeside;
        if (isBeside) Run(StayBeside());

        Routine StayBeside()
        {
            Object.MoveTo(Margin - ItemBox.Breadth, Margin - CloseButtonSpace, SlideTime / 2);
            var windowBehind = Windows.Front;
            yield return Until(() => !isBeside || !box.IsOpen || Windows.Front != windowBehind || PressesElsewhere());
            isBeside = false;
            Object.MoveTo(Margin, Margin, SlideTime / 2);
        }

        bool PressesElsewhere() => Stage.Current.Input.WentDown && !content.HasPointer() && !box.HasPointer;
    }

    /// <summary>
    /// Returns the panel to its usual place behind the windows, so that it doesn't cover the place that the advice opens.
    /// </summary>
    void MoveBack()
    {
        isBeside = false;
        SetRaised(false);
    }

    /// <summary>True if the player can't see a change in the panel.</summary>
    internal bool IsCovered =>
        !isBeside && (Home.Evidence.VisibleWidth > 0 || !isRaised && Windows.AnyAt(content.ScreenRect));

    /// <summary>True if the panel would cover a clock or a window's close button.</summary>
    internal bool WouldCoverControls => Home.Object.GetBelow<CountDown>().Select(clock => clock.Object)
        .Concat(Windows.All.Select(window => window.Get<CustomDialog>()?.btn_close?.Object).OfType<SceneObject>())
        .Any(part => part.ActiveInTree && part.ScreenRect.IntersectsWith(content.ScreenRect));

    /// <summary>Puts the panel in front of the windows, or back behind them.</summary>
    internal void SetRaised(bool raised)
    {
        raising?.Stop();
        isRaised = raised;
    }

    /// <summary>Keeps a raised panel in front of the windows, except while the evidence box is in its place.</summary>
    protected override void Frame()
    {
        var isInFront = isBeside || isRaised && Home.Evidence.VisibleWidth == 0;
        content.Layer = isInFront ? ZOrder.Goals : null;
    }
}
