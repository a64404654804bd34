/*
 * Shows a board of grumbles one page at a time. The constructor reads the board, makes the buttons
 * and builds the site around an empty stack, which Started fills through ShowPage. After that,
 * each click on a page button goes through GoTo, which checks the index, keeps it in openPage and
 * calls ShowPage again. The buttons and squares are made once and only change their state, while
 * the cards of the grumbles are destroyed and made anew.
 */
using static Game.Theme;

namespace Game;

/// <summary>The site of Grumbly, where people complain: pages of grumbles, which can quote each other.</summary>
public sealed class ReaditBrowser : Component
{
    internal const float MainWidth = 770;
    const float SideWidth = 300, Gap = 40, ButtonSize = 46;

    internal static readonly Palette Brand = new(Ground: new(0xFFF4F1E6), Sheet: new(0xFFFFFFFF), Line: new(0xFFD9D3BF),
        Ink: new(0xFF17130A), Soft: new(0xFF686150), Accent: new(0xFF17130A));
    internal static readonly SKColor Yellow = new(0xFFFFCF33);

    readonly GrumblyPage board;
    readonly SceneObject grumbles = Stack(MainWidth, 10);
    readonly Button previousButton;
    readonly Button nextButton;
    readonly Panel[] numberSquares;     // behind the page numbers; that of the open page is yellow
    readonly ScrollView scroll;
    /// <summary>
    /// Counted from 0, and from 0 to PageCount - 1 on a board that has grumbles, since GoTo refuses
    /// the rest.
    /// </summary>
    int openPage;

    /// <summary>
    /// 21 grumbles at 7 a page give 27 / 7 = 3 pages, and 7 at 5 a page give 11 / 5 = 2. An empty
    /// board has 0 pages, and PerPage must not be 0.
    /// </summary>
    int PageCount => (board.Grumbles.Length + board.PerPage - 1) / board.PerPage;      // rounded up

    /// <param name="path">"Browser/" and the name of the file with the grumbles.</param>
    [Pages<GrumblyPage>]
    ReaditBrowser(string path)
    {
        // Comes first, because PageCount and the heading need the board. The prefix is cut off, so
        // "Browser/reviews" reads "reviews".
        board = WindowFile.Read<GrumblyPage>(Resources.Root, path["Browser/".Length..]);
        previousButton = IconButton("chevron-left", () => GoTo(openPage - 1), ButtonSize, Brand.Ink, Brand);
        nextButton = IconButton("chevron-right", () => GoTo(openPage + 1), ButtonSize, Brand.Ink, Brand);
        // One square for each page, at the index of the page. They must exist before
        // MakePageButtons, which puts them into the number buttons.
        numberSquares = new Panel[PageCount];
        for (var i = 0; i < PageCount; i++) numberSquares[i] = new Panel { Border = Brand.Ink };
        var notice = WebNotice(Brand, "^grumbly_full", "^grumbly_close");
        var main = Stack(MainWidth, 18,
            MakeSubject().At(0, 0, MainWidth, 112),
            grumbles,
            MakePageButtons().At(0, 0, MainWidth, ButtonSize));
        // The notice is built once and only activated here, so both buttons of the head can share
        // the action.
        var head = MakeHead(showNotice: () => notice.Active = true);
        var columns = Beside(Gap, main, MakeBestGrumble());
        scroll = this.BuildWebPage(Brand, head.AlongTop(height: 84), spacing: 0, [columns], top: 36);
        this.WithChildren(notice);
    }

    /// <param name="showNotice">Called by both buttons. The notice says that the site is full.</param>
    static SceneObject MakeHead(Action showNotice)
    {
        var loginButton = QuietButton("^grumbly_login", showNotice, brand: Brand);
        var registerButton = MainButton("^grumbly_register", showNotice, brand: Brand);
        registerButton.Object.Get<Panel>()!.Radius = 0;
        return new Panel { Color = Yellow }.WithChildren(
            Logo("grumbly").FromLeft(64, 245, 70),
            loginButton.Name("btnLogin").FromRight(236, 150, 46),
            registerButton.Name("btnRegister").FromRight(64, 160, 46));
    }

