/*
 * Builds five web pages for the game's browser, and a Template attribute ties each page method to
 * its site's name. A page method makes its texts from text keys, lays them out on one or more
 * cards in its own palette, and hands the sections to WebPage from top to bottom. Where a page
 * repeats a row or frame, Select passes the item's position to a small maker method, which picks
 * sizes, numbers or colours from it. Nothing here keeps state between calls: the palettes are
 * read-only, and a heading's colours are a changed copy.
 */
using static Game.Theme;

namespace Game;

/// <summary>Small sites of people who are awake on Lamp Night and note what passes, such as a bakery.</summary>
static class Notices
{
    /// <summary>
    /// The book (880) and the log (920) derive their widths from this one, so a change here moves
    /// them too. The garage board has its own width.
    /// </summary>
    const float Breadth = 820;

    /// <summary>
    /// The key keeps its caret for the passage, while the object's name loses it: "^c5_mill1" gives
    /// an object named "c5_mill1".
    /// </summary>
    static SceneObject MakeText(string key, Palette brand, float size, string font = "sans", float spacing = 1.35f) =>
        ClueParagraph(new Passage(key), brand, size, spacing, font: font).Name(key.TrimStart('^'));

    // --- a bakery ----------------------------------------------------------------------------------------------

    static readonly Palette millColors = new(Ground: new(0xFFF5E9D3), Sheet: new(0xFFFFF9EC), Line: new(0xFFDCC39A),
        Ink: new(0xFF47301D), Soft: new(0xFF8A6B49), Accent: new(0xFFA8482A));

    [Template("Browser/" + SiteName.OldMill)]
    static SceneObject Bakery()
    {
        // Only the copy gets the accent as its ink, so the heading is coloured while the
        // paragraphs below keep the normal ink of millColors.
        var headingColors = millColors with { Ink = millColors.Accent };
        var layout = new LayoutGroup { Stretches = true, Left = 60, Right = 60, Top = 40, Bottom = 44, Spacing = 22 };
        var notice = PageCard(BorderedSheet(millColors, radius: 6), Breadth, layout,
            MakeText("^c5_mill1", headingColors, size: 40, font: "serif", spacing: 1.15f),
            Rule(millColors.Line).At(0, 0, 0, 2),
            MakeText("^c5_mill2", millColors, size: 28, font: "serif"),
            MakeText("^c5_mill3", millColors, size: 28, font: "serif"));
        // The front is a section of the page rather than its head. With top: 0 it touches the
        // upper edge, and the page's spacing of 44 separates it from the notice.
        var front = MakeBakeryFront().At(0, 0, PageBreadth, 360);
        return WebPage(millColors, head: null, spacing: 44, [front, notice], top: 0);
    }

    /// <summary>
    /// Expects the caller to give the height. At 360, the name takes 120 to 210 and the place 210
    /// to 250, so the two lines meet without overlapping.
    /// </summary>
    static SceneObject MakeBakeryFront()
    {
        // The picture shows the sign and the baker at the right, so the name is at the left.
        const float pictureWidth = 640, margin = 30;
        // Both lines are centred in what the picture leaves free, because their right inset is 640
        // + 30 = 670. If the picture's width changes, they move with it.
        var name = OneLine("^c5_mill_name", 60, new(0xFFFFF1D2), TextAlign.Center, font: "serif");
        var place = OneLine("^c5_mill_place", Body, new(0xFFF0D5A4), TextAlign.Center);
        return Block(new SKColor(0xFF3A2416)).WithChildren(
            Picture("News/c0_news_oven", Framing.Cover).AlongRight(width: pictureWidth),
            name.Fill(left: margin, top: 120, right: pictureWidth + margin, bottom: 150),
            place.Fill(left: margin, top: 210, right: pictureWidth + margin, bottom: 110));
    }

    // --- a gatekeeper's book -----------------------------------------------------------------------------------

    static readonly Palette gateColors = new(Ground: new(0xFF30403F), Sheet: new(0xFFF4EFDC), Line: new(0xFFB9CBD0),
        Ink: new(0xFF1E3C8C), Soft: new(0xFF5C6B72), Accent: new(0xFFA2392B));

    const float BookWidth = Breadth + 60;

