/*
 * Runs the site, in which one component is either the home page or a person's page, depending on
 * the constructor. On the home page, Search compares the typed name with the names in all Reunion
 * files and either opens a page or shows noResult. ShowPageWith finds a page by its clues instead.
 * Both go through ShowPerson to GoTo, which loads the new page into the tab that this component is
 * in. Search and SetQuery need the home page, because a person's page has no search field.
 */
using static Game.Theme;

namespace Game;

/// <summary>The site of MeetAgain. Searching for a whole name opens the page that this person has left.</summary>
public sealed class ImeetDialog : Component, ITakesQuery, IHasPages
{
    /// <summary>
    /// The home page's address, and the beginning of the address of each person's page.
    /// </summary>
    const string Address = "https://meetagain.nine";

    static readonly Palette brand = new(Ground: new(0xFFFDF4EC), Sheet: new(0xFFFFFFFF), Line: new(0xFFEBD3CB),
        Ink: new(0xFF42182F), Soft: new(0xFF85596C), Accent: new(0xFFA33866));
    static readonly SKColor wine = new(0xFF5B2446), amber = new(0xFFF2A65A);

    // Only on the home page.
    readonly DragInputField? searchBox;
    /// <summary>
    /// Null on a person's page, like searchBox, by which ReturnHome tells the two kinds of page
    /// apart.
    /// </summary>
    readonly Panel? noResult;

    /// <summary>Opens the home page, in the only tab that the site has.</summary>
    public static void Open(NewBrowserDialog browser) =>
        browser.OpenPage(SiteName.MeetAgain, title: "imeet", Address, page => page.Get<ImeetDialog>()!.ReturnHome());

    /// <summary>Fills in the name that was searched for in the browser.</summary>
    void ITakesQuery.SetQuery(string words) => searchBox!.SetContent(words, isEntered: false);

    /// <summary>
    /// Started by the button and by filling the field.
    /// </summary>
    void Search()
    {
        // Normalized like the names in the files, so that only spaces and capitals may differ. A
        // part of a name finds nothing.
        var name = Normalize(searchBox!.Content);
        if (name == "")
        {
            // A field that is empty or holds only spaces gets an explanation, not the message that
            // nobody was found.
            searchBox.ExplainInput();
            return;
        }
        var withThisName = WindowFile.ReadAll<Reunion>(Resources.Root).Where(page => Normalize(page.Content.Name) == name);
        // A lookup gives an empty sequence for a chapter without pages, so neither of the next two
        // lines needs a check. It also runs the query once, where the lazy one would read the
        // files for each use.
        var pagesByChapter = withThisName.ToLookup(page => page.Content.Chapter);
        var pagesOfThisChapter = pagesByChapter[Chapter.Current.Code];
        var pagesOfAllChapters = pagesByChapter[RuleBook.Everywhere];
        // The order decides between namesakes: a page of the present chapter wins over one that is
        // valid in all chapters. A page of any other chapter counts as not found.
        var found = pagesOfThisChapter.Concat(pagesOfAllChapters);
        var (pageName, person) = found.FirstOrDefault();        // both are null if no page has this name
        if (person is null) noResult!.ShowUntilNextPress();
        else ShowPerson(pageName, person);
    }

    /// <summary>
    /// Makes " Anna LEE" and "anna lee" both "annalee". Replace removes the spaces inside the name,
    /// and Trim other white space at the ends, such as a tab. The invariant culture keeps the
    /// result independent of the computer's language.
    /// </summary>
    static string Normalize(string name) => name.Replace(" ", "").Trim().ToLowerInvariant();

    /// <summary>
    /// The file's name selects the page to load, while the person's Id appears only in the address:
    /// Id 12 gives an address that ends in "/id=12".
    /// </summary>
    void ShowPerson(string pageName, Reunion person) => GoTo(pageName, $"{Address}/id={person.Id}");

    /// <summary>
    /// Opens the first page with a line that holds one of the clues. Unlike Search, it doesn't look
    /// at the chapter, and without a match the present page stays.
    /// </summary>
    void IHasPages.ShowPageWith(string[] clues)
    {
        var pages = WindowFile.ReadAll<Reunion>(Resources.Root);
        // Both are null if no page has the clue.
        var (pageName, person) = pages.FirstOrDefault(page => page.Content.Lines.Any(line => clues.Contains(Clue.In(line))));
        if (person is not null) ShowPerson(pageName, person);
    }

