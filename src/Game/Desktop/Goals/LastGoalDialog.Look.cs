using Engine;
using static Game.Theme;

namespace Game;

partial class LastGoalDialog
{
    internal const float Breadth = 420;

    /// <summary>Beside the notes it leaves free how a window is closed.</summary>
    const float Edge = -24, WindowHead = 100;

    SceneObject content = null!, list = null!, answer = null!;
    AdviceNote advice = null!;
    readonly Text asked = Paragraph("", Small, Soft);
    Advice? told;
    Text txt_title = null!, txt_count = null!;

    [Template("Desktop/goalPanel")]
    static SceneObject Look()
    {
        var panel = new LastGoalDialog { txt_title = Label("^goal_title", Small, Soft, bold: true, wrap: false), txt_count = Label("", Small, Soft, TextAlign.Right, wrap: false) };
        var head = Group("head", panel.txt_title.Fill(20), panel.txt_count.Fill(0, 0, 20)).At(0, 0, 0, 44);
        panel.list = Column(0, head);
        panel.advice = AdviceNote.Make(panel.GiveWay);
        panel.answer = Column(4, panel.asked, panel.advice).Name("answer").Hide();
        panel.answer.Get<LayoutGroup>()!.Left = panel.answer.Get<LayoutGroup>()!.Right = 20;
        panel.content = Group("content").With(Card(shadow: 20))
            .With(new LayoutGroup { Stretches = true, Bottom = 8 }).Holds(panel.list, panel.answer).Pin(1, 1).At(Hidden, 0, Breadth, 0);
        return panel.Pin(1, 1).At(Edge, Edge, Breadth, 0).Holds(panel.content);
    }

    /// <summary>Says below all questions what can be done about one: none of them moves away from under the hand. It stays until that is done, or another is asked.</summary>
    internal void Answer(GoalItem row)
    {
        if (row.Advice is not { } now) { row.Object.Nod(); return; }
        advice.Show(told = now);
        asked.Say(row.Question);
        answer.Active = true;
    }

    void ForgetWhatIsDone()
    {
        if (told?.IsDone == true && !answer.HasPointer()) answer.Active = false;
    }

    /// <summary>The case can be handed in from here, too: below its answers.</summary>
    internal void OfferHandIn(bool isReady)
    {
        handIn?.Object.Parent!.Destroy();
        handIn = null;
        if (!isReady) return;
        handIn = MainButton(Chapter.Current.HandInWords, gameManager.homeScene!.notebook.ShowTishiAlert, "check").Name("btn_handin");
        list.Add(Group("handin", handIn.Fill(20, 10, 20, 12)).At(0, 0, 0, 74));
        SetFront();
    }

    /// <summary>While the dock is locked, no case is handed in.</summary>
    internal void ShowLock(bool locked)
    {
        if (handIn is null || handIn.Interactable != locked) return;
        handIn.Interactable = !locked;
        handIn.Caption().Say(Chapter.Current.HandInWords);
        gameManager.homeScene!.notebook.NameSubmit();
    }

    /// <summary>Something new can be pressed here. Where a window lies over it, the panel comes before that until the player presses something else.</summary>
    public void SetFront()
    {
        Raise(false);
        rises = Run(Rise());
    }

    Routine Rise()
    {
        yield return Until(() => content.X == 0 && gameManager.homeScene is { IsTaken: false, Evidence.Shown: 0 });
        if (!IsCovered || IsInTheWay || Windows.Front is CodeDialog) yield break;      // the panel would draw the eyes away from the code window
        isRaised = true;
        yield return I18N.ReadingTime(Chapter.Current.HandInWords);
        yield return Until(() => Stage.Current.Input.WentDown && !content.HasPointer() && !gameManager.homeScene!.IsTaken);
        isRaised = false;
    }

    /// <summary>The notes lie over the questions. Beside them these can be asked, too, until the player turns to something else.</summary>
    internal void StandBeside(ItemBox notes)
    {
        if (isBeside = !isBeside) Run(Stand());

        Routine Stand()
        {
            Object.MoveTo(Edge - ItemBox.Breadth, Edge - WindowHead, SlideTime / 2);
            yield return Until(() => !isBeside || !notes.isshow || Stage.Current.Input.WentDown && !content.HasPointer() && !notes.HasPointer);
            isBeside = false;
            Object.MoveTo(Edge, Edge, SlideTime / 2);
        }
    }

    /// <summary>Nothing lies on the place to which an answer leads.</summary>
    void GiveWay()
    {
        isBeside = false;
        Raise(false);
    }

    /// <summary>What happens in it isn't seen.</summary>
    internal bool IsCovered => !isBeside && (gameManager.homeScene!.Evidence.Shown > 0 || !isRaised && Windows.LieAt(content.ScreenRect));

    /// <summary>Over the windows it would hide a clock, or how one of them is closed.</summary>
    internal bool IsInTheWay => gameManager.homeScene!.Object.GetBelow<CountDown>().Select(clock => clock.Object)
        .Concat(Windows.All.Select(window => window.Get<CustomDialog>()?.btn_close?.Object).OfType<SceneObject>())
        .Any(part => part.ActiveInTree && part.ScreenRect.IntersectsWith(content.ScreenRect));

    /// <summary>Keeps the panel above the windows, to be clicked.</summary>
    internal void Raise(bool up)
    {
        rises?.Stop();
        isRaised = up;
    }

    /// <summary>The evidence box comes out where the panel is: it gives way, and comes back when the box has gone.</summary>
    protected override void Frame() => content.Layer = isBeside || isRaised && gameManager.homeScene!.Evidence.Shown == 0 ? Above.Goals : null;

    bool isRaised, isBeside;
    Running? rises;
    Button? handIn;
}
