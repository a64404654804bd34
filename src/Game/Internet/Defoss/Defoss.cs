/*
 * Runs a brochure site of three pages that slide sideways below a fixed bar. Field initializers
 * make the pages, and the constructor sets them in a row and adds the bar with its arrows and page
 * number. The arrows and ShowPageWith, which looks for a page with given clues, both go through
 * Turn. Turn alone changes pageNumber, moves the row and has ShowPage update the bar, so number,
 * position and arrows stay in step.
 */
using static Game.Theme;

namespace Game;

/// <summary>The site of Defoss, which rents out friendly voices: a brochure with three pages.</summary>
public sealed class Defoss : Component, IHasPages
{
    const float BarHeight = 84, TurnTime = 0.2f;

    static readonly Palette brand = new(Ground: new(0xFFFBF3E8), Sheet: new(0xFFFFFFFF), Line: new(0xFFE3CDB8),
        Ink: new(0xFF3A0F1D), Soft: new(0xFF7C5560), Accent: new(0xFF7A2440));
    static readonly Palette nightBrand = new(Ground: new(0xFF3A0F1D), Sheet: new(0xFF4A1426), Line: new(0xFF8C3043),
        Ink: new(0xFFFFF3E2), Soft: new(0xFFE8BFB0), Accent: new(0xFFF2C36B));

    /// <summary>The pages, side by side.</summary>
    readonly SceneObject pages = Group("listBox", MakePitch(), MakeManager(), MakeJoin());
    readonly Button leftArrow;
    readonly Button rightArrow;
    /// <summary>
    /// Empty until Started calls ShowPage.
    /// </summary>
    readonly Text pageIndicator = OneLine("", Body, brand.Ink, TextAlign.Center, font: "serif");

    /// <summary>
    /// Counted from 1 and kept within 1 to PageCount by Turn. The row starts unmoved, which matches
    /// page 1.
    /// </summary>
    int pageNumber = 1;
    /// <summary>
    /// True from the start of a slide until its end; Turn does nothing meanwhile.
    /// </summary>
    bool isSliding;

    /// <summary>
    /// Taken from the row itself, so another page added to the group is counted, placed and
    /// reachable without further changes.
    /// </summary>
    int PageCount => pages.Children.Count;

    [Template("Browser/" + SiteName.Defoss)]
    Defoss()
    {
        leftArrow = MakeArrow("chevron-left", () => Turn(-1));
        rightArrow = MakeArrow("chevron-right", () => Turn(1));
        // Page i starts at i * PageBreadth. Clipping keeps a page's content, such as a picture
        // that covers its frame, from reaching into the next page.
        foreach (var (i, sheet) in pages.Children.Index())
            sheet.ClipChildren().AlongLeft(left: i * PageBreadth, width: PageBreadth);
        var head = new Panel { Color = brand.Sheet }.WithChildren(
            Logo("defoss").FromLeft(40, 213, 64),
            OneLine("^defoss_hours", Small, brand.Soft, TextAlign.Right).FromRight(260, 560, 28),
            leftArrow.Name("leftBtn").FromRight(168),
            pageIndicator.Name("page").FromRight(96, 64, 40),
            rightArrow.Name("rightBtn").FromRight(40));
        Object.With(new Panel { Color = brand.Ground });
        this.Name("defoss").WithChildren(
            Group("sheets", pages.Fill()).Fill(top: BarHeight),
            head.AlongTop(height: BarHeight));
    }

    static Button MakeArrow(string icon, Action turn)
    {
        var arrow = IconButton(icon, turn, 48, brand.Accent, brand);
        // The border is set on the button's panel afterwards, so the button must have a Panel.
        arrow.Object.Get<Panel>()!.Border = brand.Line;
        return arrow;
    }

    protected override void Started() => ShowPage();

    void ShowPage()
    {
        pageIndicator.SetText($"{pageNumber}/{PageCount}");
        // On page 1 of 3 only the right arrow works, on page 2 both, and on page 3 only the left
        // one.
        leftArrow.Interactable = pageNumber > 1;
        rightArrow.Interactable = pageNumber < PageCount;
    }

