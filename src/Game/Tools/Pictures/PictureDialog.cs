using static Game.Theme;

namespace Game;

/// <summary>A window with a picture. The player can search it for details, or search the web for the same picture.</summary>
public sealed class PictureDialog : CustomDialog
{
    const float PageWidth = 1230, PageHeight = 608, Edge = 28, Side = 328, SweepSeconds = 0.8f;

    readonly string image;
    readonly SearchedPicture picture;
    readonly Panel searchLine = new() { Color = Accent, Radius = 2, Shadow = 12, TakesPointer = false };
    readonly Text notice = Paragraph();
    readonly Panel noticePanel = new() { Color = Raised, Border = Accent, Radius = 8 };
    bool isSearchFinished;

    internal bool HasSearchBegun { get; private set; }

    /// <summary>The window that shows this picture; null if there is none. Pictures are named as in the clues.</summary>
    public static PictureDialog? FindByImage(string image) =>
        Windows.All.Select(window => window.Get<PictureDialog>()).FirstOrDefault(window => window?.image == image);

    /// <summary>Opens the picture, or brings its window to the front.</summary>
    public static PictureDialog Open(string image)
    {
        if (FindByImage(image) is not { } open) return Windows.Open(new PictureDialog(image));
        open.SetFront();
        open.Object.MoveTo(open.DefaultPosition.X, open.DefaultPosition.Y, 0.3f);
        return open;
    }

    [Sample(After = 7)]
    static void Sample()
    {
        var clue = Samples.Clue(clue => gameManager.dataManager.GetCloseUps(clue.image).Length > 0);
        var window = Open(clue.image);
        window.Delay(1, window.SearchInfo);
    }

    [Template("Dialog/picture")]
    static SceneObject Empty() => new PictureDialog(image: "");

    /// <param name="image">The picture's name in the clues.</param>
    PictureDialog(string image)
    {
        this.image = image;
        width = 1232;
        height = 660;
        const float scrollBarWidth = 12, textWidth = Side - scrollBarWidth;
        const float roomWidth = PageWidth - Side - 3 * Edge;        // an edge on the left, between both parts, and on the right
        const float partHeight = PageHeight - 2 * Edge;
        picture = new SearchedPicture(image, Desk, room: new(roomWidth, partHeight), textWidth);
        picture.Picture.Object.ClipChildren(cornerRadius: 6);
        picture.Picture.WithChildren(searchLine.AlongTop(height: 4).Name("search_line").Hide());
        var layout = new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 12, Bottom = 12 };
        noticePanel.Name("noinforPanel").Object.With(layout).WithChildren(notice);
        // The notice is the first line of the list. The descriptions of found details are added below it.
        picture.Lines.Add(noticePanel.At(0, 0, textWidth, 0).Hide());
        var side = Group("side",
            Button("^picture_detail", SearchInfo, "search").Name("searchInfo").AlongTop(height: 52),
            Button("^picture_same", SearchSame, "tool-browser").Name("searchSame").AlongTop(top: 64, height: 52),
            Scroll(picture.Lines).Fill(top: 144));
        Window(this, "^picture_title", icon: "picture", content:
        [
            picture.FromLeft(Edge),
            side.FromRight(Edge, Side, partHeight),
        ]);
        this.At(-240, 0);
    }

    protected override void Started() => picture.ShowFound();

    /// <summary>Searches the picture for details, with a line of light. If that was done before, shows them at once.</summary>
    public void SearchInfo()
    {
        if (picture.Places.Length == 0)
        {
            ShowNotice("^picture_nothing");
            return;
        }
        if (picture.IsForAnalysis)      // the details are too tiny for this search
        {
            ShowNotice("^picture_tiny");
            return;
        }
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
        var lowerEdge = -picture.Picture.Object.Height;
        float[] sweeps = [lowerEdge, 0, lowerEdge, 0];      // twice down and up
        foreach (var targetY in sweeps)
            yield return searchLine.Object.MoveYTo(targetY, SweepSeconds).With(Eases.Linear);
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
        var pagesOfChapter = Tables.Pages.Values.Where(page => page.eventid.ToString() == Chapter.Current.Code);
        var pages = pagesOfChapter.Where(page => page.pic == nameInTable).Select(page => page.ID.ToString()).ToArray();
        if (pages.Length == 0)
        {
            ShowNotice("^picture_nomatch");
            return;
        }
        Home.Dock.FrontTool(ComputerButtonBox.Browser);
        Windows.Find<NewBrowserDialog>()?.SearchForPicture(pages, picture.Picture.Source);
    }

    void ShowNotice(string words)
    {
        notice.SetText(words);
        noticePanel.Object.Active = true;
        noticePanel.Object.GetAbove<ScrollView>()!.ScrollToTop();
    }
}
