using Engine;
using static Game.Theme;

namespace Game;

partial class NewZhadanDialog
{
    /// <summary>Colours of the hunt: a dark night with a red glow.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF0D0B14), Sheet: new(0xFF17131F), Line: new(0xFF43303C), Ink: new(0xFFF6EDE6), Soft: new(0xFFC3ADB0), Accent: new(0xFFFF6A55));

    internal const float FooterHeight = 72, Margin = 28;
    const float CodeWidth = 270, FieldWidth = 400, ButtonWidth = 170;

    NewZhadanMap countryMap = null!;
    ZhadanZimu hintLine = null!;
    ZhadanCodeRun scrollingCode = null!;
    readonly WordField input = new("^hunt_line", Brand, font: "mono");
    Button searchButton = null!;
    Panel foot = null!;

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
        new Hunt().Begin();
        Samples.Wait(2);
        var map = Windows.Find<NewZhadanDialog>()!;
        Contest.Find<Hunt>()!.OnLetterOpened(HuntState.CurrentStage!.Letter);
        map.LampClock.TimeLeft.SetTime(seconds);
        foreach (var clue in clues) map.ShowZhadan(clue);       // the van whose place the clue reveals
    }

    [Template("zhadan/zhadandialog")]
    static SceneObject Look()
    {
        var map = new NewZhadanDialog { countryMap = new(), scrollingCode = new() };
        map.hintLine = new(shareLeft: () => map.LampClock.ShareOfTimeLeft);
        map.searchButton = MainButton("^hunt_go", map.input.Submit, "forward", Brand).Name("btnSearch");
        map.input.Submitted += map.RunGame;

        // At the left, where an open evidence box doesn't cover the field.
        const float controlHeight = 48, controlBottom = (FooterHeight - controlHeight) / 2;
        map.foot = new Panel { Color = Brand.Ground.WithAlpha(236) }.WithChildren(
            Rule(Brand.Line).AlongTop(height: 1, left: -HomeScene.Dock),
            map.input.Field.Name("line").FromBottomLeft(Margin, controlBottom, FieldWidth, controlHeight),
            map.searchButton.FromBottomLeft(Margin + FieldWidth + 12, controlBottom, ButtonWidth, controlHeight),
            map.hintLine.Fill(left: Margin + FieldWidth + ButtonWidth + 48, right: Margin));
        map.foot.Object.With(map.input);
        // The background continues behind the dock, which can be folded away.
        var content = Group("content",
            map.countryMap.Fill(left: -HomeScene.Dock, bottom: FooterHeight),
            map.scrollingCode.FromBottomLeft(Margin, FooterHeight + 20, CodeWidth, 180),
            OneLine("^hunt_title", Head, Brand.Ink, bold: true).Serif().FromTopLeft(Margin, Margin, 400, 56),
            map.foot.AlongBottom(height: FooterHeight));
        return map.Fill().WithChildren(
            Block(Brand.Ground).Fill(left: -HomeScene.Dock),
            content.Fill().With(new ShowWhenReady())).Object;
    }
}