    /// <summary>Returns from a person's page to the home page.</summary>
    void ReturnHome()
    {
        // Open calls this for the home page too, which then stays as it is instead of being loaded
        // again.
        var isHomePage = searchBox is not null;
        if (!isHomePage) GoTo(SiteName.MeetAgain, Address);
    }

    /// <summary>
    /// Needs an open browser, since Home.Browser must not be null here.
    /// </summary>
    void GoTo(string pageName, string address) => Home.Browser!.RefreshTab(Object, pageName, address);

    // --- the home page -----------------------------------------------------------------------------------------

    [Template("Browser/" + SiteName.MeetAgain)]
    ImeetDialog()
    {
        searchBox = DropField("^meet_field", brand: brand);
        noResult = MakeNoResult();
        var logoPlate = new Panel { Color = SKColors.White, Radius = 8, Shadow = 16, TakesPointer = false };
        logoPlate.WithChildren(Logo("meetagain").Fill(left: 20, top: 10, right: 20, bottom: 8));
        var foundTitle = OneLine("^meet_found", Title, brand.Ink, TextAlign.Center, font: "serif");
        // The stubs are 376 apart and 352 wide, so the gaps are 24 and the row is 1104 wide in
        // all.
        var foundPeople = Group("found",
            MakeStub("^meet_found1").At(-376, 0, 352, 132),
            MakeStub("^meet_found2").At(0, 0, 352, 132),
            MakeStub("^meet_found3").At(376, 0, 352, 132));
        Object.With(new Panel { Color = brand.Ground });
        this.Name("imeethome").WithChildren(
            Picture("Browser/meet_station", Framing.Cover).AlongTop(height: 470),
            logoPlate.FromTopLeft(40, 0, 270, 80),
            MakeTicket(searchBox).At(0, -68, 900, 228),
            foundTitle.FromBottom(176, 800, 40),
            foundPeople.FromBottom(94, 0, 0),
            noResult.Name("noResult").At(0, 96, 760, 84).Hide());
    }

    /// <summary>Makes the search form, drawn as a ticket over the picture.</summary>
    Panel MakeTicket(DragInputField nameField)
    {
        var title = Paragraph("^meet_title", Head, brand.Ink, TextAlign.Top, font: "serif", spacing: 1.1f);
        var hint = OneLine("^meet_hint", Small, brand.Soft, TextAlign.Center);
        var searchButton = MainButton("^meet_search", Search, "search", brand);
        // The guard needs the finished button as well as the field, and gets the same Search that
        // a press on the button runs.
        LateClickGuard.SearchWhenFilled(nameField, searchButton, Search);
        return new Panel { Color = SKColors.White, Radius = 18, Shadow = 30 }.WithChildren(
            title.AlongTop(top: 30, height: 56, sides: 40),
            hint.AlongTop(top: 84, height: 28),
            nameField.Name("searchBox").At(-84, -42, 560, 64),
            searchButton.Name("searchBtn").At(290, -42, 164, 64));
    }

    /// <summary>
    /// Takes no pointer, so that it doesn't catch presses. The constructor hides it, and Search
    /// shows it until the next press.
    /// </summary>
    static Panel MakeNoResult() => new Panel { Color = wine, Radius = 12, Shadow = 20, TakesPointer = false }.WithChildren(
        Label("^meet_none", Body, SKColors.White, TextAlign.Center).Fill(left: 28, top: 8, right: 28, bottom: 8));

    /// <summary>Makes a ticket's stub with the words of a person who was found through the site.</summary>
    static Panel MakeStub(string words) =>
        new Panel { Color = SKColors.White, Border = brand.Line, Radius = 4, TakesPointer = false }.WithChildren(
            Block(amber).FromLeft(0, 8, 132),
            Label(words, Body, brand.Ink).Fill(left: 28, top: 8, right: 14, bottom: 8));

