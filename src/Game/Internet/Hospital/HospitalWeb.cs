/*
 * Holds two pages in one site, a start page with a search and a page for the patient's record, and
 * shows one of them at a time. SearchResult compares what was entered with the patient's name in
 * the current language: a match goes on to ShowPatient, anything else shows noResult. ShowPatient
 * makes the record anew from its template, and ShowPageWith gets there without a search. Both
 * directions end in ShowSection, which switches the pages and scrolls up. The constructor builds
 * the two pages once, with the record page hidden.
 */
using static Game.Theme;

namespace Game;

/// <summary>The site of Phax General Hospital, with a search for patients.</summary>
public sealed class HospitalWeb : Component, IHasPages
{
    const float Breadth = 1040;

    static readonly Palette brand = new(Ground: new(0xFFFFFFFF), Sheet: new(0xFFF1F6F9), Line: new(0xFFC9DAE4),
        Ink: new(0xFF15324A), Soft: new(0xFF4F6B7E), Accent: new(0xFF1B65A3));
    static readonly SKColor blue = new(0xFF1F6FB2), green = new(0xFF237C5D), amber = new(0xFF9A6408), red = new(0xFFC8475A);
    /// <summary>
    /// The order matters: the position gives a ward its number and its name, and MakeRecord takes
    /// the last colour for the patient's ward.
    /// </summary>
    static readonly SKColor[] wardColors = [blue, green, amber, red];

    readonly SceneObject startPage;
    /// <summary>
    /// Made before the constructor runs, so MakeSearchForm only has to place it. SearchResult reads
    /// it later.
    /// </summary>
    readonly DragInputField searchInput = DropField("^hospital_field", brand: brand);
    /// <summary>
    /// MakeSearchForm places it hidden, and SearchResult hands it to MarkWrong after a wrong name.
    /// </summary>
    readonly Text noResult = OneLine("^hospital_none", Body, amber, bold: true);

    /// <summary>The page with the patient's record.</summary>
    readonly SceneObject recordPage;
    /// <summary>
    /// Stays in place below the back button; only its contents are made and destroyed with each
    /// visit.
    /// </summary>
    readonly SceneObject patientRecord = Stack(Breadth, 0);

    /// <summary>
    /// Goes through the real search instead of opening the record directly. The name comes from the
    /// same key that SearchResult compares with, so it matches in any language.
    /// </summary>
    [Sample("Browser/hospital_searchform02")]
    static void Found()
    {
        Samples.OpenBrowser().OpenPage(SiteName.Hospital, "hospital", "hospital.nine");
        Samples.Wait(1);
        // Relies on the browser being open at this site; otherwise one of these lookups fails with
        // an exception.
        var page = Windows.Find<NewBrowserDialog>()!.currenttab!.Page.Get<HospitalWeb>()!;
        page.searchInput.SetContent(I18N.Say("^c3_hospital_patient"), isEntered: true);
        page.SearchResult();
    }

    [Template("Browser/" + SiteName.Hospital)]
    HospitalWeb()
    {
        startPage = MakeIndex();
        var backButton = Button("^hospital_back", ShowStartPage, "back", brand);
        var layout = new LayoutGroup { Spacing = 20, Top = 36 };
        // Hidden from the start, so that the site opens with the search.
        recordPage = new SceneObject("webSearch").With(layout).At(0, 0, Breadth, 0).Hide().WithChildren(
            backButton.Name("bakIndex").At(0, 0, 300, 52),
            patientRecord);
        this.BuildWebPage(brand, MakeHead().AlongTop(height: 92), spacing: 0, [startPage, recordPage], top: 0);
    }

    /// <summary>Searches for a patient. The name must be spelled as on the bracelet, spaces included.</summary>
    void SearchResult()
    {
        // An empty field counts as a question, not as a wrong name: the player gets an explanation
        // and noResult isn't used.
        if (searchInput.Content == "")
        {
            searchInput.ExplainInput();
            return;
        }
        // Only upper and lower case are ignored. For a name "A B", "a b" is found but "AB" is not.
        // The result is kept in a variable because the field is cleared before it is used.
        var isPatient = searchInput.Content.Equals(I18N.Say("^c3_hospital_patient"), StringComparison.OrdinalIgnoreCase);
        searchInput.Clear();
        if (isPatient) ShowPatient();
        else searchInput.MarkWrong(noResult);
    }

    /// <summary>
    /// Opens the record without asking for the name. The clues make no difference, as the site has
    /// just one record.
    /// </summary>
    void IHasPages.ShowPageWith(string[] clues) => ShowPatient();

    void ShowPatient()
    {
        // Removes an earlier record first, or a second call would stack two of them. The new one
        // comes from MakeRecord, found by the name of its template.
        patientRecord.DestroyChildren();
        Templates.Create("Browser/hospital_searchform02", patientRecord);
        ShowSection(recordPage);
    }

    /// <summary>Returns from a patient's record to the start page.</summary>
    void ShowStartPage()
    {
        // Switches first, so the record is already out of sight when its contents are destroyed.
        ShowSection(startPage);
        patientRecord.DestroyChildren();
    }

    /// <summary>Shows the start page or the search result, scrolled to the top.</summary>
    void ShowSection(SceneObject part)
    {
        // Compares references, so part must be one of the two fields; any other object would hide
        // both pages.
        startPage.Active = part == startPage;
        recordPage.Active = part == recordPage;
        foreach (var view in Object.GetBelow<ScrollView>()) view.ScrollToTop();
    }

