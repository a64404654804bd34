using Data;
using Engine;
using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>An entry in the forum's list. It opens, or shows a notice that it is closed.</summary>
sealed class AnwangList : Component
{
    const string EntryAddress = "https://vurodev.nine/forum&title=";
    const float SlideTime = 0.5f;

    ForumEntry entry = null!;
    SceneObject closedNotice = null!;

    bool IsOpen => entry.Text != "";

    void OpenOrRefuse()
    {
        if (IsOpen)
        {
            Open(entry);
            return;
        }
        Stage.Current.Input.Off(this);
        gameManager.CancelDrag();
        closedNotice.KillTweens();
        closedNotice.Active = true;
        closedNotice.Alpha = 0;
        closedNotice.Y = -60;
        closedNotice.ToFront();
        closedNotice.FadeTo(1, 0.3f);
        closedNotice.MoveYTo(0, SlideTime);
        Delay(SlideTime, () => Stage.Current.Input.On = true);
    }

    internal static void Open(ForumEntry entry) =>
        Home.newbrowserDialog!.AddNewPanel("vurodevInfo", "vurodev", EntryAddress + I18N.Say(entry.Title), page => page.Get<AnwangInfo>()!.Info(entry));

    /// <summary>Despite its name: hides the notice that an entry is closed.</summary>
    internal static void HideOpenWindow(SceneObject table)
    {
        if (table.Find("cannotopenwindow") is { Active: true } notice) Hide(notice);
    }

    static void Hide(SceneObject notice)
    {
        notice.KillTweens();
        notice.FadeTo(0, 0.3f);
        notice.MoveYTo(-60, SlideTime).Then(() => notice.Active = false);
    }

    // --- looks -------------------------------------------------------------------------------------------------

    const float RowHeight = 64, AuthorX = 640, AnswersX = 960;

    /// <summary>Creates the list: a head, and a row for each entry.</summary>
    internal static SceneObject Table(ForumEntry[] entries)
    {
        var notice = ClosedNotice();
        var head = Block(Brand.Line).At(0, 0, Breadth, 42)
            .WithChildren(
                Cell("^forum_thread", 20, 500, Brand.Ink, Small),
                Cell("^forum_by", AuthorX, 300, Brand.Ink, Small),
                Cell("^forum_answers", AnswersX, 140, Brand.Ink, Small)).Object;
        return Stack(Breadth, spacing: -1, [head, .. entries.Select((entry, i) => Row(entry, i, notice)), notice]);
    }

    static SceneObject Row(ForumEntry entry, int index, SceneObject closedNotice)
    {
        var row = new AnwangList { entry = entry, closedNotice = closedNotice };
        var face = new Panel { Border = Brand.Line };
        var idle = index % 2 == 0 ? Brand.Ground : Brand.Sheet;
        var button = new Button { Face = face, Colors = [idle, Brand.Line.WithAlpha(120), Brand.Line] };
        button.Clicked += row.OpenOrRefuse;
        return row.Name($"entry{index}").Object.With(face).With(button).At(0, 0, Breadth, RowHeight).WithChildren(
            Icon(row.IsOpen ? "unlocked" : "lock", 20, Brand.Soft).FromLeft(20),
            Cell(entry.Title, 60, AuthorX - 80, row.IsOpen ? Brand.Accent : Brand.Ink),
            Cell(entry.User, AuthorX, AnswersX - AuthorX - 20, Brand.Soft),
            Cell(row.IsOpen ? $"{entry.Answers.Length}" : "-", AnswersX, 140, Brand.Soft));
    }

    static SceneObject Cell(string text, float x, float width, SkiaSharp.SKColor color, float size = Body) =>
        OneLine(text, size, color, font: "mono").FromLeft(x, width, 32).Object;

    /// <summary>Creates the hidden notice that an entry is closed. All rows share it.</summary>
    static SceneObject ClosedNotice()
    {
        var close = Button("^forum_close", brand: Brand).OnEscape().Name("btn_closewindow");
        var notice = new Panel { Color = Brand.Sheet, Border = Brand.Accent, Shadow = 40 }.Name("cannotopenwindow").WithChildren(
            new Noise().AlongTop(height: 26),
            Label("^c1_forum_closed", Title, Brand.Ink, TextAlign.Center).At(0, 24, 560, 80),
            close.At(0, -64, 300, 52)).Object
            .With(new LayoutIgnored()).At(0, 0, 640, 260).Hide();
        close.Clicked += () => Hide(notice);
        return notice;
    }
}
