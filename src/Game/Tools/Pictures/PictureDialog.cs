using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// A window with a picture. The player can search it for details, or search the web for pages with the same picture.
/// </summary>
public sealed class PictureDialog : CustomDialog
{
    const float PageWidth = 1230, PageHeight = 608, Edge = 28, Side = 328, SweepSeconds = 0.8f;

    SearchedPicture picture = null!;
    SceneObject page = null!;
    Text notice = null!;
    Panel searchLine = null!, noticePanel = null!;
    string image = "";
    bool isSearchFinished;

    internal bool HasSearchBegun { get; private set; }

    /// <summary>The window that shows this picture; null if there is none. Pictures are named as in the clues.</summary>
    public static PictureDialog? FindByImage(string image) =>
        Windows.All.Select(window => window.Get<PictureDialog>()).FirstOrDefault(window => window?.image == image);

    /// <summary>Opens the picture, or brings its window to the front.</summary>
    public static PictureDialog Open(string image)
    {
        if (FindByImage(image) is not { } open) return Windows.Open<PictureDialog>(window => window.image = image);
        open.SetFront();
        open.Object.MoveTo(open.DefaultPosition.X, open.DefaultPosition.Y, 0.3f);
        return open;
    }

    [Sample(After = 7)]
    static void Sample() =>
        Open(Samples.Clue(clue => gameManager.dataManager.GetCloseUps(clue.image).Length > 0).image).Delay(1, () => Windows.Find<PictureDialog>()!.SearchInfo());

    [Template("Dialog/picture")]
    static SceneObject Look()
    {
        var window = new PictureDialog { width = 1232, height = 660, page = Group("page").Fill() };
        return Window(window, "^picture_title", icon: "picture", content: [window.page]).At(-240, 0);
    }

    protected override void Started()
    {
        picture = SearchedPicture.Make(image, Desk, new(PageWidth - 3 * Edge - Side, PageHeight - 2 * Edge), Side - 12);
        searchLine = new Panel { Color = Accent, Radius = 2, Shadow = 12, TakesPointer = false };
        searchLine.AlongTop(height: 4).Name("search_line").Hide();
        picture.Picture.Object.ClipRadius = 6;
        notice = Paragraph();
        noticePanel = new Panel { Color = Raised, Border = Accent, Radius = 8 };
        noticePanel.Name("noinforPanel").At(0, 0, Side - 12, 0).Hide();
        noticePanel.Object.With(new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 12, Bottom = 12 }).WithChildren(notice);
        picture.Lines.Add(noticePanel);     // the first line; ShowFound adds the details below it
        page.WithChildren(
            picture.FromLeft(Edge),
            Group("side",
                Button("^picture_detail", SearchInfo, "search").Name("searchInfo").AlongTop(height: 52),
                Button("^picture_same", SearchSame, "tool-browser").Name("searchSame").AlongTop(top: 64, height: 52),
                Scroll(picture.Lines).Fill(top: 144)).FromRight(Edge, Side, PageHeight - 2 * Edge));
        picture.Picture.WithChildren(searchLine);
        picture.ShowFound();
    }

    /// <summary>
    /// Searches the picture for details: a line of light passes over it four times, then
    /// each detail gets its frame. If that was done before, the frames light up at once.
    /// </summary>
    public void SearchInfo()
    {
        if (picture.Places.Length == 0) { ShowNotice("^picture_nothing"); return; }
        // Too tiny for this search: only the tool for picture analysis finds them.
        if (picture.IsForAnalysis) { ShowNotice("^picture_tiny"); return; }
        if (isSearchFinished)
        {
            ShowNotice("^picture_all");
            for (var i = 0; i < picture.Places.Length; i++) picture.Show(i);
            return;
        }
        if (HasSearchBegun) return;
        HasSearchBegun = true;
        noticePanel.Object.Active = false;
        // Saved now, so that closing the window during the search loses nothing.
        for (var i = 0; i < picture.Places.Length; i++) picture.SaveFound(i);
        Run(Search());
    }

    Routine Search()
    {
        searchLine.Object.Active = true;
        var height = picture.Picture.Object.Height;
        for (var i = 0; i < 4; i++)
            yield return searchLine.Object.MoveYTo(i % 2 == 0 ? -height : 0, SweepSeconds).With(Eases.Linear);
        searchLine.Object.Active = false;
        picture.Picture.Object.ClipRadius = null;       // the numbers of the frames may stick out
        gameManager.soundManager.PlaySound(Sounds.BoxesAppear);
        for (var i = 0; i < picture.Places.Length; i++)
        {
            picture.Show(i);
            yield return 0.15f;
        }
        isSearchFinished = true;
    }

    /// <summary>Opens the browser with the pages of this chapter that show the same picture.</summary>
    public void SearchSame()
    {
        var nameInTable = "#" + image;      // how the table of pages writes a picture's name
        var pages = Tables.Pages.Values
            .Where(page => page.pic == nameInTable && page.eventid.ToString() == Chapter.Current.Code)
            .Select(page => page.ID.ToString()).ToArray();
        if (pages.Length == 0) { ShowNotice("^picture_nomatch"); return; }
        Home.computerButtonBox.FrontTool(ComputerButtonBox.Browser);
        Windows.Find<NewBrowserDialog>()?.AddImgSearchItem(pages, picture.Picture.Source);
    }

    void ShowNotice(string words)
    {
        notice.SetText(words);
        noticePanel.Object.Active = true;
        noticePanel.Object.GetAbove<ScrollView>()!.ScrollToTop();
    }
}