    /// <summary>A handwritten book with ruled lines, one for each entry.</summary>
    [Template("Browser/" + SiteName.WorksSeven)]
    static SceneObject GateBook()
    {
        // LayoutIgnored keeps the book's layout from stacking this line as if it were an entry. It
        // stands at 82 and is 2 wide, so the entries' text, which starts at 104, stays 20 clear of
        // it.
        var marginLine = Block(gateColors.Accent.WithAlpha(150)).Object.With(new LayoutIgnored());
        var paper = new Panel { Color = gateColors.Sheet, Radius = 4, Shadow = 34, TakesPointer = false };
        // This layout doesn't stretch its children, so each entry has to bring the full BookWidth
        // itself.
        var book = PageCard(paper, BookWidth, new LayoutGroup { Top = 26, Bottom = 120 },
            marginLine.AlongLeft(left: 82, width: 2));
        book.WithChildren(NumberedKeys("^c5_works", 5).Select(MakeBookEntry));
        var name = OneLine("^c5_works_name", 30, new(0xFFE9DCB8), bold: true);
        var head = Block(new SKColor(0xFF1D2A2A)).WithChildren(name.Fill(left: 180, right: 60));
        return WebPage(gateColors, head.AlongTop(height: 84), spacing: 0, [book], top: 48);
    }

    /// <summary>
    /// The position comes from Select and starts at 0, so the first key becomes the heading, with
    /// larger letters and 30 instead of 16 above it. The ruled line is ignored by the layout and
    /// stays at the entry's lower edge, however many lines the text wraps to.
    /// </summary>
    static SceneObject MakeBookEntry(string key, int index)
    {
        var isHeading = index == 0;
        var text = MakeText(key, gateColors, size: isHeading ? 36 : 33, font: "hand", spacing: 1.2f);
        var ruledLine = Rule(gateColors.Line).Object.With(new LayoutIgnored());
        var layout = new LayoutGroup { Stretches = true, Left = 104, Right = 46, Top = isHeading ? 30 : 16, Bottom = 14 };
        return new SceneObject("entry").With(layout).At(0, 0, BookWidth, 0).WithChildren(
            text,
            ruledLine.AlongBottom(height: 2));
    }

    // --- a harbour office --------------------------------------------------------------------------------------

    static readonly Palette harbourColors = new(Ground: new(0xFFE8EEF0), Sheet: new(0xFFFFFFFF), Line: new(0xFFB7C7CF),
        Ink: new(0xFF14303F), Soft: new(0xFF4E6875), Accent: new(0xFF0F5C77));

    const float LogWidth = Breadth + 100;

    [Template("Browser/" + SiteName.HarbourOffice)]
    static SceneObject BerthLog()
    {
        // Shared by both lines of the head, so that they start at the same place, 20 after the
        // pin, which covers 150 to 190. In the head's height of 104, the name gets 14 to 64 and
        // the book's title 60 to 92.
        const float textLeft = 210, textRight = 60;
        var name = OneLine("^c5_harbour_name", 34, SKColors.White, bold: true);
        var head = Block(harbourColors.Accent).WithChildren(
            Icon("pin", 40, SKColors.White).FromLeft(150),
            name.Fill(left: textLeft, top: 14, right: textRight, bottom: 40),
            OneLine("^c5_harbour_book", Small, new(0xFFCFE4EC)).Fill(left: textLeft, top: 60, right: textRight, bottom: 12));
        var entries = NumberedKeys("^c5_harbour", 4).Select(MakeLogEntry);
        var log = PageCard(BorderedSheet(harbourColors), LogWidth, new LayoutGroup(), entries);
        return WebPage(harbourColors, head.AlongTop(height: 104), spacing: 0, [log], top: 44);
    }

    /// <summary>Makes a numbered entry. Every second one has another colour.</summary>
    static SceneObject MakeLogEntry(string key, int index)
    {
        // Positions 0 and 2, numbered 01 and 03, get the plain sheet colour; 1 and 3 get the mixed
        // one.
        var color = index % 2 == 0 ? harbourColors.Sheet : harbourColors.Ground.Mix(harbourColors.Sheet, 0.4f);
        // Position 0 is shown as "01". The number is ignored by the layout and sits in the left
        // padding: it ends at 28 + 50 = 78, before the text at 90, and its top of 24 equals the
        // layout's, which keeps it level with the first line.
        var number = OneLine($"{index + 1:00}", Body, harbourColors.Soft, font: "mono").Object.With(new LayoutIgnored());
        var layout = new LayoutGroup { Stretches = true, Left = 90, Right = 40, Top = 24, Bottom = 24 };
        return PageCard(Block(color), LogWidth, layout,
            number.FromTopLeft(28, 24, 50, 32),
            MakeText(key, harbourColors, size: 24));
    }

