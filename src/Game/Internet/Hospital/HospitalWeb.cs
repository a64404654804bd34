using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The site of Phax General Hospital, with a search for patients.</summary>
public sealed class HospitalWeb : Component, IHasPages
{
    const float Breadth = 1040;

    static readonly Palette brand = new(Ground: new(0xFFFFFFFF), Sheet: new(0xFFF1F6F9), Line: new(0xFFC9DAE4), Ink: new(0xFF15324A), Soft: new(0xFF4F6B7E), Accent: new(0xFF1B65A3));
    static readonly SKColor blue = new(0xFF1F6FB2), green = new(0xFF237C5D), amber = new(0xFF9A6408), red = new(0xFFC8475A);
    static readonly SKColor[] wardColors = [blue, green, amber, red];

    DragInputField searchInput = null!;
    Text noResult = null!;
    SceneObject webIndex = null!, webSearch = null!, searchContent = null!;

    /// <summary>Searches for a patient. The name must be spelled as on the bracelet, spaces included.</summary>
    void SearchResult()
    {
        if (searchInput.Content == "") { searchInput.ExplainInput(); return; }
        var isPatient = searchInput.Content.Equals(I18N.Say("^c3_hospital_patient"), StringComparison.OrdinalIgnoreCase);
        searchInput.Init();     // empties the field
        if (isPatient) ShowPatient(); else searchInput.MarkWrong(noResult);
    }

    void IHasPages.ShowPageWith(string[] clues) => ShowPatient();

    void ShowPatient()
    {
        searchContent.DestroyChildren();
        Templates.Create("Browser/hospital_searchform02", searchContent);
        ShowSection(webSearch);
    }

    void BakIndex()
    {
        ShowSection(webIndex);
        searchContent.DestroyChildren();
    }

    /// <summary>Shows the start page or the search result, scrolled to the top.</summary>
    void ShowSection(SceneObject part)
    {
        (webIndex.Active, webSearch.Active) = (part == webIndex, part == webSearch);
        foreach (var view in Object.GetBelow<ScrollView>()) view.ScrollToTop();
    }

    // --- looks -------------------------------------------------------------------------------------------------

    [Template("Browser/" + SiteName.Hospital)]
    static SceneObject Look()
    {
        var page = new HospitalWeb
        {
            searchInput = DropField("^hospital_field", brand: brand).Name("searchInput"),
            noResult = OneLine("^hospital_none", Body, amber, bold: true).Name("noResult").Hide(),
            searchContent = Stack(Breadth, 0),
        };
        var cross = Group("cross",
            Block(red).At(0, 0, 14, 44),
            Block(red).At(0, 0, 44, 14));
        var head = new Panel { Color = brand.Ground }.At(0, 0, 0, 92).WithChildren(
            cross.FromLeft(124, 0, 0),
            OneLine("^hospital_name", 32, brand.Ink, bold: true).FromLeft(166, 800, 48),
            Block(brand.Accent).AlongBottom(height: 4)).Object;
        page.webIndex = new SceneObject("webIndex").With(new LayoutGroup { CrossAlign = 0.5f, Spacing = 32 }).At(0, 0, PageBreadth, 0).WithChildren(
            Picture("Browser/hospital_lines", Framing.Cover).At(0, 0, PageBreadth, 300),
            OneLine("^hospital_line", Body, brand.Soft).At(0, 0, Breadth, 32),
            page.SearchForm(),
            Row(20, Enumerable.Range(0, 4).Select(Ward)).At(0, 0, Breadth, 64));
        page.webSearch = new SceneObject("webSearch").With(new LayoutGroup { Spacing = 20, Top = 36 }).At(0, 0, Breadth, 0).WithChildren(
            Button("^hospital_back", page.BakIndex, "back", brand).Name("bakIndex").At(0, 0, 300, 52),
            page.searchContent).Hide();
        return WebPage(brand, head, spacing: 0, [page.webIndex, page.webSearch], top: 0).With(page);
    }

    SceneObject SearchForm() =>
        new Panel { Color = brand.Sheet, Border = brand.Line, TakesPointer = false }.Name("find").At(0, 0, Breadth, 236).WithChildren(
        OneLine("^hospital_find", 32, brand.Ink, bold: true).FromTopLeft(36, 24, 700, 46),
        OneLine("^hospital_rule", Body, brand.Soft).FromTopLeft(36, 72, 900, 32),
        searchInput.FromTopLeft(36, 120, 700, 60),
        MainButton("^hospital_search", SearchResult, "search", brand).Name("searchBtn").FromTopLeft(752, 120, 190, 60),
        noResult.FromBottomLeft(36, 12, 900, 36)).Object;

    /// <summary>Creates the name of a ward, drawn like a stop on the plan above: a line with a numbered circle.</summary>
    static SceneObject Ward(int i) => Group("ward", Block(wardColors[i]).FromLeft(0, 60, 12),
        Block(wardColors[i], 24).FromLeft(36, 48, 48).WithChildren(Label($"{i + 1}", 26, SKColors.White, TextAlign.Center, bold: true, wrap: false).Fill()),
        Label($"^hospital_ward{i + 1}", Body, brand.Ink).Fill(left: 98)).At(0, 0, 245, 64);

    [Sample("Browser/hospital_searchform02")]
    static void Found()
    {
        Samples.OpenBrowser().AddNewPanel(SiteName.Hospital, "hospital", "hospital.nine");
        Samples.Wait(1);
        var page = Windows.Find<NewBrowserDialog>()!.currenttab!.Page.Get<HospitalWeb>()!;
        page.searchInput.SetContent(I18N.Say("^c3_hospital_patient"), isEntered: true);
        page.SearchResult();
    }

    /// <summary>Creates the patient's record, which looks like the chart at the foot of a bed.</summary>
    [Template("Browser/hospital_searchform02")]
    static SceneObject PatientRecord()
    {
        const float textWidth = Breadth - 96;
        var wardColor = wardColors[4 - 1];      // the text says ward 4
        return new Panel { Color = brand.Ground, Border = brand.Line, TakesPointer = false }.Object.With(new LayoutGroup { Left = 56, Right = 40, Top = 32, Bottom = 40, Spacing = 18 }).At(0, 0, Breadth, 0).WithChildren(
            [Block(wardColor).AlongLeft(width: 14).Object.With(new LayoutIgnored()), OneLine("^hospital_patient", Small, brand.Soft, font: "mono").At(0, 0, textWidth, 26),
            OneLine("^c3_hospital_patient", 44, brand.Ink, bold: true).At(0, 0, textWidth, 60),
            OneLine("^c3_hospital_ward", 24, wardColor, bold: true).At(0, 0, textWidth, 36), Rule(brand.Line).At(0, 0, textWidth, 1),
            ClueParagraph(new("^c3_hospital_record"), brand, 26).At(0, 0, textWidth, 0),
            OneLine("^hospital_found", 26, brand.Ink, bold: true).At(0, 0, textWidth, 40),
            .. Passages([new("c3_things", Kind: PassageKind.Picture), new("^c3_hospital_things")], brand, 680, "Image/"),
            Paragraph("^c3_hospital_note", 28, brand.Accent, font: "serif").At(0, 0, textWidth, 0), Rule(brand.Line).At(0, 0, textWidth, 1),
            Paragraph("^c3_hospital_phone", Body, brand.Soft).At(0, 0, textWidth, 0)]);
    }
}