    /// <param name="by">Number of pages to move; negative to go back.</param>
    void Turn(int by)
    {
        var newPage = pageNumber + by;
        var exists = newPage >= 1 && newPage <= PageCount;
        // A turn during a slide is dropped, not queued: pages.X would then lie between two pages,
        // and a target reckoned from it would leave the row out of place. A page outside the range
        // is ignored too.
        if (isSliding || !exists) return;
        // Set before the move starts, so that the callback at the end of the slide is what clears
        // it.
        isSliding = true;
        pageNumber = newPage;
        // The row moves against the direction of reading: one page forward shifts it left by
        // PageBreadth, and going back shifts it right.
        pages.MoveTo(pages.X - by * PageBreadth, pages.Y, TurnTime).Then(() => isSliding = false);
        ShowPage();
    }

    /// <summary>
    /// Goes to the first page on which one of the clues is marked, and stays put if there is none.
    /// </summary>
    void IHasPages.ShowPageWith(string[] clues)
    {
        var index = pages.Children.ToList().FindIndex(page => IHasPages.IsAnyMarked(page, clues));
        if (index < 0) return;
        var number = index + 1;     // pages are counted from 1
        // The distance may be more than one page: from page 1 to page 3 it is 2, covered in a
        // single slide of the same duration.
        Turn(by: number - pageNumber);
    }

    /// <summary>
    /// Static like the other page makers, because the initializer of the pages field calls it and
    /// cannot use the instance. The picture fills the page, so the texts take the light ink of the
    /// night palette, except the motto, which is dark.
    /// </summary>
    static SceneObject MakePitch()
    {
        var title = Paragraph("^defoss_label01", 68, nightBrand.Ink, font: "serif", spacing: 1.05f);
        var text = Paragraph("^defoss_label02", 26, nightBrand.Ink);
        var motto = OneLine("^defoss_label03", Title, new(0xFF4A1426), TextAlign.Center, font: "serif");
        return Group("pitch",
            Picture("Browser/defoss_chairs", Framing.Cover).Fill(),
            title.FromTopLeft(72, 112, 860, 0),
            text.FromTopLeft(72, 214, 700, 0),
            motto.AlongBottom(bottom: 6, height: 56));
    }

    static SceneObject MakeManager()
    {
        // The left edge shared by the texts, 70 beyond the picture's width of 620.
        const float textX = 690;
        var position = OneLine("^defoss_label10", 26, nightBrand.Soft);
        var name = ClueParagraph(new Passage("^defoss_label11"), nightBrand, 64, 1.1f, font: "serif");
        return new Panel { Color = nightBrand.Ground }.Name("manager").WithChildren(
            Picture("Browser/defoss_office", Framing.Cover).AlongLeft(width: 620),
            position.Pin(0, 0.5f).At(textX, 170, 480, 40),
            name.Name("txt_name").Pin(0, 0.5f).At(textX, 100, 500, 0),
            Paragraph("^defoss_label12", 30, nightBrand.Ink, font: "serif").Pin(0, 0.5f).At(textX, -10, 470, 0),
            MakeQuota().Pin(0, 0.5f).At(textX, -160, 470, 0));
    }

    /// <summary>
    /// Makes the framed quota. The layout gives the text its margins, and the frame does not take
    /// the pointer.
    /// </summary>
    static SceneObject MakeQuota()
    {
        var frame = new Panel { Color = nightBrand.Sheet, Border = nightBrand.Accent, Radius = 4, TakesPointer = false };
        var layout = new LayoutGroup { Stretches = true, Left = 24, Right = 24, Top = 15, Bottom = 17 };
        return frame.Object.With(layout).WithChildren(Paragraph("^c1_defoss_quota", Body, nightBrand.Accent));
    }

    static SceneObject MakeJoin()
    {
        const float textX = 72;
        var title = Paragraph("^defoss_label14", 68, brand.Accent, font: "serif", spacing: 1.05f);
        // Like the manager's name, the address is a ClueParagraph, while the texts around it are
        // plain paragraphs.
        var address = ClueParagraph(new Passage("^defoss_label141"), brand, 32, 1.4f);
        return new Panel { Color = brand.Ground }.Name("join").WithChildren(
            Picture("Browser/defoss_mugs", Framing.Cover).AlongRight(width: 560),
            title.Pin(0, 0.5f).At(textX, 190, 560, 0),
            address.Name("txt_mail").Pin(0, 0.5f).At(textX, 70, 560, 0),
            Paragraph("^defoss_label142", Body, brand.Soft).Pin(0, 0.5f).At(textX, -110, 520, 0));
    }
}
