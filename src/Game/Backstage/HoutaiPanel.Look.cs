using static Game.Wellnigh;

namespace Game;

partial class HoutaiPanel
{
    // Numbers of the rooms, as in TotalPanel.Rooms.
    const int PersonRoom = 0, LetterRoom = 1, VoiceRoom = 2, DevelopmentRoom = 3;

    readonly SceneObject logo = Logo("wellnigh");
    readonly Panel openingScreen = new() { Color = Brand.Ground };
    readonly SceneObject places = Group("middlepanel");     // the corridor and its rooms
    readonly Text subtitle = new() { Fit = Fit.Both, MaxWidth = 1500, Style = new() { Size = 30, Color = Brand.Ground } };
    readonly SceneObject subtitleBar;

    [Sample(Chapter = "110004", After = 2)]
    static void Corridor()
    {
        Windows.OpenOrFocus(Path);
        Samples.Wait(OpenDelay + 0.5);
    }

    [Sample(":persons", Chapter = "110004")] static void Persons() => OpenRoom(PersonRoom);
    [Sample(":letters", Chapter = "110004")] static void Letters() => OpenRoom(LetterRoom);
    [Sample(":voices", Chapter = "110004")] static void Tapes() => OpenRoom(VoiceRoom);

    [Sample(":pieces", Chapter = "110004", After = 6)]
    static void Pieces()
    {
        OpenRoom(VoiceRoom);
        Samples.Wait(0.2);
        var tape = Windows.Find<HoutaiPanel>()!.Object.Find("tape_cio")!;
        tape.Get<Button>()!.Press();
    }

    /// <summary>Shows how a recording is opened.</summary>
    [Sample(":opening", Chapter = "110004", After = 0.1f)]
    static void Opening()
    {
        Pieces();
        Samples.Wait(2);
    }

    [Sample(":lock", Chapter = "110004")]
    static void Lock()
    {
        playerdata.ishasciovoice = true;
        playerdata.ishastomblancovoice = true;
        OpenRoom(DevelopmentRoom);
    }

    /// <summary>Shows the folders; the second one is open already.</summary>
    [Sample(":folders", Chapter = "110004")]
    static void Folders()
    {
        playerdata.isvoiceopen = true;
        playerdata.isopenfolder2 = true;
        // The system's voice has commented on both open folders.
        playerdata.isshowhoutaizimu1 = true;
        playerdata.isshowhoutaizimu2 = true;
        OpenRoom(DevelopmentRoom);
    }

    [Sample(":report4", Chapter = "110004")] static void Report4() => OpenReport(4);
    [Sample(":report7", Chapter = "110004")] static void Report7() => OpenReport(7);
    [Sample(":report11", Chapter = "110004")] static void Report11() => OpenReport(11);
    [Sample(":report12", Chapter = "110004")] static void Report12() => OpenReport(12);
    [Sample(":report14", Chapter = "110004")] static void Report14() => OpenReport(14);

    static void OpenReport(int number)
    {
        Folders();
        var system = Windows.Find<HoutaiPanel>()!;
        var reports = system.Content.Folders.SelectMany(folder => folder.Reports);
        var report = reports.First(report => report.Number == number);
        system.ShowSheet(new ReasonPic(report, system, closed: () => { }));
    }

    static void OpenRoom(int room)
    {
        playerdata.isshowhoutaizimu0 = true;        // the system has greeted the player, which would disturb here
        Corridor();
        var corridor = Windows.Find<HoutaiPanel>()!.Object.GetBelow<TotalPanel>().First();
        corridor.ShowPanel(room);
    }

    [Template(Path)]
    HoutaiPanel()
    {
        logo.Alpha = 0;
        openingScreen.WithChildren(logo.At(0, 0, 512, 140));
        subtitleBar = MakeSubtitleBar();
        BuildPlaces();

        var ground = new Panel { Color = new(0xFF0F2F38) };
        Object.Layer = ZOrder.Boards;
        this.Fill().WithChildren(
            ground.Fill(),
            places.Fill(),
            subtitleBar.FromBottom(40).Hide(),
            openingScreen.Name("img_start").Fill());
    }

    /// <summary>Makes a dark bar that is as wide as the subtitles. It hides only the floor, or the table of a room.</summary>
    SceneObject MakeSubtitleBar()
    {
        var layout = new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 32, Right = 32, Top = 16, Bottom = 16 };
        subtitle.Object.With(new I18NText());
        return Block(new(0xF0123640), radius: 14).Name("zimu").Object.With(layout).WithChildren(subtitle);
    }

    /// <summary>Adds the corridor, its rooms, and above them the button that closes the system.</summary>
    void BuildPlaces()
    {
        var corridor = new TotalPanel(this);
        var closeButton = IconButton("close", ClosePanel, 56, Brand.Ground, Brand with { Ink = SKColors.White });
        closeButton.Object.With(new MenuSounds(Sounds.WindowCloses));
        var closePlate = Block(new(0xFF123640), radius: 28).WithChildren(closeButton.Name("btn_close"));
        places.WithChildren(
        [
            corridor.Fill(),
            .. corridor.Rooms,
            closePlate.FromTopRight(32, 28, 56, 56),
        ]);
        places.Scale = new(0.96f);
        places.Alpha = 0;
    }

    /// <summary>Shows a sheet over the room, below the subtitles.</summary>
    internal void ShowSheet(SceneObject sheet) => places.Add(sheet);
}
