/*
 * Builds the whole campus site in the constructor: a head with the tabs, then the banners and
 * sections of all tabs in one scrolling page, then a footer. Each tab owns one banner and one
 * section, which stay hidden until the tab is chosen, so changing tabs only switches objects on
 * and off. The forum's section holds both the list of threads and the open thread, of which one is
 * shown at a time. The rest are static helpers that make the content of the sections.
 */
using static Game.Theme;

namespace Game;

partial class BrowserCampus
{
    internal const float Breadth = 1080;
    const float CrestHeight = 104, TabHeight = 56;

    internal static readonly Palette Brand = new(Ground: new(0xFFFFFFFF), Sheet: new(0xFFF3F5F8), Line: new(0xFFCDD5E0),
        Ink: new(0xFF1A2740), Soft: new(0xFF55637D), Accent: new(0xFF9A2B2E));
    internal static readonly SKColor Navy = new(0xFF14284B), Gold = new(0xFFE2C07A);

    /// <summary>
    /// Filled by the constructor in the order shown from left to right. Other code relies on that
    /// order: the first tab is chosen at the start, and the last is taken to be the forum.
    /// </summary>
    readonly List<BrowserCampusTab> tabs = [];
    readonly ScrollView scroll;

    // The forum: a list of threads, or one that is open.
    readonly SceneObject threads;
    /// <summary>
    /// One object serves all threads and is filled anew for each one that is opened.
    /// </summary>
    readonly BrowserCampusCommentInfo openThread;

    [Template("Browser/" + SiteName.Campus)]
    BrowserCampus()
    {
        threads = MakeThreadList();
        // The callback looks up ForumTab only when it is clicked. At this point the list of tabs
        // is still empty, and reading its last entry would throw.
        openThread = new BrowserCampusCommentInfo(back: () => Choose(ForumTab));
        var homeBanner = MakeBanner("Image/c2_campus_house", pictureMiddle: 0.44f).WithChildren(
            MakeMotto().FromBottomLeft(0, 36, 640, 72));
        AddTab("^c2_campus_home", homeBanner, MakeHome());
        AddTab("^c2_campus_story", MakeBanner("Browser/campus_gannet", pictureMiddle: 0.45f), MakeStory());
        AddTab("^c2_campus_activities", MakeBanner("Image/c2_campus_rowing", pictureMiddle: 0.66f), MakeActivities());
        // The forum must be added last, because ForumTab takes the last entry.
        AddTab("^c2_campus_forum", MakeBanner("Browser/campus_board", height: 220), MakeSection(threads, openThread));

        var footer = Block(Navy).WithChildren(OneLine("^c2_campus_footer", Small, Gold, TextAlign.Center).Fill());
        SceneObject[] sections =
        [
            .. tabs.Select(tab => tab.Banner),
            .. tabs.Select(tab => tab.Section),
            footer.At(0, 0, PageBreadth, 92),
        ];
        // MakeHead places the tabs from the list, so it has to run after the last AddTab; a tab
        // added later would get no place in the head.
        scroll = this.BuildWebPage(Brand, MakeHead(), spacing: 48, sections, top: 0, bottom: 0);
    }

    SceneObject MakeHead()
    {
        const float firstTabX = 56, tabWidth = 190;
        var tabBox = new Area().Name("tabBox");
        foreach (var (i, tab) in tabs.Index())
            tabBox.WithChildren(tab.Name("tab" + i).FromBottomLeft(firstTabX + i * tabWidth, 0, tabWidth, TabHeight));
        var tabGround = Block(Brand.Ground).WithChildren(Rule(Brand.Line).AlongBottom(height: 1));
        return new Panel { Color = Navy }.AlongTop(height: CrestHeight + TabHeight).WithChildren(
            Avatar("gannet", 36).FromTopLeft(80, 16, 72, 72),
            OneLine("^c2_campus_name", 40, SKColors.White, font: "serif").FromTopLeft(172, 12, 620, 52),
            OneLine("^c2_campus_institute", Small, Gold).FromTopLeft(174, 64, 500, 28),
            tabGround.AlongBottom(height: TabHeight),
            tabBox.AlongBottom(height: TabHeight));
    }

    void AddTab(string name, SceneObject banner, SceneObject section) =>
        tabs.Add(new BrowserCampusTab(name, banner, section, choose: Choose));