    // --- start page --------------------------------------------------------------------------------------------

    static SceneObject MakeHead()
    {
        // An upright bar and a level one at the same position, which cross within a square of 44.
        var cross = Group("cross",
            Block(red).At(0, 0, 14, 44),
            Block(red).At(0, 0, 44, 14));
        return new Panel { Color = brand.Ground }.WithChildren(
            cross.FromLeft(102, 44, 44),
            OneLine("^hospital_name", 32, brand.Ink, bold: true).FromLeft(166, 800, 48),
            Block(brand.Accent).AlongBottom(height: 4));
    }

    SceneObject MakeIndex()
    {
        // Each ward is 245 wide, so four of them with three spaces of 20 take 980 + 60 = 1040,
        // exactly Breadth. A fifth colour would need narrower wards, and a text for its name.
        var wards = Row(20, wardColors.Select(MakeWard));
        var layout = new LayoutGroup { CrossAlign = 0.5f, Spacing = 32 };
        return new SceneObject("webIndex").With(layout).At(0, 0, PageBreadth, 0).WithChildren(
            Picture("Browser/hospital_lines", Framing.Cover).At(0, 0, PageBreadth, 300),
            OneLine("^hospital_line", Body, brand.Soft).At(0, 0, Breadth, 32),
            MakeSearchForm().At(0, 0, Breadth, 236),
            wards.At(0, 0, Breadth, 64));
    }

    /// <summary>
    /// Places the field and the message that the component already holds, so it can be called only
    /// once for each site. The button starts at 752, which is 16 after the end of the field at 36 +
    /// 700.
    /// </summary>
    SceneObject MakeSearchForm()
    {
        const float left = 36;
        var title = OneLine("^hospital_find", 32, brand.Ink, bold: true);
        var rule = OneLine("^hospital_rule", Body, brand.Soft);
        var searchButton = MainButton("^hospital_search", SearchResult, "search", brand);
        return BorderedSheet(brand).Name("find").WithChildren(
            title.FromTopLeft(left, 24, 700, 46),
            rule.FromTopLeft(left, 72, 900, 32),
            searchInput.Name("searchInput").FromTopLeft(left, 120, 700, 60),
            searchButton.Name("searchBtn").FromTopLeft(752, 120, 190, 60),
            noResult.Name("noResult").FromBottomLeft(left, 12, 900, 36).Hide());
    }

    /// <summary>Makes the name of a ward, drawn like a stop on the plan above: a line with a numbered circle.</summary>
    static SceneObject MakeWard(SKColor color, int index)
    {
        // The bar ends at 60, the centre of the circle, which runs from 36 to 84; a radius of half
        // its size makes it round. Index 3 gives the number 4 and the text "^hospital_ward4".
        var number = OneLine($"{index + 1}", 26, SKColors.White, TextAlign.Center, bold: true);
        return Group("ward",
            Block(color).FromLeft(0, 60, 12),
            Block(color, radius: 24).FromLeft(36, 48, 48).WithChildren(number.Fill()),
            Label($"^hospital_ward{index + 1}", Body, brand.Ink).Fill(left: 98)).At(0, 0, 245, 64);
    }

    // --- record ------------------------------------------------------------------------------------------------

    /// <summary>Makes the patient's record, which looks like the chart at the foot of a bed.</summary>
    [Template("Browser/hospital_searchform02")]
    static SceneObject MakeRecord()
    {
        // Leaves 1040 - 56 - 40 = 944 for the rows.
        const float left = 56, right = 40, width = Breadth - left - right;
        var wardColor = wardColors[^1];      // the text names the last ward
        // The layout skips this stripe, so it takes no row of its own. Its 14 fit into the left
        // margin of 56, clear of the text.
        var edge = Block(wardColor).Object.With(new LayoutIgnored());
        var caption = OneLine("^hospital_patient", Small, brand.Soft, font: "mono");
        var name = OneLine("^c3_hospital_patient", 44, brand.Ink, bold: true);
        var ward = OneLine("^c3_hospital_ward", 24, wardColor, bold: true);
        var record = ClueParagraph(new Passage("^c3_hospital_record"), brand, 26);
        var foundTitle = OneLine("^hospital_found", 26, brand.Ink, bold: true);
        // The picture of the things comes before the text about them, and Passages is given both
        // at once to be spread between the rows.
        Passage[] things = [new("c3_things", Kind: PassageKind.Picture), new("^c3_hospital_things")];
        var note = Paragraph("^c3_hospital_note", 28, brand.Accent, font: "serif");
        var telephone = Paragraph("^c3_hospital_phone", Body, brand.Soft);

        var paper = new Panel { Color = brand.Ground, Border = brand.Line, TakesPointer = false };
        var layout = new LayoutGroup { Left = left, Right = right, Top = 32, Bottom = 40, Spacing = 18 };
        return PageCard(paper, Breadth, layout,
        [
            edge.AlongLeft(width: 14),
            caption.At(0, 0, width, 26),
            name.At(0, 0, width, 60),
            ward.At(0, 0, width, 36),
            Rule(brand.Line).At(0, 0, width, 1),
            record.At(0, 0, width, 0),
            foundTitle.At(0, 0, width, 40),
            .. Passages(things, brand, 680, "Image/"),
            note.At(0, 0, width, 0),
            Rule(brand.Line).At(0, 0, width, 1),
            telephone.At(0, 0, width, 0),
        ]);
    }
}
