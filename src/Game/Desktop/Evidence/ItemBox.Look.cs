using static Game.Theme;

namespace Game;

partial class ItemBox
{
    internal const float Breadth = 584;     // doesn't cover a mailbox
    const float TitleHeight = 64, ButtonHeight = 60, ButtonGap = 12, ButtonMargin = 20;

    /// <summary>Margin beside the first tab. The portrait in it then lies above the left edge of the notes.</summary>
    const float TabsMargin = 18;

    /// <summary>Smallest size of a person's tab. Six of them fit side by side.</summary>
    static readonly Vector2 minTabSize = new(94, 164);

    /// <summary>Size of all tabs. On small screens, where text is larger, they grow.</summary>
    Vector2 tabSize = minTabSize;

    /// <summary>Everything that slides in and out: x is 0 when it is open and 1000 when it is closed.</summary>
    readonly SceneObject drawer;

    readonly Text count = OneLine("", Small, Soft, TextAlign.Right);
    readonly Button questionsButton;
    readonly SceneObject tabRow = Group("tabgroup");
    readonly ScrollView tabStrip;
    readonly Panel tabRule = Rule();

    /// <summary>The notes of all people, of which those of one are shown.</summary>
    readonly SceneObject notePanels = Group("panelgroup");

    /// <summary>Shown while the box has no notes.</summary>
    readonly SceneObject emptyNotice;
    readonly Text emptyText = Label("", Body, Soft, TextAlign.Center);

    /// <summary>At the lower end: a button for each question whose board is ready, and the one that hands in the case.</summary>
    readonly SceneObject buttons;

    [Sample]
    static void Sample()
    {
        var box = Home.CaseEvidence;
        box.tabs[0].Select(atOnce: true);
        box.Show();
    }

    [Template("Desktop/itemBox")]
    ItemBox()
    {
        handInButton = MainButton("^submit_case", AskToHandIn, "check").Name("btn_submit").Hide();
        questionsButton = QuietButton("^goal_title", () => Home.QuestionPanel.ToggleBeside(this), "question");
        tabStrip = new ScrollView { Content = tabRow, Horizontal = true };
        tabStrip.Name("tabs").Object.With(new Area()).Add(tabRow);
        notePanels.With(new MenuSounds()).ClipChildren();
        emptyNotice = Group("empty",
            Icon("lamp", 56, Lamp.WithAlpha(120)).At(0, 84),
            emptyText.At(0, -24, 420, 120));
        buttons = Column(ButtonGap, handInButton.At(0, 0, 0, ButtonHeight));
        drawer = MakeDrawer();
        const float beyondRightEdge = -HiddenX;     // until the box slides in
        this.Fill().WithChildren(drawer.AlongRight(width: Breadth, right: beyondRightEdge, top: HomeScene.BarHeight).Hide());
    }

    /// <summary>
    /// Puts the parts of the box together. The tabs and the notes get their places from Arrange, by the size of the tabs.
    /// </summary>
    SceneObject MakeDrawer()
    {
        var title = OneLine("^evidence_title", Title, bold: true);
        var closeButton = IconButton("close", Hide).Name("btn_close");
        return Card(radius: 0, shadow: 32).Name("img_drag").Tag("itembox").WithChildren(
            Icon("tool-evidence", 26, Accent).FromTopLeft(24, 17),
            title.FromTopLeft(62, 10, 300, 40),
            count.FromTopRight(72, 10, 160, 40),
            closeButton.FromTopRight(16, 10),
            questionsButton.Name("questions").FromTopRight(124, 8, 190, 44),
            tabStrip, tabRule, notePanels,
            emptyNotice.Fill(top: 220),
            buttons.AlongBottom(bottom: ButtonMargin, height: 0, sides: 24));       // grows upwards with its buttons
    }

    /// <summary>Width of the part of the box that has slid in.</summary>
    internal float VisibleWidth => drawer.Active ? MathF.Max(0, Breadth - drawer.X) : 0;

    internal bool HasPointer => drawer.HasPointer();

    /// <summary>True while the box or a person's notes are moving.</summary>
    internal bool IsSliding => AreNotesSliding || VisibleWidth is > 0 and < Breadth;

    /// <summary>Height of the title and the tabs.</summary>
    internal float HeadHeight => TitleHeight + tabSize.Y;

    /// <summary>Height of the visible buttons at the lower end, with their margins.</summary>
    internal float ButtonsHeight
    {
        get
        {
            var visibleCount = buttons.Children.Count(button => button.Active);
            if (visibleCount == 0) return 0;
            var gaps = (visibleCount - 1) * ButtonGap;
            return visibleCount * ButtonHeight + gaps + 2 * ButtonMargin;
        }
    }

    /// <summary>Adds a button for a question at the lower end, because the box covers the questions.</summary>
    internal void AddButton(SceneObject button)
    {
        buttons.Add(button.At(0, 0, 0, ButtonHeight));
        handInButton.Object.ToFront();
    }

    /// <summary>Adds the tab of a person, and an empty panel for the notes.</summary>
    NoteTab AddTab(PersonRow person)
    {
        emptyNotice.Active = false;
        var tab = new NoteTab(person, this);
        tabs.Add(tab);
        notePanels.Add(tab.notePanel);
        tabRow.Add(tab.Pin(0, 0.5f));
        return tab;
    }

    /// <summary>Places the tabs of all people side by side, and the notes below them.</summary>
    void IArranges.Arrange()
    {
        const float overlap = 1;        // leaves no gap between the tabs
        // All tabs are as large as the largest has to be.
        tabSize = tabs.Aggregate(minTabSize, (size, tab) => Vector2.Max(size, tab.NeededSize));
        foreach (var (i, tab) in tabs.Index()) tab.Object.At(TabsMargin + i * tabSize.X, 0, tabSize.X + overlap, tabSize.Y);
        tabRow.SizeDelta = new(TabsMargin + tabs.Count * tabSize.X + overlap, tabSize.Y);
        tabStrip.AlongTop(top: TitleHeight, height: tabSize.Y);
        tabRule.AlongTop(top: HeadHeight, height: 1);
        notePanels.Fill(top: HeadHeight + 1, bottom: HeightBelowNotes);
    }

    /// <summary>Height of the buttons at the lower end, and of the signs above them that lead into contests.</summary>
    float HeightBelowNotes
    {
        get
        {
            var signsHeight = gameManager.homeScene?.SignsHeight ?? 0;
            if (signsHeight == 0) return ButtonsHeight;
            var bottomOfSigns = Math.Max(ButtonsHeight, EnterButton.BottomMargin);
            return bottomOfSigns + signsHeight;
        }
    }

    /// <summary>Shows the number of notes, which is also counted at the end of the case.</summary>
    void ShowCount() => count.Content = notes.Count.ToString();

    /// <summary>Scrolls the tabs until this one is in the middle.</summary>
    internal void ScrollTo(NoteTab tab)
    {
        var middleOfTab = tab.Object.X + tabSize.X / 2;
        tabStrip.ScrollTo(middleOfTab - Breadth / 2, time: 1);
    }
}
