using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class ItemBox
{
    internal const float Breadth = 584;     // doesn't cover a mailbox
    const float ButtonHeight = 60, ButtonGap = 12, ButtonMargin = 20;

    /// <summary>Margin beside the first tab. The portrait in it then lies above the left edge of the notes.</summary>
    const float TabsMargin = 18;

    /// <summary>Smallest size of a person's tab. Six of them fit side by side.</summary>
    static readonly Vector2 minTabSize = new(94, 164);

    /// <summary>Size of all tabs. On small screens, where text is larger, they grow.</summary>
    Vector2 tabSize = minTabSize;

    /// <summary>Everything that slides in and out: x is 0 when it is open and 1000 when it is closed.</summary>
    SceneObject drawer = null!;
    SceneObject tabgroup = null!, panelgroup = null!, empty = null!, buttons = null!;

    readonly Panel rule = Rule();
    readonly Text emptyText = Label("", Body, Soft, TextAlign.Center);
    ScrollView tabStrip = null!;
    Text count = null!;
    Button btn_close = null!, questionsButton = null!;

    /// <summary>Width of the part of the box that has slid in.</summary>
    internal float VisibleWidth => drawer.Active ? MathF.Max(0, Breadth - drawer.X) : 0;

    internal bool HasPointer => drawer.HasPointer();

    /// <summary>True while the box or a person's notes are moving.</summary>
    internal bool IsSliding => !iscanchangetab || VisibleWidth is > 0 and < Breadth;

    /// <summary>Height of the title and the tabs.</summary>
    internal float HeadHeight => TitleHeight + tabSize.Y;
    const float TitleHeight = 64;

    /// <summary>Height of the visible buttons at the lower end, with their margins.</summary>
    internal float ButtonsHeight
    {
        get
        {
            var count = buttons.Children.Count(button => button.Active);
            return count > 0 ? count * (ButtonHeight + ButtonGap) - ButtonGap + 2 * ButtonMargin : 0;
        }
    }

    /// <summary>Adds a button for a question at the lower end, because the box covers the questions.</summary>
    internal void AddButton(SceneObject button)
    {
        buttons.Add(button.At(0, 0, 0, ButtonHeight));
        btn_submit.Object.ToFront();
    }

    [Sample]
    static void Sample()
    {
        var box = Home.notebook;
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
        box.questionsButton = QuietButton("^goal_title", () => Home.goalDialog.ToggleBeside(box), "question");
        box.tabStrip = new ScrollView { Content = box.tabgroup, Horizontal = true };
        box.tabStrip.Name("tabs").Object.With(new Area()).Add(box.tabgroup);
        box.empty = Group("empty",
            Icon("lamp", 56, Lamp.WithAlpha(120)).At(0, 84),
            box.emptyText.At(0, -24, 420, 120)).Fill(top: 220);

        var frame = Card(radius: 0, shadow: 32);
        box.drawer = frame.Name("img_drag").Tag("itembox").WithChildren(
            Icon("tool-evidence", 26, Accent).FromTopLeft(24, 17),
            Label("^evidence_title", Title, bold: true, wrap: false).FromTopLeft(62, 10, 300, 40),
            box.count.FromTopRight(72, 10, 160, 40),
            box.btn_close.FromTopRight(16, 10).Name("btn_close"),
            box.questionsButton.FromTopRight(124, 8, 190, 44).Name("questions"),
            box.tabStrip, box.rule, box.panelgroup,
            box.empty,
            box.buttons = Column(ButtonGap, box.btn_submit.At(0, 0, 0, ButtonHeight).Hide().Name("btn_submit")).AlongBottom(bottom: ButtonMargin, height: 0, sides: 24));
        box.panelgroup.With(new MenuSounds()).ClipRadius = 0;
        // At the right edge, below the bar; closed at first.
        box.drawer.AnchorMin = box.drawer.Pivot = new(1, 0);
        box.drawer.AnchorMax = new(1, 1);
        box.drawer.SizeDelta = new(Breadth, -HomeScene.Bar);
        box.drawer.Position = new(HiddenX, 0);
        box.drawer.Active = false;
        return box.Fill().WithChildren(box.drawer).Object;
    }

    NoteTab AddTab(PersonRow person)
    {
        empty.Active = false;
        var tab = NoteTab.Make(person, this, panelgroup);
        tabgroup.Add(tab.Pin(0, 0.5f));
        return tab;
    }

    void IArranges.Arrange()
    {
        tabSize = minTabSize;
        foreach (var tab in tabs) tabSize = Vector2.Max(tabSize, tab.NeededSize);
        foreach (var (i, tab) in tabs.Index()) tab.Object.At(TabsMargin + i * tabSize.X, 0, tabSize.X + 1, tabSize.Y);
        tabgroup.SizeDelta = new(TabsMargin + tabs.Count * tabSize.X + 1, tabSize.Y);
        tabStrip.AlongTop(top: TitleHeight, height: tabSize.Y);
        rule.AlongTop(top: HeadHeight, height: 1);
        // Below the notes are the buttons, and above those the signs that lead into contests.
        var signsHeight = gameManager.homeScene?.SignsHeight ?? 0;
        var bottom = signsHeight > 0 ? Math.Max(ButtonsHeight, EnterButton.BottomMargin) + signsHeight : ButtonsHeight;
        panelgroup.Fill(top: HeadHeight + 1, bottom: bottom);
    }

    /// <summary>Shows the number of notes, which is also counted at the end of the case.</summary>
    void ShowCount() => count.Content = notes.Count.ToString();

    /// <summary>Scrolls the tabs until this one is in the middle.</summary>
    internal void ScrollTo(NoteTab tab) => tabStrip.ScrollTo(tab.Object.X + tabSize.X / 2 - Breadth / 2, 1);
}
