using Engine;
using static Game.Theme;

namespace Game;

partial class LastGoalDialog
{
    internal const float Breadth = 420;

    /// <summary>Margin at the edge of the screen, and the height that stays free beside the notes, for the close button of a window.</summary>
    const float Margin = -24, CloseButtonSpace = 100;

    SceneObject content = null!, list = null!, answer = null!;
    AdviceNote advice = null!;
    readonly Text askedQuestion = Paragraph("", Small, Soft);
    Advice? shownAdvice;
    Text txt_title = null!, txt_count = null!;

    [Template("Desktop/goalPanel")]
    static SceneObject Look()
    {
        var panel = new LastGoalDialog { txt_title = Label("^goal_title", Small, Soft, bold: true, wrap: false), txt_count = Label("", Small, Soft, TextAlign.Right, wrap: false) };
        var head = Group("head", panel.txt_title.Fill(20), panel.txt_count.Fill(0, 0, 20)).At(0, 0, 0, 44);
        panel.list = Column(0, head);
        panel.advice = AdviceNote.Make(panel.MakeWay);
        panel.answer = Column(4, panel.askedQuestion, panel.advice).Name("answer").Hide();
        panel.answer.Get<LayoutGroup>()!.Left = panel.answer.Get<LayoutGroup>()!.Right = 20;
        panel.content = Group("content").With(Card(shadow: 20))
            .With(new LayoutGroup { Stretches = true, Bottom = 8 }).WithChildren(panel.list, panel.answer).Pin(1, 1).At(HiddenX, 0, Breadth, 0);
        return panel.Pin(1, 1).At(Margin, Margin, Breadth, 0).WithChildren(panel.content);
    }

    /// <summary>Shows advice on a question below all questions, so that no row moves. It stays until it has been followed or another question is clicked.</summary>
    internal void ShowAdvice(GoalItem row)
    {
        if (row.Advice is not { } now) { row.Object.Pulse(); return; }
        shownAdvice = now;
        advice.Show(now);
        askedQuestion.SetText(row.Question);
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
        handIn = MainButton(Chapter.Current.HandInLabel, gameManager.homeScene!.notebook.ShowTishiAlert, "check").Name("btn_handin");
        list.Add(Group("handin", handIn.Fill(20, 10, 20, 12)).At(0, 0, 0, 74));
        SetFront();
    }

    /// <summary>Disables that button while the dock is locked.</summary>
    internal void ShowLock(bool locked)
    {
        if (handIn is null || handIn.Interactable != locked) return;
        handIn.Interactable = !locked;
        handIn.Caption().SetText(Chapter.Current.HandInLabel);
        gameManager.homeScene!.notebook.RefreshSubmitLabel();
    }

    /// <summary>Brings the panel in front of the windows when something new can be pressed in it, until the player presses something else.</summary>
    public void SetFront()
    {
        SetRaised(false);
        raising = Run(StayRaised());
    }

    Routine StayRaised()
    {
        yield return Until(() => content.X == 0 && gameManager.homeScene is { IsTakenOver: false, Evidence.VisibleWidth: 0 });
        if (!IsCovered || WouldCoverControls || Windows.Front is CodeDialog) yield break;      // the code window needs the player's attention
        isRaised = true;
        yield return I18N.ReadingTime(Chapter.Current.HandInLabel);
        yield return Until(() => Stage.Current.Input.WentDown && !content.HasPointer() && !gameManager.homeScene!.IsTakenOver);
        isRaised = false;
    }

    /// <summary>Moves the panel beside the open notes, which cover it, or back. It returns when the player presses something elsewhere.</summary>
    internal void ToggleBeside(ItemBox notes)
    {
        isBeside = !isBeside;
        if (isBeside) Run(Stand());

        Routine Stand()
        {
            Object.MoveTo(Margin - ItemBox.Breadth, Margin - CloseButtonSpace, SlideTime / 2);
            yield return Until(() => !isBeside || !notes.isshow || Stage.Current.Input.WentDown && !content.HasPointer() && !notes.HasPointer);
            isBeside = false;
            Object.MoveTo(Margin, Margin, SlideTime / 2);
        }
    }

    /// <summary>Puts the panel back, so that it doesn't cover the place that the advice opens.</summary>
    void MakeWay()
    {
        isBeside = false;
        SetRaised(false);
    }

    /// <summary>True if the player can't see a change in the panel.</summary>
    internal bool IsCovered => !isBeside && (gameManager.homeScene!.Evidence.VisibleWidth > 0 || !isRaised && Windows.AnyAt(content.ScreenRect));

    /// <summary>True if the panel would cover a clock or a window's close button.</summary>
    internal bool WouldCoverControls => gameManager.homeScene!.Object.GetBelow<CountDown>().Select(clock => clock.Object)
        .Concat(Windows.All.Select(window => window.Get<CustomDialog>()?.btn_close?.Object).OfType<SceneObject>())
        .Any(part => part.ActiveInTree && part.ScreenRect.IntersectsWith(content.ScreenRect));

    /// <summary>Puts the panel above the windows, or back.</summary>
    internal void SetRaised(bool up)
    {
        raising?.Stop();
        isRaised = up;
    }

    /// <summary>Keeps the panel above the windows when it is raised, except while the evidence box is in its place.</summary>
    protected override void Frame() => content.Layer = isBeside || isRaised && gameManager.homeScene!.Evidence.VisibleWidth == 0 ? ZOrder.Goals : null;

    bool isRaised, isBeside;
    Coroutine? raising;
    Button? handIn;
}
