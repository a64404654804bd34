/*
 * Builds the site's two kinds of page as trees of scene objects. StartPage makes the home page,
 * where the button and the filled field both lead to Search. Person reads one Reunion from its
 * file and sets Side, with the photograph, next to Letter, with the text. Both begin with a new
 * ImeetDialog, whose methods the buttons call, and hang the children on that component's object.
 */
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class ImeetDialog
{
    static readonly Palette brand = new(Ground: new(0xFFFDF4EC), Sheet: new(0xFFFFFFFF), Line: new(0xFFEBD3CB), Ink: new(0xFF42182F), Soft: new(0xFF85596C), Accent: new(0xFFA33866));
    static readonly SKColor wine = new(0xFF5B2446), amber = new(0xFFF2A65A);

    DragInputField searchBox = null!;       // only on the home page
    /// <summary>
    /// Only StartPage sets this and searchBox. On a person's page both stay null, which null! hides
    /// from the compiler, so code that runs there must not use them.
    /// </summary>
    Panel noResult = null!;

    // --- the home page -----------------------------------------------------------------------------------------

    [Template("Browser/" + SiteName.MeetAgain)]
    static SceneObject StartPage()
    {
        // The component comes first, because the button and the handler below call its Search
        // method.
        var page = new ImeetDialog
        {
            searchBox = DropField("^meet_field", brand: brand).Name("searchBox"),
            noResult = new Panel { Color = wine, Radius = 12, Shadow = 20, TakesPointer = false }.Name("noResult").WithChildren(Label("^meet_none", Body, SKColors.White, TextAlign.Center).Fill(left: 28, top: 8, right: 28, bottom: 8)),
        };
        var search = MainButton("^meet_search", page.Search, "search", brand).Name("searchBtn");
        page.searchBox.Filled += _ =>
        {
            // The result takes the button's place at once: a click that was meant for it must not press anything there.
            LateClickGuard.Cover(search);
            page.Search();
        };

        // The search form, drawn as a ticket over the picture.
        var ticket = new Panel { Color = SKColors.White, Radius = 18, Shadow = 30 };
        ticket.WithChildren(
            Paragraph("^meet_title", Head, brand.Ink, TextAlign.Top, font: "serif", spacing: 1.1f).AlongTop(top: 30, height: 56, sides: 40),
            Label("^meet_hint", Small, brand.Soft, TextAlign.Center, wrap: false).AlongTop(top: 84, height: 28),
            page.searchBox.At(-84, -42, 560, 64),
            search.At(290, -42, 164, 64));
        // Takes i from 1 to 3, which gives the positions -376, 0 and 376. With a width of 352, a
        // gap of 24 remains between neighbours. The same number picks the text, such as
        // "^meet_found2" for the middle one.
        SceneObject Stub(int i) =>
            new Panel { Color = SKColors.White, Border = brand.Line, Radius = 4, TakesPointer = false }.At((i - 2) * 376, 0, 352, 132)
            .WithChildren(
                Block(amber).FromLeft(0, 8, 132),
                Label($"^meet_found{i}", Body, brand.Ink).Fill(left: 28, top: 8, right: 14, bottom: 8));
        return page.Name("imeethome").Object.With(new Panel { Color = brand.Ground }).WithChildren(
            Picture("Browser/meet_station", Framing.Cover).AlongTop(height: 470),
            new Panel { Color = SKColors.White, Radius = 8, Shadow = 16, TakesPointer = false }.FromTopLeft(40, 0, 270, 80).WithChildren(Logo("meetagain").Fill(left: 20, top: 10, right: 20, bottom: 8)),
            ticket.At(0, -68, 900, 228),
            OneLine("^meet_found", Title, brand.Ink, TextAlign.Center, font: "serif").FromBottom(176, 800, 40),
            Group("found",
                Stub(1),
                Stub(2),
                Stub(3)).FromBottom(94, 0, 0),
            page.noResult.At(0, 96, 760, 84).Hide());
    }

    // --- a person's page ---------------------------------------------------------------------------------------

    const float SideWidth = 480, LetterWidth = 620;

    /// <param name="path">"Browser/" and the name of the person's file.</param>
    [Pages<Reunion>]
    static SceneObject Person(string path)
    {
        const float letterX = SideWidth + 70;
        var page = new ImeetDialog();
        // Cuts off the first 8 characters without checking them: "Browser/anna" reads the file
        // "anna".
        var reunion = WindowFile.Read<Reunion>(Resources.Root, path["Browser/".Length..]);
        // PageBreadth cancels out: the letter's area runs from 550 to 1210, which is the letter's
        // 620 and 40 more.
        return page.Name(reunion.Name).Object.With(new Panel { Color = brand.Ground }).WithChildren(
            page.Side(reunion).AlongLeft(width: SideWidth),
            Scroll(Letter(reunion), brand: brand).Fill(left: letterX, right: PageBreadth - letterX - LetterWidth - 40));
    }

    /// <summary>Creates the left side, with the person's photograph.</summary>
    Panel Side(Reunion reunion)
    {
        // The picture is a square of 312 (352 less 20 on both sides). It ends 332 from the top,
        // and the 88 below it hold the name.
        var photograph = new Panel { Color = new(0xFFFFFBF3), Shadow = 26, TakesPointer = false }.At(0, 70, 352, 420)
            .WithChildren(
                CluePicture("Browser/" + reunion.Picture, Framing.Cover).AlongTop(top: 20, height: 312, sides: 20),
                OneLine(reunion.Name, Title, brand.Ink, TextAlign.Center, font: "serif").FromBottom(24, 312, 44));
        photograph.Object.Rotation = 3;
        // The order matters: the wine-coloured block covers the station picture at 190 of 255,
        // about 75 percent, and the photograph and the button come after it so that they are not
        // tinted.
        var side = new Panel { Color = wine }.WithChildren(
            Picture("Browser/meet_station", Framing.Cover).Fill(),
            Block(wine.WithAlpha(190)).Fill(),
            photograph,
            Button("^meet_again", BakIndex, "back", brand).Name("btnBakIndex").FromBottom(64, 330, 56));
        side.Object.ClipRadius = 0;
        return side;
    }

    /// <summary>Creates the letter that the person has left.</summary>
    static SceneObject Letter(Reunion reunion)
    {
        // Clues are larger than the other lines.
        static SceneObject Line(string text)
        {
            // Clue.In gives an empty text for a line without a clue.
            var isClue = Clue.In(text) != "";
            return ClueParagraph(new(text), brand, isClue ? 38 : 26, 1.3f, font: isClue ? "serif" : "sans").At(0, 0, LetterWidth, 0).Object;
        }
        // Without lines, the text in Since is all that the person says, so it gets the size and
        // colour of reading text. Otherwise it is a small, soft note at the end.
        var isOnlyText = reunion.Lines is [];
        var since = isOnlyText ? Paragraph(reunion.Since, 30, brand.Ink) : Paragraph(reunion.Since, Small, brand.Soft);
        // The children stand below each other in the order in which they are added, so the lines
        // must be added between the caption and the amber bar.
        return new SceneObject("letter").With(new LayoutGroup { Spacing = 20, Top = 56, Bottom = 16 }).At(0, 0, LetterWidth, 0)
            .WithChildren(
                Logo("meetagain").At(0, 0, 235, 60),
                Paragraph(reunion.Name, 52, brand.Ink, font: "serif", spacing: 1.1f).At(0, 0, LetterWidth, 0),
                Label("^meet_asks", Body, brand.Accent, wrap: false).At(0, 0, LetterWidth, 30))
            .WithChildren(reunion.Lines.Select(Line))
            .WithChildren(
                Block(amber).At(0, 0, 64, 4),
                since.At(0, 0, LetterWidth, 0));
    }
}
