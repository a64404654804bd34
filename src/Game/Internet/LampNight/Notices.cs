using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// Small sites of people who are awake on Lamp Night and note what passes: a
/// bakery, a gatekeeper, a harbour office, a dispatcher and three pensioners.
/// </summary>
static class Notices
{
    const float Breadth = 820;

    /// <summary>The keys of numbered paragraphs: the given key, followed by 1, 2 and so on.</summary>
    static string[] NumberedKeys(string key, int count) => [.. Enumerable.Range(1, count).Select(i => key + i)];

    static SceneObject StoryText(string text, Palette brand, float width, float size, string font = "sans", float spacing = 1.35f) =>
        ClueParagraph(new(text), brand, size, spacing, font: font).Name(text[1..]).At(0, 0, width, 0).Object;

    // --- a bakery ----------------------------------------------------------------------------------------------

    static readonly Palette millColors = new(Ground: new(0xFFF5E9D3), Sheet: new(0xFFFFF9EC), Line: new(0xFFDCC39A), Ink: new(0xFF47301D), Soft: new(0xFF8A6B49), Accent: new(0xFFA8482A));

    [Template("Browser/" + SiteName.OldMill)]
    static SceneObject Bakery()
    {
        // The picture shows the sign and the baker at the right, so the name is at the left.
        const float pictureWidth = 640;
        var front = Block(new SKColor(0xFF3A2416)).At(0, 0, PageBreadth, 360).WithChildren(
            Picture("News/c0_news_oven", Framing.Cover).AlongRight(width: pictureWidth),
            OneLine("^c5_mill_name", 60, new(0xFFFFF1D2), TextAlign.Center).Serif().Fill(left: 30, top: 120, right: pictureWidth + 30, bottom: 150),
            OneLine("^c5_mill_place", Body, new(0xFFF0D5A4), TextAlign.Center).Fill(left: 30, top: 210, right: pictureWidth + 30, bottom: 110)).Object;
        const float textWidth = Breadth - 120;
        var keys = NumberedKeys("^c5_mill", 3);
        var notice = new Panel { Color = millColors.Sheet, Border = millColors.Line, Radius = 6, TakesPointer = false }.Object
            .With(new LayoutGroup { Left = 60, Right = 60, Top = 40, Bottom = 44, Spacing = 22 }).At(0, 0, Breadth, 0).WithChildren(
                StoryText(keys[0], millColors with { Ink = millColors.Accent }, textWidth, size: 40, font: "serif", spacing: 1.15f),
                Rule(millColors.Line).At(0, 0, textWidth, 2),
                StoryText(keys[1], millColors, textWidth, size: 28, font: "serif"),
                StoryText(keys[2], millColors, textWidth, size: 28, font: "serif"));
        return WebPage(millColors, head: null, spacing: 44, [front, notice], top: 0);
    }

    // --- a gatekeeper's book -----------------------------------------------------------------------------------

    static readonly Palette gateColors = new(Ground: new(0xFF30403F), Sheet: new(0xFFF4EFDC), Line: new(0xFFB9CBD0), Ink: new(0xFF1E3C8C), Soft: new(0xFF5C6B72), Accent: new(0xFFA2392B));

    /// <summary>A handwritten book with ruled lines, one for each entry.</summary>
    [Template("Browser/" + SiteName.WorksSeven)]
    static SceneObject GateBook()
    {
        var keys = NumberedKeys("^c5_works", 5);
        static SceneObject Entry(string key, int i)
        {
            var (top, size) = i == 0 ? (30, 36) : (16, 33);     // the first entry is the heading
            var ruledLine = Rule(gateColors.Line).AlongBottom(height: 2).Object.With(new LayoutIgnored());
            return new SceneObject("entry").With(new LayoutGroup { Left = 104, Right = 40, Top = top, Bottom = 14 }).At(0, 0, Breadth + 60, 0)
                .WithChildren(StoryText(key, gateColors, width: Breadth - 90, size, font: "hand", spacing: 1.2f), ruledLine);
        }
        var book = new Panel { Color = gateColors.Sheet, Radius = 4, Shadow = 34, TakesPointer = false }.Object.With(new LayoutGroup { Top = 26, Bottom = 120 }).At(0, 0, Breadth + 60, 0)
            .WithChildren([Block(gateColors.Accent.WithAlpha(150)).AlongLeft(left: 82, width: 2).Object.With(new LayoutIgnored()), .. keys.Select(Entry)]);
        var head = Block(new SKColor(0xFF1D2A2A)).At(0, 0, 0, 84).WithChildren(OneLine("^c5_works_name", 30, new(0xFFE9DCB8), bold: true).Fill(left: 180, right: 60)).Object;
        return WebPage(gateColors, head, spacing: 0, [book], top: 48);
    }

    // --- a harbour office --------------------------------------------------------------------------------------

