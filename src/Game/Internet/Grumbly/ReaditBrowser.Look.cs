/*
 * Builds the Grumbly site as a tree of scene objects: a yellow head, the subject, a stack for the
 * grumbles, the page buttons and a side box. Look creates the component first, because Subject and
 * PageButtons read its board and PageButtons stores widgets in its fields, and attaches it to the
 * finished site at the end. RefreshBtn matches those widgets to crtPage, so it can only run after
 * PageButtons.
 */
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class ReaditBrowser
{
    /// <summary>
    /// Internal because the cards of the grumbles are laid out by it too. With the gap and the side
    /// box, the columns take 770 + 40 + 300 = 1110.
    /// </summary>
    internal const float MainWidth = 770;
    const float SideWidth = 300, Gap = 40, ButtonSize = 46;

    internal static readonly Palette Brand = new(Ground: new(0xFFF4F1E6), Sheet: new(0xFFFFFFFF), Line: new(0xFFD9D3BF), Ink: new(0xFF17130A), Soft: new(0xFF686150), Accent: new(0xFF17130A));
    internal static readonly SKColor Yellow = new(0xFFFFCF33);

    /// <summary>
    /// These start as null because the component exists before its widgets. Look sets grumbles at
    /// once and scroll when the site is built; PageButtons sets the rest.
    /// </summary>
    SceneObject grumbles = null!, numberBox = null!;
    Button btnLeft = null!, btnRight = null!;
    ScrollView scroll = null!;

    [Pages<GrumblyPage>]
    static SceneObject Look(string path)
    {
        // Cuts the eight characters of the prefix, so "Browser/reviews" reads "reviews". A shorter
        // path throws.
        var page = new ReaditBrowser { board = WindowFile.Read<GrumblyPage>(Resources.Root, path["Browser/".Length..]), grumbles = Stack(MainWidth, 10) };
        var notice = WebNotice(Brand, "^grumbly_full", "^grumbly_close");
        void ShowNotice() => notice.Active = true;

        var head = new Panel { Color = Yellow }.At(0, 0, 0, 84).WithChildren(Logo("grumbly").FromLeft(64, 245, 70),
            QuietButton("^grumbly_login", ShowNotice, brand: Brand).Name("btnLogin").FromRight(236, 150, 46),
            BlackButton("^grumbly_register", ShowNotice).Name("btnRegister").FromRight(64, 160, 46)).Object;
        var main = Stack(MainWidth, 18, page.Subject(), page.grumbles, page.PageButtons());
        var columns = Beside(Gap, main, BestGrumble());
        var site = WebPage(Brand, head, spacing: 0, [columns], top: 36);
        // Throws if the site contains no scroll view.
        page.scroll = site.GetBelow<ScrollView>().First();
        return site.With(page).WithChildren(notice);
    }

    static Button BlackButton(string text, Action action)
    {
        var button = MainButton(text, action, brand: Brand);
        button.Object.Get<Panel>()!.Radius = 0;
        return button;
    }

    SceneObject Subject()
    {
        // Without a picture the text starts at 0 and has the full width. With one it starts at
        // 128, which is 104 for the picture and 24 of space, and 642 remain.
        var face = board.Picture == "" ? null : VorlaResources.instance.LoadAvatar(board.Picture);
        var textLeft = face is null ? 0 : 128;
        var subject = Group("subject",
            Paragraph(board.Title, 36, Brand.Ink, bold: true, spacing: 1.05f).FromTopLeft(textLeft, 8, MainWidth - textLeft, 0),
            OneLine(board.Line, Body, Brand.Soft).FromBottomLeft(textLeft, 6, MainWidth - textLeft, 32)).At(0, 0, MainWidth, 112);
        return face is null ? subject : subject.WithChildren(new Image { Sprite = face, Framing = Framing.Cover }.FromLeft(0, 104, 104));
    }

    /// <summary>Creates the box beside the grumbles, with the best one so far.</summary>
    static SceneObject BestGrumble() =>
        Block(Brand.Ink).Name("best").Object.With(new LayoutGroup { Left = 24, Right = 24, Top = 22, Bottom = 26, Spacing = 14 }).At(0, 0, SideWidth, 0).WithChildren(
        Paragraph("^grumbly_best", Small, Yellow, bold: true).At(0, 0, SideWidth - 48, 0),
        Paragraph("^grumbly_best1", 26, SKColors.White, bold: true, spacing: 1.2f).At(0, 0, SideWidth - 48, 0),
        Paragraph("^grumbly_best2", Small, new(0xFFC9C2AC)).At(0, 0, SideWidth - 48, 0));

    // --- pages -------------------------------------------------------------------------------------------------

    SceneObject PageButtons()
    {
        // The actions read crtPage when clicked, not when made, so the same two buttons serve all
        // pages.
        btnLeft = IconButton("chevron-left", () => GoTo(crtPage - 1), ButtonSize, Brand.Ink, Brand).Name("btnLeft");
        btnRight = IconButton("chevron-right", () => GoTo(crtPage + 1), ButtonSize, Brand.Ink, Brand).Name("btnRight");
        // Each square keeps its own i for the click, counted from 0, and shows i + 1.
        numberBox = Row(6, Enumerable.Range(0, pageNum).Select(i =>
            new SceneObject("readpage").With(new Panel { Border = Brand.Ink }).OnClick(() => GoTo(i)).At(0, 0, ButtonSize, ButtonSize)
                .WithChildren(Label($"{i + 1}", Body, Brand.Ink, TextAlign.Center, bold: true, wrap: false).Fill())));
        var row = Row(6, btnLeft.Object, numberBox, btnRight.Object).At(0, 0, MainWidth, ButtonSize);
        row.Active = pageNum > 1;
        return row;
    }

    void RefreshBtn()
    {
        (btnLeft.Interactable, btnRight.Interactable) = (crtPage > 0, crtPage < pageNum - 1);
        // Child i stands for page i, as PageButtons adds them in that order. Another child in this
        // box would shift the colours.
        for (var i = 0; i < numberBox.Children.Count; i++)
            numberBox.Children[i].Get<Panel>()!.Color = i == crtPage ? Yellow : Brand.Sheet;
    }
}
