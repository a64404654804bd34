using static Game.Theme;

namespace Game;

partial class LastGoalDialog
{
    internal const float Breadth = 420;

    /// <summary>Distance of the panel from the upper right corner of the screen.</summary>
    const float Margin = 24;

    readonly SceneObject content;

    /// <summary>The heading, the questions, and below them the button that hands in the case.</summary>
    readonly SceneObject list;
    readonly Text title = OneLine("^goal_title", Small, Soft, bold: true);
    readonly Text count = OneLine("", Small, Soft, TextAlign.Right);
    Button? handInButton;

    /// <summary>Advice on a question, below the questions.</summary>
    readonly SceneObject answer;
    readonly Text askedQuestion = Paragraph("", Small, Soft);
    readonly AdviceNote advice;
    Advice? shownAdvice;

    [Template("Desktop/goalPanel")]
    LastGoalDialog()
    {
        var head = Group("head",
            title.Fill(left: 20),
            count.Fill(right: 20));
        list = Column(0, head.At(0, 0, 0, 44));
        advice = new AdviceNote(beforeOpening: MoveBack);
        answer = Column(4, askedQuestion, advice).Name("answer").Hide();
        var answerMargins = answer.Get<LayoutGroup>()!;      // the layout of the column
        answerMargins.Left = 20;
        answerMargins.Right = 20;

        var layout = new LayoutGroup { Stretches = true, Bottom = 8 };
        content = Group("content").With(Card(shadow: 20)).With(layout).WithChildren(list, answer);
        const float beyondRightEdge = -HiddenX;     // until the panel slides in
        content.FromTopRight(beyondRightEdge, 0, Breadth, 0);
        this.FromTopRight(Margin, Margin, Breadth, 0).WithChildren(content);
    }

    /// <summary>
    /// Shows advice on a question below all questions, so that none of them
    /// moves. It stays until it has been followed or another question is clicked.
    /// </summary>
    internal void ShowAdvice(GoalItem question)
    {
        if (question.Advice is not { } newAdvice)
        {
            question.Object.Pulse();
            return;
        }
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
        var oldRow = handInButton?.Object.Parent;
        oldRow?.Destroy();
        handInButton = null;
        if (!isReady) return;
        handInButton = MainButton(Chapter.Current.HandInLabel, Home.CaseEvidence.AskToHandIn, "check").Name("btn_handin");
        var row = Group("handin", handInButton.Fill(left: 20, top: 10, right: 20, bottom: 12));
        list.Add(row.At(0, 0, 0, 74));
        RaiseUntilPress();
    }

    /// <summary>Disables the button that hands in the case while the dock is locked.</summary>
    internal void ShowLock(bool isLocked)
    {
        var isEnabled = !isLocked;
        if (handInButton is null || handInButton.Interactable == isEnabled) return;
        handInButton.Interactable = isEnabled;
        handInButton.Caption().SetText(Chapter.Current.HandInLabel);      // the call that locked the dock may have changed it
        Home.CaseEvidence.RefreshHandInLabel();
    }
}
