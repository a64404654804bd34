using Engine;
using static Game.Theme;

namespace Game;

partial class LastGoalDialog
{
    internal const float Breadth = 420;
    const float InFront = 2.4f;

    SceneObject content = null!, list = null!, answer = null!;
    readonly AdviceNote advice = AdviceNote.Make();
    readonly Text asked = Paragraph("", Small, Soft);
    GoalItem? about;
    Text txt_title = null!, txt_count = null!;

    [Template("Desktop/goalPanel")]
    static SceneObject Look()
    {
        var panel = new LastGoalDialog { txt_title = Label("^goal_title", Small, Soft, bold: true, wrap: false), txt_count = Label("", Small, Soft, TextAlign.Right, wrap: false) };
        var head = Group("head", panel.txt_title.Fill(20), panel.txt_count.Fill(0, 0, 20)).At(0, 0, 0, 44);
        panel.list = Column(0, head);
        panel.answer = Column(4, panel.asked, panel.advice).Name("answer").Hide();
        panel.answer.Get<LayoutGroup>()!.Left = panel.answer.Get<LayoutGroup>()!.Right = 20;
        panel.content = Group("content").With(new Panel { Color = Theme.Panel.WithAlpha(242), Radius = Corner, Border = Line, Shadow = 20 })
            .With(new LayoutGroup { Stretches = true, Bottom = 8 }).Holds(panel.list, panel.answer).Pin(1, 1).At(Hidden, 0, Breadth, 0);
        return panel.Pin(1, 1).At(-24, -24, Breadth, 0).Holds(panel.content);
    }

    /// <summary>Says below all questions what can be done about one: none of them moves away from under the hand.</summary>
    internal void Answer(GoalItem row)
    {
        if (!advice.Show(row.Advice)) { row.Object.Nod(); return; }
        about = row;
        asked.Say(row.Question);
        answer.Get<LayoutGroup>()!.ShowFor(2 * Reading, answer);
    }

    /// <summary>It has been answered meanwhile.</summary>
    internal void Forget(GoalItem row)
    {
        if (about == row) answer.Active = false;
    }

    /// <summary>The case can be handed in from here, too: below its answers.</summary>
    internal void OfferHandIn(bool isReady)
    {
        handIn?.Object.Parent!.Destroy();
        handIn = null;
        if (!isReady) return;
        handIn = MainButton(Chapter.Current.HandInWords, gameManager.homeScene!.notebook.ShowTishiAlert, "check").Name("btn_handin");
        handIn.Object.With(new WaitsForCalls());
        list.Add(Group("handin", handIn.Fill(20, 10, 20, 12)).At(0, 0, 0, 74));
    }

    /// <summary>While the dock is locked, no case is handed in.</summary>
    internal void ShowLock(bool locked)
    {
        if (handIn is null || handIn.Interactable != locked) return;
        handIn.Interactable = !locked;
        handIn.Caption().Say(Chapter.Current.HandInWords);
        gameManager.homeScene!.notebook.NameSubmit();
    }

    /// <summary>Lifts the panel over the windows for a moment, so that the player sees what has changed. Windows below it take their clicks, until there is a button to press.</summary>
    public void SetFront()
    {
        if (content.X != 0 || israised || IsInTheWay || Windows.Front is CodeDialog) return;       // the panel would draw the eyes away from the code window
        StopTimers(Sink);
        Lift(true);
        Delay(InFront, Sink);
    }

    /// <summary>What it takes of the screen, in pixels.</summary>
    internal SkiaSharp.SKRect Area => content.ScreenRect;

    /// <summary>Over the windows it would hide a clock, or how one of them is closed.</summary>
    internal bool IsInTheWay => gameManager.homeScene!.Object.GetBelow<CountDown>().Select(clock => clock.Object)
        .Concat(Windows.All.Select(window => window.Get<CustomDialog>()?.btn_close?.Object).OfType<SceneObject>())
        .Any(part => part.ActiveInTree && part.ScreenRect.IntersectsWith(content.ScreenRect));

    /// <summary>Keeps the panel above the windows, to be clicked.</summary>
    internal void Raise(bool up)
    {
        StopTimers(Sink);
        israised = up;
        (content.Layer, content.IsHitBelow) = (up ? Above.Goals : null, false);
    }

    /// <summary>The evidence box comes out where the panel is: it gives way, and comes back when the box has gone. Any window that opens does so before it.</summary>
    internal void GiveWay(bool away)
    {
        StopTimers(Sink);
        (content.Layer, content.IsHitBelow) = (israised && !away ? Above.Goals : null, false);
    }

    bool israised;
    Button? handIn;

    void Lift(bool up) => (content.Layer, content.IsHitBelow) = (up ? Above.Goals : null, handIn is null && !rows.Values.Any(row => row.isred));

    void Sink()
    {
        Lift(false);
        var rect = content.ScreenRect;
        var front = Stage.Current.Input.Hit(new(rect.MidX, rect.MidY));
        if (front is null || front.IsIn(content)) return;
        // A window takes its place back: softly.
        Lift(true);
        content.FadeTo(0, 0.25f).Then(() => { Lift(false); content.Alpha = 1; });
    }
}
