using static Game.Theme;

namespace Game;

partial class NewZhadanDialog
{
    internal const float FooterHeight = 72, Margin = 28;
    const float CodeWidth = 270, FieldWidth = 400, ButtonWidth = 170, ControlHeight = 48;

    /// <summary>Colours of the hunt: a dark night with a red glow.</summary>
    internal static readonly Palette Brand = new(
        Ground: new(0xFF0D0B14), Sheet: new(0xFF17131F), Line: new(0xFF43303C),
        Ink: new(0xFFF6EDE6), Soft: new(0xFFC3ADB0), Accent: new(0xFFFF6A55));

    readonly NewZhadanMap countryMap = new();
    readonly ZhadanCodeRun scrollingCode = new();
    readonly WordField input = new("^hunt_line", Brand, font: "mono");
    readonly Button searchButton;
    readonly ZhadanZimu hintLine;
    readonly Panel foot = new() { Color = Brand.Ground.WithAlpha(236) };

    /// <summary>The scrolling code, which other windows may cover.</summary>
    internal SceneObject CodeLog => scrollingCode.Object;

    [Sample(Chapter = "110005", After = 2)]
    static void Sample() => StartSample(600);
    [Sample(":found", Chapter = "110005", After = 12)]
    static void Found() => StartSample(600, "10622", "10621");
    [Sample(":minute", Chapter = "110005", After = 12)]
    static void Minute() => StartSample(60, "10624", "10627");
    [Sample(":last", Chapter = "110005", After = 2.5f)]
    static void Last() => StartSample(7, "10624", "10627");

    /// <summary>Two lamps are harmless, one of them since a moment ago.</summary>
    [Sample(":safe", Chapter = "110005", After = 2.5f)]
    static void Safe()
    {
        StartSample(400);
        const string letterWithoutServer = "1500088", server = "3300009";
        playerdata.OpenedMail.Add(letterWithoutServer);     // the lamp of such a letter is harmless once the letter is dealt with
        Samples.Wait(3);
        HuntState.PutOutLamp(server);
    }

    internal static void StartSample(int seconds, params string[] clues)
    {
        var hunt = new Hunt();
        hunt.Begin();
        Samples.Wait(2);
        var map = Windows.Find<NewZhadanDialog>()!;
        hunt.OnLetterOpened(HuntState.CurrentStage!.Letter);
        map.LampClock.TimeLeft.SetTime(seconds);
        foreach (var clue in clues) map.ShowVan(clue);       // the van whose place the clue reveals
    }

    [Template("zhadan/zhadandialog")]
    NewZhadanDialog()
    {
        hintLine = new(shareLeft: () => LampClock.ShareOfTimeLeft);
        searchButton = MainButton("^hunt_go", input.Submit, "forward", Brand);
        input.Submitted += DialTypedLine;
        BuildFoot();

        var content = Group("content",
            countryMap.Fill(left: -HomeScene.DockWidth, bottom: FooterHeight),
            scrollingCode.FromBottomLeft(Margin, FooterHeight + 20, CodeWidth, 180),
            OneLine("^hunt_title", Head, Brand.Ink, bold: true).Serif().FromTopLeft(Margin, Margin, 400, 56),
            foot.AlongBottom(height: FooterHeight));
        // The background continues behind the dock, which can be folded away.
        this.Fill().WithChildren(
            Block(Brand.Ground).Fill(left: -HomeScene.DockWidth),
            content.Fill().With(new ShowWhenReady()));
    }

    /// <summary>Fills the bar at the bottom. The field is at the left, where an open evidence box doesn't cover it.</summary>
    void BuildFoot()
    {
        const float controlBottom = (FooterHeight - ControlHeight) / 2, buttonLeft = Margin + FieldWidth + 12;
        foot.Object.With(input);
        foot.WithChildren(
            Rule(Brand.Line).AlongTop(height: 1, left: -HomeScene.DockWidth),
            input.Field.Name("line").FromBottomLeft(Margin, controlBottom, FieldWidth, ControlHeight),
            searchButton.Name("btnSearch").FromBottomLeft(buttonLeft, controlBottom, ButtonWidth, ControlHeight),
            hintLine.Fill(left: buttonLeft + ButtonWidth + 36, right: Margin));
    }

    /// <summary>Lets the bar at the bottom grow with the hints.</summary>
    void ResizeFoot() => foot.AlongBottom(height: MathF.Max(FooterHeight, hintLine.NeededHeight));
}
