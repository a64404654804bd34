using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The site of the Wishing Loop, where people swap things and post wishes.</summary>
public sealed class BrowserWhileTrue : Component
{
    const float Breadth = 1080, Gap = 20;

    static readonly Palette brand = new(Ground: new(0xFFF6F2FF), Sheet: new(0xFFFFFFFF), Line: new(0xFFDCD3F4),
        Ink: new(0xFF2B2152), Soft: new(0xFF6A5F92), Accent: new(0xFF99302B));
    static readonly SKColor[] papers = [new(0xFFFFE3DF), new(0xFFFFF1CC), new(0xFFDDF3E9), new(0xFFE9E3FF)];

    static readonly string[] wishers =
        ["Oda_71", "MaryRS", "bo_11", "nightcook", "room_211", "exam_eve", "last_dumpling", "third_shift", "ORZ", "NinePM"];

    /// <summary>Raised with true when the wishes are shown, with false when the things to swap are.</summary>
    event Action<bool>? ViewChanged;

    readonly SceneObject swaps;
    readonly SceneObject wishBoard;
    readonly ScrollView scroll;

    /// <summary>The tabs above the wishes: the name, the line below it, and the papers that it shows.</summary>
    readonly List<(Text Text, SceneObject Image, SceneObject Box)> tabs = [];

    [Template("Browser/" + SiteName.WishingLoop)]
    BrowserWhileTrue()
    {
        swaps = MakePapers(Enumerable.Range(1, 4).Select(i => MakeNote($"^c5_swap{i}", color: i)));
        wishBoard = MakeWishBoard();
        var closedNotice = WebNotice(brand, "^c5_wish_closed", "^loop_close", radius: 28);
        SceneObject[] sections =
        [
            MakeFront().At(0, 0, PageBreadth, 320),
            MakeViewButtons(wish: () => closedNotice.Active = true).At(0, 0, Breadth, 60),
            swaps,
            wishBoard,
        ];
        var site = WebPage(brand, head: null, spacing: 30, sections, top: 0);
        scroll = site.GetBelow<ScrollView>().First();
        site.With(this).WithChildren(closedNotice);
    }

    /// <param name="on">True for the wishes, false for the things to swap.</param>
    void ShowWishes(bool on)
    {
        swaps.Active = !on;
        wishBoard.Active = on;
        ViewChanged?.Invoke(on);
    }

    void ShowTab(int tab)
    {
        for (var i = 0; i < tabs.Count; i++)
        {
            var isChosen = i == tab;
            tabs[i].Text.Color = isChosen ? brand.Accent : brand.Soft;
            tabs[i].Image.Active = isChosen;
            tabs[i].Box.Active = isChosen;
        }
        scroll.ScrollToTop();
    }

    protected override void Started()
    {
        ShowWishes(false);
        ShowTab(0);
    }

    // --- top of the page ---------------------------------------------------------------------------------------

    static SceneObject MakeFront()
    {
        var name = OneLine("^loop_name", 54, SKColors.White, TextAlign.Center, font: "serif");
        var slogan = OneLine("^loop_slogan", 24, new(0xFFE9E3FF), TextAlign.Center);
        return new SceneObject("front").ClipChildren().WithChildren(
            Picture("Browser/wishes", Framing.Cover).Fill(),
            name.At(0, 24, 760, 76),
            slogan.At(0, -30, 760, 36));
    }

    /// <param name="wish">Called when the player wants to post a wish.</param>
    SceneObject MakeViewButtons(Action wish)
    {
        var wishButton = MainButton("^loop_wish", wish, "lamp", brand);
        return Group("views",
            MakeViewButton("^loop_swap", opensWishes: false).Name("btnJiaoyiBox").FromLeft(0, 190, 56),
            MakeViewButton("^loop_wishes", opensWishes: true).Name("btnXuyuanBox").FromLeft(210, 190, 56),
            wishButton.Name("btnXuyuan").FromRight(0, 250, 56));
    }