    static readonly Palette harbourColors = new(Ground: new(0xFFE8EEF0), Sheet: new(0xFFFFFFFF), Line: new(0xFFB7C7CF), Ink: new(0xFF14303F), Soft: new(0xFF4E6875), Accent: new(0xFF0F5C77));

    [Template("Browser/" + SiteName.HarbourOffice)]
    static SceneObject BerthLog()
    {
        var head = Block(harbourColors.Accent).At(0, 0, 0, 104).WithChildren(
            Icon("pin", 40, SKColors.White).FromLeft(150),
            OneLine("^c5_harbour_name", 34, SKColors.White, bold: true).Fill(left: 210, top: 14, right: 60, bottom: 40),
            OneLine("^c5_harbour_book", Small, new(0xFFCFE4EC)).Fill(left: 210, top: 60, right: 60, bottom: 12)).Object;
        static SceneObject Entry(string key, int i)
        {
            var color = i % 2 == 0 ? harbourColors.Sheet : harbourColors.Ground.Mix(harbourColors.Sheet, 0.4f);
            return Block(color).Object.With(new LayoutGroup { Left = 90, Right = 40, Top = 24, Bottom = 24 }).At(0, 0, Breadth + 100, 0).WithChildren(
                OneLine($"{i + 1:00}", Body, harbourColors.Soft, font: "mono").FromTopLeft(28, 24, 50, 32).Object.With(new LayoutIgnored()),
                StoryText(key, harbourColors, width: Breadth - 30, size: 24));
        }
        var log = new Panel { Color = harbourColors.Sheet, Border = harbourColors.Line, TakesPointer = false }.Object.With(new LayoutGroup()).At(0, 0, Breadth + 100, 0)
            .WithChildren(NumberedKeys("^c5_harbour", 4).Select(Entry));
        return WebPage(harbourColors, head, spacing: 0, [log], top: 44);
    }

    // --- a board in a garage -----------------------------------------------------------------------------------

    static readonly Palette routesColors = new(Ground: new(0xFFFFC93C), Sheet: new(0xFF22312C), Line: new(0xFF49605A), Ink: new(0xFFF7F4E6), Soft: new(0xFFB8C9C0), Accent: new(0xFFFFC93C));

    [Template("Browser/" + SiteName.NightRoutes)]
    static SceneObject NightRoutes()
    {
        const float width = 1060, textWidth = width - 120;
        var keys = NumberedKeys("^c5_routes", 7);
        var heading = StoryText(keys[0], routesColors with { Ink = routesColors.Accent }, textWidth, size: 36, font: "hand", spacing: 1.15f);
        var routes = keys[1..].Select(key => StoryText(key, routesColors, textWidth, size: 30, font: "hand", spacing: 1.2f));
        var list = new Panel { Color = routesColors.Sheet, Radius = 12, Shadow = 24, TakesPointer = false }.Object.With(new LayoutGroup { Left = 60, Right = 60, Top = 44, Bottom = 56, Spacing = 24 }).At(0, 0, width, 0).WithChildren(
            [heading, .. routes, .. Passages([new("c5_mirror", Kind: PassageKind.Picture)], routesColors, 760, "Image/")]);
        return WebPage(routesColors, head: null, spacing: 0, [list], top: 44);
    }

    // --- friends of a lighthouse -------------------------------------------------------------------------------

    static readonly Palette lightColors = new(Ground: new(0xFF10324A), Sheet: new(0xFFFFFDE8), Line: new(0xFF2B9C63), Ink: new(0xFF10243A), Soft: new(0xFF47617A), Accent: new(0xFF117A45));

    /// <summary>Looks homemade: every paragraph has a thick coloured frame.</summary>
    [Template("Browser/" + SiteName.OldLight)]
    static SceneObject OldLight()
    {
        var keys = NumberedKeys("^c5_light", 5);
        var tower = Block(new SKColor(0xFF0B2234)).At(0, 0, PageBreadth, 340).WithChildren(Picture("Browser/oldlight", Framing.Cover).Fill()).Object;
        var first = StoryText(keys[0], lightColors with { Ink = lightColors.Accent }, width: Breadth - 60, size: 34, font: "serif", spacing: 1.2f);
        static SceneObject Frame(SceneObject text, int i) =>
            new Panel { Color = i % 2 == 0 ? lightColors.Sheet : new(0xFFE4F7E6), Border = lightColors.Line, BorderWidth = 4, TakesPointer = false }
            .Object.With(new LayoutGroup { Left = 30, Right = 30, Top = 22, Bottom = 24 }).At(0, 0, Breadth, 0).WithChildren(text);
        var others = keys[1..].Select(key => StoryText(key, lightColors, width: Breadth - 60, size: 25));
        return WebPage(lightColors, head: null, spacing: 18, [tower, .. others.Prepend(first).Select(Frame)], top: 0);
    }
}
