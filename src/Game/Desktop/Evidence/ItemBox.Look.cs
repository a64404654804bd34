using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class ItemBox
{
    internal const float Breadth = 584;     // leaves the letters free
    const float Begin = 6;

    /// <summary>Of the buttons at its lower end: how high each is, what lies between them, and below the last.</summary>
    const float Tall = 60, Apart = 12, Edge = 20;

    /// <summary>Of a person's tab: the six of a common case stand side by side. On a small screen letters are larger, and tabs grow with the names.</summary>
    Vector2 tabSize = new(95, 164);

    /// <summary>The frame that slides; its place is 0 in view and 1000 out of view.</summary>
    SceneObject img_drag = null!;
    SceneObject tabgroup = null!, panelgroup = null!, empty = null!, reach = null!, foot = null!;
    readonly Panel rule = Rule();
    readonly Text nothing = Label("", Body, Soft, TextAlign.Center);
    ScrollView strip = null!;
    Text count = null!;
    Button btn_close = null!, questions = null!;

    /// <summary>So much of its breadth is in view.</summary>
    internal float Shown => img_drag.Active ? MathF.Max(0, Breadth - img_drag.X) : 0;

    internal bool HasPointer => img_drag.HasPointer();

    /// <summary>What lies in it isn't where it will be.</summary>
    internal bool IsSliding => !iscanchangetab || Shown is > 0 and < Breadth;

    /// <summary>Its place is in view, or was until a moment ago.</summary>
    internal bool TakesClicks => Shown > 0 || reach.Active;

    /// <summary>So much of its upper end is taken by title and faces.</summary>
    internal float Head => 64 + tabSize.Y;

    /// <summary>So much of its lower end is taken by its buttons.</summary>
    internal float Foot => foot.Children.Count(button => button.Active) is > 0 and var buttons ? buttons * (Tall + Apart) - Apart + 2 * Edge : 0;

    /// <summary>It lies over the questions: what can be done there can be done here, too.</summary>
    internal void Offer(SceneObject button)
    {
        foot.Add(button.At(0, 0, 0, Tall));
        btn_submit.Object.ToFront();
    }

    [Sample]
    static void Sample()
    {
        var box = gameManager.homeScene!.notebook;
        box.alltablist[0].Select(atOnce: true);
        box.Show();
    }

    [Template("Desktop/itemBox")]
    static SceneObject Look()
    {
        var box = new ItemBox { tabgroup = Group("tabgroup"), panelgroup = Group("panelgroup") };
        box.btn_close = IconButton("close", box.Hide);
        box.btn_submit = MainButton("^submit_case", box.ShowTishiAlert, "check");
        box.count = Label("", Small, Soft, TextAlign.Right, wrap: false);
        box.questions = QuietButton("^goal_title", () => Home!.goalDialog.StandBeside(box), "question");
        box.strip = new ScrollView { Content = box.tabgroup, Horizontal = true };
        box.strip.Name("tabs").Object.With(new Area()).Add(box.tabgroup);
        box.empty = Group("empty",
            Icon("lamp", 56, Lamp.WithAlpha(120)).At(0, 84),
            box.nothing.At(0, -24, 420, 120)).Fill(0, 220);

        var frame = Card(radius: 0, shadow: 32);
        box.img_drag = frame.Name("img_drag").Tag("itembox").Holds(
            Icon("tool-evidence", 26, Accent).Pin(0, 1).At(24, -17),
            Label("^evidence_title", Title, bold: true, wrap: false).Pin(0, 1).At(62, -10, 300, 40),
            box.count.Pin(1, 1).At(-72, -10, 160, 40),
            box.btn_close.Pin(1, 1).At(-16, -10).Name("btn_close"),
            box.questions.Pin(1, 1).At(-124, -8, 190, 44).Name("questions"),
            box.strip, box.rule, box.panelgroup,
            box.empty,
            box.foot = Column(Apart, box.btn_submit.At(0, 0, 0, Tall).Hide().Name("btn_submit")).Bottom(0, 24, Edge, 24));
        box.panelgroup.With(new MenuSounds()).Clip = 0;
        // Along the right edge, below the bar; out of view until a clue comes.
        box.img_drag.Fill(0, HomeScene.Bar);
        (box.img_drag.AnchorMin, box.img_drag.Pivot, box.img_drag.SizeDelta) = (new(1, 0), new(1, 0), new(Breadth, -HomeScene.Bar));
        (box.img_drag.Position, box.img_drag.Active) = (new(Hidden, 0), false);
        // Whoever presses there has it back, but not by the cross.
        box.reach = new Area().Right(Breadth, top: HomeScene.Bar).Name("reach").Object.OnClick(box.Show)
            .Holds(Group("cross").With(new Area()).OnClick(box.Hide).Pin(1, 1).At(-16, -10, 40, 40)).Hide();
        return box.Fill().Holds(box.reach, box.img_drag).Object;
    }

    NoteTab AddTab(DATA31 person)
    {
        empty.Active = false;
        var tab = NoteTab.Make(person, this, panelgroup);
        tabgroup.Add(tab.Pin(0, 0.5f));
        return tab;
    }

    void IArranges.Arrange()
    {
        tabSize = new(95, 164);
        foreach (var tab in tabs) tabSize = Vector2.Max(tabSize, tab.Needed);
        foreach (var (i, tab) in tabs.Index()) tab.Object.At(Begin + i * tabSize.X, 0, tabSize.X + 1, tabSize.Y);
        tabgroup.SizeDelta = new(2 * Begin + tabs.Count * tabSize.X + 1, tabSize.Y);
        strip.Top(tabSize.Y, 0, 64);
        rule.Top(1, 0, Head);
        panelgroup.Fill(0, Head + 1, 0, Home is { Signs: > 0 and var signs } ? Math.Max(Foot, EnterButton.Foot) + signs : Foot);
    }

    /// <summary>As many as the end of the case will count.</summary>
    void ShowCount() => count.Content = notes.Count.ToString();

    internal void Reveal(NoteTab tab) => strip.ScrollTo(tab.Object.X + tabSize.X / 2 - Breadth / 2, 1);
}
