using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>An entry in the forum's list. It opens, or shows a notice that it is closed.</summary>
sealed class AnwangList : Component
{
    const string EntryAddress = "https://vurodev.nine/forum&title=";
    const float RowHeight = 64, AuthorX = 640, AnswersX = 960;
    const float SlideTime = 0.5f, HiddenNoticeY = -60;

    readonly ForumEntry entry;
    readonly SceneObject closedNotice;

    /// <param name="index">Place in the list, whose rows have two colours by turns.</param>
    AnwangList(ForumEntry entry, int index, SceneObject closedNotice)
    {
        const float titleX = 60, gap = 20;
        this.entry = entry;
        this.closedNotice = closedNotice;
        var ground = new Panel { Border = Brand.Line };
        var idle = index % 2 == 0 ? Brand.Ground : Brand.Sheet;
        var button = new Button { Face = ground, Colors = [idle, Brand.Line.WithAlpha(120), Brand.Line] };
        button.Clicked += OpenOrRefuse;
        Object.With(ground).With(button);
        this.Name($"entry{index}").At(0, 0, Breadth, RowHeight).WithChildren(
            Icon(IsOpen ? "unlocked" : "lock", 20, Brand.Soft).FromLeft(20),
            MakeCell(entry.Title, IsOpen ? Brand.Accent : Brand.Ink).FromLeft(titleX, AuthorX - titleX - gap, 32),
            MakeCell(entry.User, Brand.Soft).FromLeft(AuthorX, AnswersX - AuthorX - gap, 32),
            MakeCell(IsOpen ? $"{entry.Answers.Length}" : "-", Brand.Soft).FromLeft(AnswersX, 140, 32));
    }

    static Text MakeCell(string text, SKColor color, float size = Body) => OneLine(text, size, color, font: "mono");

    internal static SceneObject MakeTable(ForumEntry[] entries)
    {
        var head = Block(Brand.Line).WithChildren(
            MakeCell("^forum_thread", Brand.Ink, Small).FromLeft(20, 500, 32),
            MakeCell("^forum_by", Brand.Ink, Small).FromLeft(AuthorX, 300, 32),
            MakeCell("^forum_answers", Brand.Ink, Small).FromLeft(AnswersX, 140, 32));
        var notice = MakeClosedNotice();
        const float sharedBorder = -1;      // the rows overlap, so that there is a single line between them
        var table = Stack(Breadth, spacing: sharedBorder, head.At(0, 0, Breadth, 42));
        foreach (var (i, entry) in entries.Index()) table.Add(new AnwangList(entry, i, notice));
        return table.WithChildren(notice);
    }

    /// <summary>Makes the hidden notice that an entry is closed. All rows share it.</summary>
    static SceneObject MakeClosedNotice()
    {
        var notice = new Panel { Color = Brand.Sheet, Border = Brand.Accent, Shadow = 40 }.Object;
        var words = Label("^c1_forum_closed", Title, Brand.Ink, TextAlign.Center);
        var closeButton = Button("^forum_close", () => Hide(notice), brand: Brand).OnEscape();
        notice.With(new LayoutIgnored());
        return notice.Name("cannotopenwindow").At(0, 0, 640, 260).Hide().WithChildren(
            new Noise().AlongTop(height: 26),
            words.At(0, 24, 560, 80),
            closeButton.Name("btn_closewindow").At(0, -64, 300, 52));
    }

    bool IsOpen => entry.Text != "";

    void OpenOrRefuse()
    {
        if (IsOpen) Open(entry);
        else ShowClosedNotice();
    }

    void ShowClosedNotice()
    {
        Stage.Current.Input.Lock(this);      // until the notice has arrived
        gameManager.CancelDrag();
        closedNotice.KillTweens();
        closedNotice.Active = true;
        closedNotice.Alpha = 0;
        closedNotice.Y = HiddenNoticeY;
        closedNotice.ToFront();
        closedNotice.FadeTo(1, 0.3f);
        closedNotice.MoveYTo(0, SlideTime);
        Delay(SlideTime, () => Stage.Current.Input.Unlock(this));
    }

    /// <summary>Shows an entry on the page that all entries share, and opens this page if necessary.</summary>
    internal static void Open(ForumEntry entry)
    {
        var address = EntryAddress + I18N.Say(entry.Title);
        Home.Browser!.OpenPage("vurodevInfo", "vurodev", address, page => page.Get<AnwangInfo>()!.Info(entry));
    }

    /// <summary>Despite its name: hides the notice that an entry is closed.</summary>
    internal static void HideOpenWindow(SceneObject table)
    {
        if (table.Find("cannotopenwindow") is { Active: true } notice) Hide(notice);
    }

    static void Hide(SceneObject notice)
    {
        notice.KillTweens();
        notice.FadeTo(0, 0.3f);
        notice.MoveYTo(HiddenNoticeY, SlideTime).Then(() => notice.Active = false);
    }
}
