/*
 * Lays out a brochure site: a bar across the top and, below it, three pages side by side in
 * listBox. Look creates the component, places the pages and fills the fields for the arrows and
 * the page number. Those fields must be set before ShowPage runs, since it writes to all three.
 * The arrows pass -1 or 1 to Turn, and ShowPage makes the bar agree with crtPage and allPage.
 */
using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class Defoss
{
    const float BarHeight = 84;

    /// <summary>
    /// The light colours serve the bar and the last page; the dark ones below serve the manager's
    /// page and the words on the first page's picture.
    /// </summary>
    static readonly Palette brand = new(Ground: new(0xFFFBF3E8), Sheet: new(0xFFFFFFFF), Line: new(0xFFE3CDB8), Ink: new(0xFF3A0F1D), Soft: new(0xFF7C5560), Accent: new(0xFF7A2440));
    static readonly Palette nightBrand = new(Ground: new(0xFF3A0F1D), Sheet: new(0xFF4A1426), Line: new(0xFF8C3043), Ink: new(0xFFFFF3E2), Soft: new(0xFFE8BFB0), Accent: new(0xFFF2C36B));

    /// <summary>
    /// These start as null because Look, not a constructor, assigns them.
    /// </summary>
    SceneObject listBox = null!;
    Button leftBtn = null!, rightBtn = null!;
    Text page = null!;

    [Template("Browser/" + SiteName.Defoss)]
    static SceneObject Look()
    {
        // The order of these calls is the order of the pages from left to right.
        var site = new Defoss { listBox = Group("listBox",
            Pitch(),
            Manager(),
            Join()) };
        // The pages lie side by side, each as high as the site.
        for (var i = 0; i < site.listBox.Children.Count; i++)
        {
            var sheet = site.listBox.Children[i];
            // The anchors hold a page to the full height of its parent, which is why At gets a
            // height of 0 below.
            sheet.AnchorMin = new(0.5f, 0);
            sheet.AnchorMax = new(0.5f, 1);
            // Page 0 lies at 0, page 1 one PageBreadth to the right and page 2 two, so neighbours
            // touch without overlapping.
            sheet.At(i * PageBreadth, 0, PageBreadth, 0);
            sheet.ClipRadius = 0;
        }
        // The arrows are made after the site object because their actions call Turn on it.
        site.leftBtn = Arrow("chevron-left", () => site.Turn(-1)).Name("leftBtn");
        site.rightBtn = Arrow("chevron-right", () => site.Turn(1)).Name("rightBtn");
        site.page = OneLine("", Body, brand.Ink, TextAlign.Center, font: "serif").Name("page");
        var head = new Panel { Color = brand.Sheet }.AlongTop(height: BarHeight).WithChildren(
            Logo("defoss").FromLeft(40, 213, 64),
            OneLine("^defoss_hours", Small, brand.Soft, TextAlign.Right).FromRight(260, 560, 28),
            site.leftBtn.FromRight(168),
            site.page.FromRight(96, 64, 40),
            site.rightBtn.FromRight(40));
        // The pages begin BarHeight below the top, so the bar covers none of them.
        return site.Name("defoss").Object.With(new Panel { Color = brand.Ground }).WithChildren(Group("sheets", site.listBox.Fill()).Fill(top: BarHeight), head);
    }

    static Button Arrow(string icon, Action turn)
    {
        var arrow = IconButton(icon, turn, 48, brand.Accent, brand);
        // The border is set on the button's own panel after it is made; the button must therefore
        // have a Panel.
        arrow.Object.Get<Panel>()!.Border = brand.Line;
        return arrow;
    }

    void ShowPage()
    {
        // Pages are counted from 1. On page 1 of 3 this shows "1/3", with the left arrow off and
        // the right one on; the format "0" leaves out decimals.
        page.SetText($"{crtPage:0}/{allPage:0}");
        (leftBtn.Interactable, rightBtn.Interactable) = (crtPage > 1, crtPage < allPage);
    }

    // --- the three pages ---------------------------------------------------------------------------------------

    static SceneObject Pitch() => Group("pitch", Picture("Browser/defoss_chairs", Framing.Cover).Fill(),
        Paragraph("^defoss_label01", 68, nightBrand.Ink, font: "serif", spacing: 1.05f).FromTopLeft(72, 112, 860, 0),
        Paragraph("^defoss_label02", 26, nightBrand.Ink).FromTopLeft(72, 214, 700, 0),
        OneLine("^defoss_label03", Title, new(0xFF4A1426), TextAlign.Center, font: "serif").AlongBottom(bottom: 6, height: 56));

    static SceneObject Manager()
    {
        // The framed quota does not take the pointer, and its layout sets the margins around the
        // text.
        var quota = new Panel { Color = nightBrand.Sheet, Border = nightBrand.Accent, Radius = 4, TakesPointer = false }.Object
            .With(new LayoutGroup { Stretches = true, Left = 24, Right = 24, Top = 15, Bottom = 17 }).WithChildren(Paragraph("^c1_defoss_quota", Body, nightBrand.Accent));
        // The texts start at 690, which is 70 beyond the picture's width of 620. Their heights are
        // offsets from the middle of the page, so they stay centred if the page's height changes.
        return new Panel { Color = nightBrand.Ground }.Name("manager").WithChildren(Picture("Browser/defoss_office", Framing.Cover).AlongLeft(width: 620).Object,
            OneLine("^defoss_label10", 26, nightBrand.Soft).Pin(0, 0.5f).At(690, 170, 480, 40),
            ClueParagraph(new("^defoss_label11"), nightBrand, 64, 1.1f, font: "serif").Name("txt_name").Pin(0, 0.5f).At(690, 100, 500, 0),
            Paragraph("^defoss_label12", 30, nightBrand.Ink, font: "serif").Pin(0, 0.5f).At(690, -10, 470, 0),
            quota.Pin(0, 0.5f).At(690, -160, 470, 0));
    }

    /// <summary>
    /// The picture keeps to the right edge and the texts to the left, again placed from the middle
    /// of the page's height.
    /// </summary>
    static SceneObject Join() =>
        new Panel { Color = brand.Ground }.Name("join").WithChildren(Picture("Browser/defoss_mugs", Framing.Cover).AlongRight(width: 560).Object,
        Paragraph("^defoss_label14", 68, brand.Accent, font: "serif", spacing: 1.05f).Pin(0, 0.5f).At(72, 190, 560, 0),
        ClueParagraph(new("^defoss_label141"), brand, 32, 1.4f).Name("txt_mail").Pin(0, 0.5f).At(72, 70, 560, 0),
        Paragraph("^defoss_label142", Body, brand.Soft).Pin(0, 0.5f).At(72, -110, 520, 0));
}