    /// <param name="pictureMiddle">Centre of the visible part of the picture, as a share of its height from the top.</param>
    static SceneObject MakeBanner(string picture, float pictureMiddle = 0.5f, float height = 340)
    {
        var image = Picture(picture);
        // The picture is as wide as the page and keeps its proportions. It must have a sprite,
        // since its size is read without a check.
        var imageHeight = PageBreadth * image.Sprite!.Height / image.Sprite.Width;
        // Moves the picture so that the chosen point lies in the middle of the banner, which clips
        // the rest. With a height of 340, a picture 1000 high and a middle of 0.44, the top is 170
        // - 440 = -270. A share too close to 0 or 1 leaves a gap: 0.1 gives 170 - 100 = 70
        // uncovered at the top.
        var imageTop = height / 2 - pictureMiddle * imageHeight;
        return new SceneObject("banner").ClipChildren().At(0, 0, PageBreadth, height).WithChildren(
            image.AlongTop(top: imageTop, height: imageHeight));
    }

    static Panel MakeMotto()
    {
        var motto = OneLine("^c2_campus_motto", Title, SKColors.White, font: "serif");
        return Block(Navy.WithAlpha(225)).WithChildren(motto.Fill(left: 80, right: 20));
    }

    // --- the sections ------------------------------------------------------------------------------------------

    static SceneObject MakeSection(params SceneObject[] content) => Stack(Breadth, 28, content);

    static Text MakeHeadline(string text) =>
        Paragraph(text, 38, Brand.Ink, font: "serif", spacing: 1.15f).At(0, 0, Breadth, 0);

    static SceneObject MakeHome()
    {
        // The text gets what the rules and the gap leave: 1080 - 380 - 48 = 652.
        const float rulesWidth = 380, gap = 48, textWidth = Breadth - rulesWidth - gap;
        var welcome = Column(18,
            MakeHeadline("^c2_campus_home_title"),
            Paragraph("^c2_campus_home_text", 24, Brand.Ink));
        return MakeSection(Beside(gap,
            welcome.At(0, 0, textWidth, 0),
            MakeRules(rulesWidth)));
    }

    /// <summary>Makes the notice with the rules of the house.</summary>
    static SceneObject MakeRules(float width)
    {
        // Taken out of the layout so that it lies along the card's upper edge; as a normal child
        // it would be stacked above the title with spacing around it.
        var edge = Block(Brand.Accent).Name("line").Object.With(new LayoutIgnored());
        var title = OneLine("^campus_rules", Body, Brand.Accent, bold: true);
        var rules = NumberedKeys("^c2_campus_home_rule", 3).Select(rule => Paragraph(rule, Body, Brand.Ink).Object);
        var layout = new LayoutGroup { Stretches = true, Left = 28, Right = 28, Top = 24, Bottom = 28, Spacing = 14 };
        return PageCard(Block(Brand.Sheet), width, layout,
            [edge.AlongTop(height: 5), title.At(0, 0, 0, 32), .. rules]);
    }

    static SceneObject MakeStory()
    {
        const float textWidth = 820;
        return MakeSection(
            MakeHeadline("^c2_campus_story_title"),
            Paragraph("^c2_campus_story_text1", 24, Brand.Ink).At(0, 0, textWidth, 0),
            Paragraph("^c2_campus_story_text2", 24, Brand.Ink).At(0, 0, textWidth, 0));
    }

    static SceneObject MakeActivities()
    {
        // Two columns of (1080 - 48) / 2 = 516 each.
        const float gap = 48, width = (Breadth - gap) / 2;
        return MakeSection(Beside(gap,
            MakeActivity("choir").At(0, 0, width, 0),
            MakeActivity("rowing").At(0, 0, width, 0)));
    }

    /// <param name="name">Part of the names of its picture and its texts.</param>
    static SceneObject MakeActivity(string name) => Column(18,
        CluePicture("Image/c2_campus_" + name, Framing.Cover).At(0, 0, 0, 280),
        MakeHeadline($"^c2_campus_{name}_title"),
        ClueParagraph(new Passage($"^c2_campus_{name}_text"), Brand));

    SceneObject MakeThreadList()
    {
        // The stack has no spacing, so that the rows touch; this puts the distance between
        // headline and first row.
        var spacer = new SceneObject("spacer").At(0, 0, 0, 20);
        // The rows are made once, when the list below takes them in. Each callback keeps its own
        // thread.
        var rows = ForumThread.All.Select(thread => new BrowserForumList(thread, open: () => OpenThread(thread)).Object);
        return Stack(Breadth, 0, [MakeHeadline("^c2_forum_title"), spacer, .. rows]);
    }
}