    /// <summary>Makes the button of a view: filled while the view is open, otherwise outlined.</summary>
    /// <param name="opensWishes">True if the view has the wishes, false if it has the things to swap.</param>
    SceneObject MakeViewButton(string text, bool opensWishes)
    {
        var ground = new Panel { Radius = 28, Border = brand.Ink, BorderWidth = 2 };
        var label = OneLine(text, Body, brand.Ink, TextAlign.Center, bold: true);
        var button = new Button { Face = ground };
        button.Clicked += () => ShowWishes(opensWishes);
        ViewChanged += showsWishes =>
        {
            var isOpen = showsWishes == opensWishes;
            if (isOpen) button.SetColors(brand.Ink, hovered: brand.Ink, pressed: brand.Ink);
            else button.SetColors(brand.Ground, hovered: brand.Line, pressed: brand.Line);
            label.Color = isOpen ? SKColors.White : brand.Ink;
        };
        return new SceneObject("view").With(ground).With(button).WithChildren(label.Fill(left: 12, right: 12));
    }

    // --- wishes ------------------------------------------------------------------------------------------------

    /// <summary>Makes the wishes behind two tabs: all, and those that came true.</summary>
    SceneObject MakeWishBoard()
    {
        var wishes = MakePapers(wishers.Select(MakeWish));
        var fulfilled = MakePapers(Enumerable.Range(1, 3).Select(i => MakeNote($"^c5_true{i}", color: i + 1)));
        var tabBar = Group("tabs",
            AddTab("^loop_tab1", wishes),
            AddTab("^loop_tab2", fulfilled));
        return Stack(Breadth, 24, tabBar.At(0, 0, Breadth, 50), wishes, fulfilled).Name("pinglun");
    }

    /// <summary>Makes a tab that shows this box.</summary>
    SceneObject AddTab(string name, SceneObject box)
    {
        const float step = 200;
        var index = tabs.Count;
        var text = OneLine(name, 24, brand.Soft, TextAlign.Center, bold: true);
        var underline = Block(brand.Accent, radius: 2).Name("Image");
        tabs.Add((text, underline.Object, box));
        return new SceneObject("wishTab" + index).OnClick(() => ShowTab(index)).FromLeft(index * step, 190, 48).WithChildren(
            text.Fill(),
            underline.AlongBottom(height: 4, sides: 20));
    }

    static SceneObject MakeWish(string wisher, int index)
    {
        var answeredBy = wisher == "NinePM" ? "bo_11" : "";       // the only wish with an answer
        return MakeNote($"^c5_wish{index + 1:00}", color: index, wisher, answeredBy);
    }

    /// <summary>Lays out papers in pairs.</summary>
    static SceneObject MakePapers(IEnumerable<SceneObject> notes) => Stack(Breadth, Gap, notes.Chunk(2).Select(MakePair));

    static SceneObject MakePair(SceneObject[] notes)
    {
        var layout = new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = Gap };
        return new SceneObject("two").With(layout).WithChildren(notes);
    }

    /// <summary>Makes a slip of coloured paper with a wish, and its answer if there is one.</summary>
    /// <param name="color">Number of the paper's colour; after the last one they begin again.</param>
    /// <param name="name">Who wishes; empty for none. Only a wish with a name can have an answer.</param>
    static SceneObject MakeNote(string wish, int color, string name = "", string answeredBy = "")
    {
        const float width = (Breadth - Gap) / 2, left = 28, textWidth = width - 2 * left;
        var isAnswered = answeredBy != "";
        var note = Block(papers[color % papers.Length], radius: 14).Name("note").At(0, 0, width, isAnswered ? 190 : 132);
        // From the lower edge up: the answer, the name, the wish.
        var nameBottom = isAnswered ? 72 : 14;
        var wishBottom = name == "" ? 14 : nameBottom + 30;
        note.WithChildren(Label(wish, 24, brand.Ink).Fill(left: left, top: 14, right: left, bottom: wishBottom));
        var nameLine = OneLine(name, Small, brand.Soft, bold: true);
        if (name != "") note.WithChildren(nameLine.FromBottomLeft(left, nameBottom, textWidth, 28));
        if (!isAnswered) return note;
        return note.WithChildren(
            OneLine(answeredBy, Small, brand.Soft, bold: true).FromBottomLeft(60, 14, 110, 28),
            OneLine(wish + "_reply", Body, brand.Ink).FromBottomLeft(170, 12, textWidth - 150, 32));
    }
}