    // --- a person's page ---------------------------------------------------------------------------------------

    const float SideWidth = 480, LetterWidth = 620;

    /// <param name="path">"Browser/" and the name of the person's file.</param>
    [Pages<Reunion>]
    ImeetDialog(string path)
    {
        // The letter's area starts at 480 + 70 = 550 and is 620 + 40 = 660 wide, so that the
        // scroll bar has room beside the text.
        const float letterX = SideWidth + 70, scrollBarWidth = 40;
        // Drops the 8 characters of the prefix, so "Browser/anna" reads "anna". A shorter path
        // would throw an exception.
        var reunion = WindowFile.Read<Reunion>(Resources.Root, path["Browser/".Length..]);
        var letter = Scroll(MakeLetter(reunion), brand: brand);
        Object.With(new Panel { Color = brand.Ground });
        this.Name(reunion.Name).WithChildren(
            MakeSide(reunion).AlongLeft(width: SideWidth),
            letter.AlongLeft(left: letterX, width: LetterWidth + scrollBarWidth));
    }

    /// <summary>Makes the left side, with the person's photograph.</summary>
    Panel MakeSide(Reunion reunion)
    {
        var photograph = new Panel { Color = new(0xFFFFFBF3), Shadow = 26, TakesPointer = false }.WithChildren(
            CluePicture("Browser/" + reunion.Picture, Framing.Cover).AlongTop(top: 20, height: 312, sides: 20),
            OneLine(reunion.Name, Title, brand.Ink, TextAlign.Center, font: "serif").FromBottom(24, 312, 44));
        photograph.Object.Rotation = 3;
        // Listed from back to front: the half-transparent wine block must follow the station
        // picture to darken it, and come before the photograph and the button to leave them clear.
        var side = new Panel { Color = wine }.WithChildren(
            Picture("Browser/meet_station", Framing.Cover).Fill(),
            Block(wine.WithAlpha(190)).Fill(),
            photograph.At(0, 70, 352, 420),
            Button("^meet_again", ReturnHome, "back", brand).Name("btnBakIndex").FromBottom(64, 330, 56));
        // Keeps what the children draw beyond the panel's border from covering the letter beside
        // it.
        side.Object.ClipChildren();
        return side;
    }

    /// <summary>Makes the letter that the person has left.</summary>
    static SceneObject MakeLetter(Reunion reunion)
    {
        // True for an empty list but not for null, which would fail at the Select below. Without
        // lines, Since is the whole message and is set at 30 in the ink colour; otherwise it
        // closes the letter as a small note.
        var isOnlyText = reunion.Lines is [];
        var since = isOnlyText ? Paragraph(reunion.Since, 30, brand.Ink) : Paragraph(reunion.Since, Small, brand.Soft);
        var name = Paragraph(reunion.Name, 52, brand.Ink, font: "serif", spacing: 1.1f);
        var caption = OneLine("^meet_asks", Body, brand.Accent);
        var layout = new LayoutGroup { Spacing = 20, Top = 56, Bottom = 16 };
        // The layout group stacks the children in this order, 20 apart. Texts of unknown length
        // get the letter's width and a height of 0, as their height depends on how they wrap.
        return new SceneObject("letter").With(layout).At(0, 0, LetterWidth, 0).WithChildren(
        [
            Logo("meetagain").At(0, 0, 235, 60),
            name.At(0, 0, LetterWidth, 0),
            caption.At(0, 0, LetterWidth, 30),
            .. reunion.Lines.Select(line => MakeLine(line).At(0, 0, LetterWidth, 0).Object),
            Block(amber).At(0, 0, 64, 4),
            since.At(0, 0, LetterWidth, 0),
        ]);
    }

    /// <summary>Makes a line of the letter. Clues are larger than the other lines.</summary>
    static MultiplyText MakeLine(string text)
    {
        // Clue.In returns an empty text if the line has no clue. The test must use the raw text,
        // before it becomes a Passage.
        var isClue = Clue.In(text) != "";
        var size = isClue ? 38 : 26;
        var font = isClue ? "serif" : "sans";
        return ClueParagraph(new Passage(text), brand, size, spacing: 1.3f, font: font);
    }
}
