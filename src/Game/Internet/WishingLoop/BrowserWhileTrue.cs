using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The site of the Wishing Loop, where people swap things and post wishes.</summary>
public sealed class BrowserWhileTrue : Component
{
    const float Breadth = 1080, Gap = 20;

    static readonly Palette brand = new(Ground: new(0xFFF6F2FF), Sheet: new(0xFFFFFFFF), Line: new(0xFFDCD3F4), Ink: new(0xFF2B2152), Soft: new(0xFF6A5F92), Accent: new(0xFF99302B));
    static readonly SKColor[] papers = [new(0xFFFFE3DF), new(0xFFFFF1CC), new(0xFFDDF3E9), new(0xFFE9E3FF)];

    static readonly string[] wishers = ["Oda_71", "MaryRS", "bo_11", "nightcook", "room_211", "exam_eve", "last_dumpling", "third_shift", "ORZ", "NinePM"];

    /// <summary>Raised with true when the wishes are shown, with false when the things to swap are.</summary>
    event Action<bool>? ViewChanged;

    SceneObject swaps = null!, wishBoard = null!;
    ScrollView scroll = null!;
    readonly List<(Text Text, SceneObject Image, SceneObject Box)> tabs = [];

    /// <param name="on">True for the wishes, false for the things to swap.</param>
    void ShowWishes(bool on)
    {
        (swaps.Active, wishBoard.Active) = (!on, on);
        ViewChanged?.Invoke(on);
    }

    void ShowTab(int tab)
    {
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].Text.Color = i == tab ? brand.Accent : brand.Soft;
            tabs[i].Image.Active = tabs[i].Box.Active = i == tab;
        }
        scroll.ScrollToTop();
    }

    protected override void Started()
    {
        ShowWishes(false);
        ShowTab(0);
    }

    // --- looks -------------------------------------------------------------------------------------------------

    [Template("Browser/" + SiteName.WishingLoop)]
    static SceneObject Look()
    {
        var page = new BrowserWhileTrue();
        var front = new SceneObject("front") { ClipRadius = 0 }.At(0, 0, PageBreadth, 320).WithChildren(
            Picture("Browser/wishes", Framing.Cover).Fill(),
            Label("^loop_name", 54, SKColors.White, TextAlign.Center, wrap: false).Serif().At(0, 24, 760, 76),
            Label("^loop_slogan", 24, new(0xFFE9E3FF), TextAlign.Center, wrap: false).At(0, -30, 760, 36));

        var boxAlert = WebNotice(brand, "^c5_wish_closed", "^loop_close", radius: 28);
        var views = Group("views",
            page.ViewButton("^loop_swap", opensWishes: false).Name("btnJiaoyiBox").FromLeft(0, 190, 56),
            page.ViewButton("^loop_wishes", opensWishes: true).Name("btnXuyuanBox").FromLeft(210, 190, 56),
            MainButton("^loop_wish", () => boxAlert.Active = true, "lamp", brand).Name("btnXuyuan").FromRight(0, 250, 56)).At(0, 0, Breadth, 60);

        page.swaps = Papers(Enumerable.Range(1, 4).Select(i => Note(name: "", $"^c5_swap{i}", answeredBy: "", color: i)));
        page.wishBoard = Stack(Breadth, 24).Name("pinglun");
        static string AnswererOf(string wisher) => wisher == "NinePM" ? "bo_11" : "";       // the only wish with an answer
        var wishes = Papers(wishers.Select((name, i) => Note(name, $"^c5_wish{i + 1:00}", AnswererOf(name), color: i)));
        var fulfilled = Papers(Enumerable.Range(1, 3).Select(i => Note(name: "", $"^c5_true{i}", answeredBy: "", color: i + 1)));
        page.wishBoard.WithChildren(page.Tabs(("^loop_tab1", wishes), ("^loop_tab2", fulfilled)), wishes, fulfilled);

        var site = WebPage(brand, head: null, spacing: 30, [front, views, page.swaps, page.wishBoard], top: 0);
        page.scroll = site.GetBelow<ScrollView>().First();
        return site.With(page).WithChildren(boxAlert);
    }

    /// <summary>Creates the button of a view: filled while the view is open, otherwise outlined.</summary>
    /// <param name="opensWishes">True if the view has the wishes, false if it has the things to swap.</param>
    SceneObject ViewButton(string text, bool opensWishes)
    {
        var face = new Panel { Radius = 28, Border = brand.Ink, BorderWidth = 2 };
        var label = Label(text, Body, brand.Ink, TextAlign.Center, bold: true, wrap: false);
        var button = new Button { Face = face };
        button.Clicked += () => ShowWishes(opensWishes);
        ViewChanged += showsWishes =>
        {
            var isOpen = showsWishes == opensWishes;
            if (isOpen) button.SetColors(brand.Ink, hovered: brand.Ink, pressed: brand.Ink);
            else button.SetColors(brand.Ground, hovered: brand.Line, pressed: brand.Line);
            label.Color = isOpen ? SKColors.White : brand.Ink;
        };
        return new SceneObject("view").With(face).With(button).WithChildren(label.Fill(left: 12, right: 12));
    }

    /// <summary>Creates the bar of tabs that switch between these boxes. The caller places the boxes.</summary>
    SceneObject Tabs(params (string Name, SceneObject Box)[] boxes)
    {
        var buttons = new List<SceneObject>();
        foreach (var (name, box) in boxes)
        {
            var i = tabs.Count;
            var text = Label(name, 24, brand.Soft, TextAlign.Center, bold: true, wrap: false);
            var line = Block(brand.Accent, 2).AlongBottom(height: 4, sides: 20).Name("Image");
            buttons.Add(new SceneObject("wishTab" + i).OnClick(() => ShowTab(i)).FromLeft(i * 200, 190, 48).WithChildren(text.Fill(), line));
            tabs.Add((text, line.Object, box));
        }
        return Group("tabs", buttons).At(0, 0, Breadth, 50);
    }

    static SceneObject Papers(IEnumerable<SceneObject> notes) => Stack(Breadth, Gap)
        .WithChildren(notes.Chunk(2).Select(pair => new SceneObject("two").With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = Gap }).WithChildren(pair)));

    /// <summary>Creates a slip of coloured paper with a wish, and its answer if there is one.</summary>
    static SceneObject Note(string name, string wish, string answeredBy, int color)
    {
        const float width = (Breadth - Gap) / 2, textWidth = width - 56;
        var isAnswered = answeredBy != "";
        var note = Block(papers[color % papers.Length], 14).Name("note").At(0, 0, width, isAnswered ? 190 : 132);
        // From the lower edge up: the answer, the name, the wish. Only a wish with a name can have an answer.
        var nameBottom = isAnswered ? 72 : 14;
        var wishBottom = name == "" ? 14 : nameBottom + 30;
        note.WithChildren(Label(wish, 24, brand.Ink).Fill(left: 28, top: 14, right: 28, bottom: wishBottom));
        if (name != "")
            note.WithChildren(OneLine(name, Small, brand.Soft, bold: true).FromBottomLeft(28, nameBottom, textWidth, 28));
        if (isAnswered) note.WithChildren(
            OneLine(answeredBy, Small, brand.Soft, bold: true).FromBottomLeft(60, 14, 110, 28),
            OneLine(wish + "_reply", Body, brand.Ink).FromBottomLeft(170, 12, textWidth - 150, 32));
        return note.Object;
    }
}