    /// <summary>Makes the heading: what the grumbles are about, with a picture if there is one.</summary>
    SceneObject MakeSubject()
    {
        const float pictureSize = 104;
        var face = board.Picture == "" ? null : VorlaResources.instance.LoadAvatar(board.Picture);
        // With a picture the text starts at 104 + 24 = 128 and is 642 wide; without one it has all
        // 770.
        var textLeft = face is null ? 0 : pictureSize + 24;
        var subject = Group("subject",
            Paragraph(board.Title, 36, Brand.Ink, bold: true, spacing: 1.05f).FromTopLeft(textLeft, 8, MainWidth - textLeft, 0),
            OneLine(board.Line, Body, Brand.Soft).FromBottomLeft(textLeft, 6, MainWidth - textLeft, 32));
        if (face is null) return subject;
        var picture = new Image { Sprite = face, Framing = Framing.Cover };
        return subject.WithChildren(picture.FromLeft(0, pictureSize, pictureSize));
    }

    static SceneObject MakeBestGrumble()
    {
        var layout = new LayoutGroup { Stretches = true, Left = 24, Right = 24, Top = 22, Bottom = 26, Spacing = 14 };
        return PageCard(Block(Brand.Ink), SideWidth, layout,
            Paragraph("^grumbly_best", Small, Yellow, bold: true),
            Paragraph("^grumbly_best1", 26, SKColors.White, bold: true, spacing: 1.2f),
            Paragraph("^grumbly_best2", Small, new(0xFFC9C2AC))).Name("best");
    }

    /// <summary>
    /// Needs numberSquares to be filled. The whole row is inactive when there is nothing to turn
    /// to, with one page or none.
    /// </summary>
    SceneObject MakePageButtons()
    {
        var numbers = Row(6, numberSquares.Select(MakeNumberButton));
        var row = Row(6, previousButton.Name("btnLeft"), numbers, nextButton.Name("btnRight"));
        row.Active = PageCount > 1;
        return row;
    }

    /// <summary>
    /// Select passes each square with its index, so every button opens its own page and shows a
    /// number one higher. The panel is the very object in numberSquares, which is how ShowPage can
    /// recolour it later.
    /// </summary>
    SceneObject MakeNumberButton(Panel square, int page)
    {
        var number = OneLine($"{page + 1}", Body, Brand.Ink, TextAlign.Center, bold: true);
        return new SceneObject("readpage").With(square).OnClick(() => GoTo(page)).At(0, 0, ButtonSize, ButtonSize)
            .WithChildren(number.Fill());
    }

    protected override void Started() => ShowPage();

    void GoTo(int page)
    {
        // The check is made here for all callers: with 3 pages, -1 and 3 do nothing.
        if (page < 0 || page >= PageCount) return;
        openPage = page;
        ShowPage();
        // The page buttons are below the grumbles, so without this the reader would start at the
        // end of the new page.
        scroll.ScrollTo(0, 0.2f);
    }

    void ShowPage()
    {
        // The old cards must go first, or the new ones would be added below them.
        grumbles.DestroyChildren();
        // With 7 grumbles at 5 a page, page 1 starts at index 5 and Take finds only the last two.
        // Make gets the whole board, since a quote can point to a grumble on another page.
        var firstOnPage = board.PerPage * openPage;
        foreach (var grumble in board.Grumbles.Skip(firstOnPage).Take(board.PerPage))
            grumbles.Add(ReadPinglunList.Make(board, grumble));
        previousButton.Interactable = openPage > 0;
        nextButton.Interactable = openPage < PageCount - 1;
        foreach (var (i, square) in numberSquares.Index()) square.Color = i == openPage ? Yellow : Brand.Sheet;
    }
}
