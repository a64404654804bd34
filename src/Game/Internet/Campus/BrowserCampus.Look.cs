using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class BrowserCampus
{
    internal const float Breadth = 1080;
    const float CrestHeight = 104, TabHeight = 56;

    internal static readonly Palette Brand = new(Ground: new(0xFFFFFFFF), Sheet: new(0xFFF3F5F8), Line: new(0xFFCDD5E0), Ink: new(0xFF1A2740), Soft: new(0xFF55637D), Accent: new(0xFF9A2B2E));
    internal static readonly SKColor Navy = new(0xFF14284B), Gold = new(0xFFE2C07A);

    readonly List<BrowserCampusTab> tabs = [];
    ScrollView scroll = null!;
    SceneObject threads = null!;
    BrowserCampusCommentInfo bbsInfo = null!;

    [Template("Browser/" + SiteName.Campus)]
    static SceneObject Look()
    {
        var page = new BrowserCampus { bbsInfo = BrowserCampusCommentInfo.Make() };
        page.threads = page.ThreadList();
        var motto = Block(Navy.WithAlpha(225)).FromBottomLeft(0, 36, 640, 72).WithChildren(OneLine("^c2_campus_motto", Title, SKColors.White, font: "serif").Fill(left: 80, right: 20));
        page.bbsInfo.btnBak.Clicked += () => page.Choose(page.ForumTab);
        page.AddTab("^c2_campus_home", "Image/c2_campus_house", Home(), pictureMiddle: 0.44f);
        page.tabs[0].Banner.WithChildren(motto.Object);
        page.AddTab("^c2_campus_story", "Browser/campus_gannet", Story(), pictureMiddle: 0.45f);
        page.AddTab("^c2_campus_activities", "Image/c2_campus_rowing", Activities(), pictureMiddle: 0.66f);
        page.AddTab("^c2_campus_forum", "Browser/campus_board", Section(page.threads, page.bbsInfo.Object), height: 220);

        var head = new Panel { Color = Navy }.At(0, 0, 0, CrestHeight + TabHeight).WithChildren(
            Avatar("gannet", 36).FromTopLeft(80, 16, 72, 72),
            OneLine("^c2_campus_name", 40, SKColors.White, font: "serif").FromTopLeft(172, 12, 620, 52),
            OneLine("^c2_campus_institute", Small, Gold).FromTopLeft(174, 64, 500, 28),
            Block(Brand.Ground).AlongBottom(height: TabHeight).WithChildren(Rule(Brand.Line).AlongBottom(height: 1)),
            new Area().Name("tabBox").AlongBottom(height: TabHeight).WithChildren(page.tabs.Select(tab => tab.Object))).Object;
        var footer = Block(Navy).At(0, 0, PageBreadth, 92).WithChildren(OneLine("^c2_campus_footer", Small, Gold, TextAlign.Center).Fill()).Object;
        var site = WebPage(Brand, head, spacing: 48,
            [.. page.tabs.Select(tab => tab.Banner), .. page.tabs.Select(tab => tab.Section), footer], top: 0,
            bottom: 0);
        page.scroll = site.GetBelow<ScrollView>().First();
        return site.With(page);
    }

    /// <param name="pictureMiddle">Centre of the visible part of the picture, as a share of its height from the top.</param>
    void AddTab(string name, string picture, SceneObject section, float pictureMiddle = 0.5f, float height = 340)
    {
        const float width = 190;
        var label = Label(name, Body, Brand.Ink, TextAlign.Center, wrap: false);
        var banner = new SceneObject("banner") { ClipRadius = 0 }.At(0, 0, PageBreadth, height).Hide();
        var image = Picture(picture);
        var imageHeight = PageBreadth * image.Sprite!.Height / image.Sprite.Width;
        banner.Add(image.AlongTop(top: height / 2 - pictureMiddle * imageHeight, height: imageHeight));
        var tab = new BrowserCampusTab { label = label, openObj = section.Hide(), topShowObj = banner, bottomLine = Block(Brand.Accent).AlongBottom(height: 4, sides: 24).Hide().Object };
        tab.Name("tab" + tabs.Count).Object.OnClick(() => Choose(tab)).FromBottomLeft(56 + tabs.Count * width, 0, width, TabHeight).WithChildren(label.Fill(), tab.bottomLine);
        tabs.Add(tab);
    }

    // --- the sections ------------------------------------------------------------------------------------------

    static SceneObject Section(params SceneObject[] content) => Stack(Breadth, 28, content);

    static SceneObject Headline(string text, float width = Breadth) =>
        Paragraph(text, 38, Brand.Ink, font: "serif", spacing: 1.15f).At(0, 0, width, 0).Object;

    static SceneObject Home()
    {
        const float noticeWidth = 380, textWidth = Breadth - noticeWidth - 48;
        var rules = Block(Brand.Sheet).Object.With(new LayoutGroup { Left = 28, Right = 28, Top = 24, Bottom = 28, Spacing = 14 }).At(0, 0, noticeWidth, 0).WithChildren(
            [Block(Brand.Accent).Name("line").Object.With(new LayoutIgnored()).FromTopLeft(0, 0, noticeWidth, 5), OneLine("^campus_rules", Body, Brand.Accent, bold: true).At(0, 0, noticeWidth - 56, 32),
                .. Enumerable.Range(1, 3).Select(i => Paragraph($"^c2_campus_home_rule{i}", Body, Brand.Ink).At(0, 0, noticeWidth - 56, 0).Object)]);
        return Section(Beside(48,
            Stack(textWidth, 18, Headline("^c2_campus_home_title", textWidth), Paragraph("^c2_campus_home_text", 24, Brand.Ink).At(0, 0, textWidth, 0)),
            rules));
    }

    static SceneObject Story() => Section(
        Headline("^c2_campus_story_title"), Paragraph("^c2_campus_story_text1", 24, Brand.Ink).At(0, 0, 820, 0),
        Paragraph("^c2_campus_story_text2", 24, Brand.Ink).At(0, 0, 820, 0));

    static SceneObject Activities()
    {
        const float halfWidth = (Breadth - 48) / 2;
        static SceneObject Activity(string name) => Stack(halfWidth, 18,
            CluePicture("Image/c2_campus_" + name, Framing.Cover).At(0, 0, halfWidth, 280),
            Headline($"^c2_campus_{name}_title", halfWidth),
            ClueParagraph(new($"^c2_campus_{name}_text"), Brand).At(0, 0, halfWidth, 0));
        return Section(Beside(48, Activity("choir"), Activity("rowing")));
    }

    SceneObject ThreadList() => Stack(Breadth, 0, [
        Headline("^c2_forum_title"), new SceneObject("spacer").At(0, 0, 0, 20),
        .. ForumThread.All.Select(thread => BrowserForumList.Make(thread, this))]);
}
