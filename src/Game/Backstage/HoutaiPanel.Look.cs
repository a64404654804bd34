using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class HoutaiPanel
{
    SceneObject img_start = null!, logo = null!, middlepanel = null!, subtitleBar = null!;
    Text subtitle = null!;

    [Sample(Chapter = "110004", After = 2)]
    static void Sample() => OpenRoom(-1);

    [Sample(":persons", Chapter = "110004")] static void Persons() => OpenRoom(0);
    [Sample(":letters", Chapter = "110004")] static void Letters() => OpenRoom(1);
    [Sample(":voices", Chapter = "110004")] static void VoicesInPieces() => OpenRoom(2);

    [Sample(":pieces", Chapter = "110004", After = 6)]
    static void Pieces()
    {
        OpenRoom(2);
        Samples.Wait(0.2);
        Windows.Find<HoutaiPanel>()!.Object.Find("tape_cio")!.Get<Button>()!.Press();
    }

    [Sample(":opening", Chapter = "110004", After = 0.1f)] static void Opening() { Pieces(); Samples.Wait(2); }

    [Sample(":lock", Chapter = "110004")]
    static void Lock()
    {
        playerdata.ishasciovoice = playerdata.ishastomblancovoice = true;
        OpenRoom(3);
    }

    [Sample(":folders", Chapter = "110004")]
    static void OpenFolders()
    {
        playerdata.isvoiceopen = playerdata.isopenfolder2 = playerdata.isshowhoutaizimu1 = playerdata.isshowhoutaizimu2 = true;
        OpenRoom(3);
    }

    [Sample(":report4", Chapter = "110004")] static void Report4() => OpenReport(4);
    [Sample(":report7", Chapter = "110004")] static void Report7() => OpenReport(7);
    [Sample(":report11", Chapter = "110004")] static void Report11() => OpenReport(11);
    [Sample(":report12", Chapter = "110004")] static void Report12() => OpenReport(12);
    [Sample(":report14", Chapter = "110004")] static void Report14() => OpenReport(14);

    static void OpenReport(int number)
    {
        OpenFolders();
        var system = Windows.Find<HoutaiPanel>()!;
        var report = system.Content.Folders.SelectMany(folder => folder.Reports).First(report => report.Number == number);
        system.ShowSheet(ReasonPic.Make(report, system, closed: () => { }));
    }

    /// <summary>Opens one of the rooms, or stays in the corridor if the number is negative.</summary>
    static void OpenRoom(int room)
    {
        // True if the system has greeted the player: in a room, the greeting would disturb.
        playerdata.isshowhoutaizimu0 = room >= 0;
        Windows.OpenOrFocus(Path);
        Samples.Wait(OpenDelay + 0.5);
        if (room >= 0) Windows.Find<HoutaiPanel>()!.Object.GetBelow<TotalPanel>().First().ShowPanel(room);
    }

    [Template(Path)]
    static SceneObject Look()
    {
        var panel = new HoutaiPanel { logo = Logo("wellnigh").At(0, 0, 512, 140) };
        panel.logo.Alpha = 0;
        panel.img_start = new Panel { Color = Wellnigh.Brand.Ground }.Fill().WithChildren(panel.logo).Name("img_start");

        // The subtitles are at the bottom: they hide only the floor of the corridor, or the table of a room.
        panel.subtitle = new Text { Fit = Fit.Both, MaxWidth = 1500, Style = new() { Size = 30, Color = Wellnigh.Brand.Ground } };
        panel.subtitle.Object.With(new I18NText());
        panel.subtitleBar = Block(new(0xF0123640), 14).Name("zimu").FromBottom(40).Object;
        panel.subtitleBar.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 32, Right = 32, Top = 16, Bottom = 16 }).WithChildren(panel.subtitle).Active = false;

        var total = TotalPanel.Make(panel);
        panel.middlepanel = Group("middlepanel", total.Rooms.Prepend(total.Object)).Fill();
        panel.middlepanel.Scale = new(0.96f);
        panel.middlepanel.Alpha = 0;
        var close = IconButton("close", panel.ClosePanel, 56, Wellnigh.Brand.Ground, Wellnigh.Brand with { Ink = SKColors.White }).Name("btn_close");
        close.Object.With(new MenuSounds(Sounds.WindowCloses));
        panel.middlepanel.WithChildren(Block(new(0xFF123640), 28).FromTopRight(32, 28, 56, 56).WithChildren(close));
        panel.Object.Layer = ZOrder.Boards;
        return panel.Fill().WithChildren(new Panel { Color = new(0xFF0F2F38) }.Fill(), panel.middlepanel, panel.subtitleBar, panel.img_start).Object;
    }

    /// <summary>Makes the frame of a room: its table, its name, and the way back.</summary>
    internal static SceneObject MakeRoom(string name, Text title, Action back, params IEnumerable<SceneObject> content) =>
        Group(name,
        new Panel { Color = Clear }.Fill(),
        Picture("Backstage/desk").At(0, 0, 4096, 1536),
        title.FromTop(28, 900, 56),
        Back(back).FromTopLeft(32, 28, 170, 56)).Fill().Hide().With(new MenuSounds()).WithChildren(content);

    /// <summary>Shows a sheet over the room, below the subtitles.</summary>
    internal void ShowSheet(SceneObject sheet) => middlepanel.Add(sheet);

    internal static Text Title(string text)
    {
        var title = Label(text, 34, Wellnigh.Brand.Ink, TextAlign.Center, bold: true, wrap: false);
        title.Ellipsis = true;
        return title;
    }

    static Button Back(Action back) =>
        Button("^houtai05", back, "back", Wellnigh.Brand with { Raised = Wellnigh.Brand.Sheet }).Name("btn_back");
}
