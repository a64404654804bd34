/*
 * Lists clues in a window, one row each, with a single download panel that all rows share. A click
 * on a row's button calls Init on the panel, which runs the download as a timed routine and gives
 * the clue to the player at its end. The rows aren't told about it: each checks in every frame
 * whether its clue is owned.
 */
using static Game.Theme;

namespace Game;

/// <summary>The attachments of a letter: clues that the player can look at and download one by one.</summary>
sealed class Attachments : CustomDialog
{
    readonly DownloadPanel downloadPanel = new();

    public static void Open(params string[] items) => Windows.Open(new Attachments(items));

    [Template("Dialog/attachments")]
    static SceneObject Look() => new Attachments(items: []);

    /// <param name="items">Ids of the clues.</param>
    Attachments(string[] items)
    {
        width = 640;
        height = 480;
        var list = Column(12, items.Select(MakeRow));
        Window(this, "^attachments_title", icon: "attachment", content:
        [
            Scroll(list).Fill(left: 24, top: 24, right: 24, bottom: 84),
            downloadPanel.AlongBottom(bottom: 24, height: 60, left: 24, right: 12).Hide(),
        ]);
    }

    /// <summary>
    /// The id must belong to an existing clue, since the row is used without a null check.
    /// </summary>
    SceneObject MakeRow(string clue) => new ItemView(Clue.Row(clue)!, () => downloadPanel.Init(clue));

    /// <summary>
    /// Takes both sample clues from the player first, so that they can be downloaded again.
    /// </summary>
    [Sample]
    static void Sample()
    {
        var text = Samples.Clue(clue => clue.form == 0).ID.ToString();
        var picture = Samples.Clue(clue => clue.form == 3).ID.ToString();
        playerdata.itemlist.RemoveAll(clue => clue == text || clue == picture);
        Open(text, picture);
    }
}

/// <summary>A clue in the list, as text or as a picture that opens on a click.</summary>
sealed class ItemView : Component
{
    const float Height = 84;

    readonly ClueRow clue;
    readonly Button downloadButton;

    public ItemView(ClueRow clue, Action download)
    {
        this.clue = clue;
        downloadButton = IconButton("download", download, 44);
        var hasPicture = Clue.IsPicture(clue);
        var words = OneLine("", Body);
        words.SetText(() => Clue.FullText(clue));
        Object.With(new Panel { Color = Raised, Radius = 8 });
        // The text starts at 128 beside a picture, which ends at 8 + 100 = 108, and at 20 without
        // one. The 68 on the right hold the button of 44 with 12 on either side.
        this.Name("item" + clue.ID).At(0, 0, 0, Height).WithChildren(
            downloadButton.Name("btn_get").FromRight(12),
            words.Fill(left: hasPicture ? 128 : 20, right: 68));
        if (!hasPicture) return;
        var picture = Picture(StoryPicturePath(clue.image), Framing.Cover, radius: 6);
        picture.Object.OnClick(() => PictureDialog.Open(clue.image));
        this.WithChildren(picture.Name("img_icon").AlongLeft(left: 8, width: 100, sides: 8));
    }

    /// <summary>
    /// Turns the button off as soon as the clue is owned, however the player got it.
    /// </summary>
    protected override void Frame() => downloadButton.Interactable = !Clue.IsOwned(clue.ID.ToString());
}

/// <summary>Downloads an attachment and adds it to the evidence box, one at a time.</summary>
sealed class DownloadPanel : Component
{
    const float DownloadSeconds = 2, DoneSeconds = 1;

    readonly Meter progress = Meter(8);
    readonly Image checkMark = Icon("check", 28);
    readonly Text caption = OneLine("^download02", Small, Soft);

    public DownloadPanel() => this.WithChildren(
        caption.AlongTop(top: 4, height: 24, right: 48),
        progress.AlongTop(top: 36, height: 8, right: 48),
        checkMark.Pin(1, 0.5f));

    /// <summary>
    /// The panel's visibility doubles as the busy flag, so it has to start hidden, as the window's
    /// constructor arranges. The bar, check mark and caption are reset because the last download
    /// left them in their finished state.
    /// </summary>
    public void Init(string itemid)
    {
        if (Object.Active) return;      // another download is running
        Object.Active = true;
        progress.Level = 0;
        checkMark.Color = Line;
        caption.SetText("^download02");
        Run(Load(itemid));
    }

    /// <summary>
    /// Takes 3 seconds: 2 to fill the bar and 1 to show the check mark. The clue is given only
    /// after that, so its button stays enabled meanwhile, and Init ignores further clicks until the
    /// panel is hidden again.
    /// </summary>
    Routine Load(string itemid)
    {
        yield return progress.AnimateTo(1, DownloadSeconds);
        caption.SetText("^download03");
        checkMark.Color = Accent;
        yield return DoneSeconds;
        Clue.Give([itemid]);
        Object.Active = false;
    }
}