    // --- a board in a garage -----------------------------------------------------------------------------------

    static readonly Palette routesColors = new(Ground: new(0xFFFFC93C), Sheet: new(0xFF22312C), Line: new(0xFF49605A),
        Ink: new(0xFFF7F4E6), Soft: new(0xFFB8C9C0), Accent: new(0xFFFFC93C));

    [Template("Browser/" + SiteName.NightRoutes)]
    static SceneObject NightRoutes()
    {
        // The same spacing is used inside the column of texts and between the column and the
        // picture, so the gaps on the board are even.
        const float width = 1060, margin = 60, spacing = 24;
        var keys = NumberedKeys("^c5_routes", 7);
        var headingColors = routesColors with { Ink = routesColors.Accent };
        // The texts form one child of the card. The first key is the heading, and the range from 1
        // on supplies the other six.
        var texts = Column(spacing,
        [
            MakeText(keys[0], headingColors, size: 36, font: "hand", spacing: 1.15f),
            .. keys[1..].Select(key => MakeText(key, routesColors, size: 30, font: "hand", spacing: 1.2f)),
        ]);
        var pictures = Passages([new Passage("c5_mirror", Kind: PassageKind.Picture)], routesColors, width: 760, "Image/");
        var board = new Panel { Color = routesColors.Sheet, Radius = 12, Shadow = 24, TakesPointer = false };
        var layout = new LayoutGroup { Left = margin, Right = margin, Top = 44, Bottom = 56, Spacing = spacing };
        // The layout doesn't stretch, so the column needs its width here: 1060 - 2 * 60 = 940. The
        // pictures are a sequence and are spread in after it.
        var list = PageCard(board, width, layout, [texts.At(0, 0, width - 2 * margin, 0), .. pictures]);
        return WebPage(routesColors, head: null, spacing: 0, [list], top: 44);
    }

    // --- friends of a lighthouse -------------------------------------------------------------------------------

    static readonly Palette lightColors = new(Ground: new(0xFF10324A), Sheet: new(0xFFFFFDE8), Line: new(0xFF2B9C63),
        Ink: new(0xFF10243A), Soft: new(0xFF47617A), Accent: new(0xFF117A45));

    /// <summary>Looks homemade: every paragraph has a thick coloured frame.</summary>
    [Template("Browser/" + SiteName.OldLight)]
    static SceneObject OldLight()
    {
        // The first key becomes the heading, and the other four become plain paragraphs.
        var keys = NumberedKeys("^c5_light", 5);
        var tower = Block(new SKColor(0xFF0B2234)).WithChildren(Picture("Browser/oldlight", Framing.Cover).Fill());
        var headingColors = lightColors with { Ink = lightColors.Accent };
        SceneObject[] texts =
        [
            MakeText(keys[0], headingColors, size: 34, font: "serif", spacing: 1.2f),
            .. keys[1..].Select(key => MakeText(key, lightColors, size: 25)),
        ];
        // Only the texts go through MakeFrame. The tower isn't counted, so the heading has
        // position 0 and the colours alternate from there.
        SceneObject[] sections = [tower.At(0, 0, PageBreadth, 340), .. texts.Select(MakeFrame)];
        return WebPage(lightColors, head: null, spacing: 18, sections, top: 0);
    }

    /// <summary>Frames a paragraph. Every second frame has another colour.</summary>
    static SceneObject MakeFrame(SceneObject text, int index)
    {
        // Of the five paragraphs, positions 0, 2 and 4 get the sheet colour, and 1 and 3 the green
        // one. The border is the same for all.
        var color = index % 2 == 0 ? lightColors.Sheet : new(0xFFE4F7E6);
        var frame = new Panel { Color = color, Border = lightColors.Line, BorderWidth = 4, TakesPointer = false };
        var layout = new LayoutGroup { Stretches = true, Left = 30, Right = 30, Top = 22, Bottom = 24 };
        return PageCard(frame, Breadth, layout, text);
    }
}
