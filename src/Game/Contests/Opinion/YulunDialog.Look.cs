using Engine;
using SkiaSharp;

namespace Game;

partial class YulunDialog
{
    /// <summary>Colours of Public Calm.</summary>
    internal static readonly Palette Brand = new(Ground: new(0xFFE3F0EC), Sheet: new(0xFFFAFDFB), Line: new(0xFFCDDFDB), Ink: new(0xFF1F474D), Soft: new(0xFF557579), Accent: new(0xFF2B7C80));

    /// <summary>Colours of calm and upset people, a lit lamp, and the land and the sea by night.</summary>
    internal static readonly SKColor Calm = new(0xFF7FE3C6), Upset = new(0xFFFF7A68), Lamp = new(0xFFFFD27A), Night = new(0xFF17342F), Sea = new(0xFF0B1D26);

    /// <summary>Icons of the troll groups, by their numbers.</summary>
    internal static readonly string[] GroupIcons = ["comment", "people", "heart", "question", "lamp", "star"];

    internal static string GroupName(int group) => "^yulun_group" + group;

    /// <summary>The city that is selected at first.</summary>
    const string FirstCity = "glalos";

    const float PanelWidth = 400, DataPanelWidth = 328, Margin = 24, Gap = 14, SeaWidth = 150, TopMargin = 56;

    internal YulunTimeDialog clockPanel = null!;
    YulunNewsDialog rankingPanel = null!;
    internal YulunPenziDialog groupsPanel = null!;
    YulunDataDialog dataPanel = null!;
    internal YulunNewsControlBox yulunNewsControlBox = null!;
    Button dealButton = null!;
    YulunMap[] maps = [];
    SceneObject[] panels = [];

    public Country Country { get; } = new() { PanelMargins = new(Margin + PanelWidth - SeaWidth, TopMargin, SeaWidth, 0) };

    /// <summary>Holds the effects of a running turn, in front of the map and behind the panels.</summary>
    public SceneObject TurnLayer { get; } = Group("turn");

    [Sample(Chapter = "110004")]
    static void Sample() => new Opinion().Begin();

    [Sample(":cards", Chapter = "110004")]
    static void Cards() => OpenDealt();

    [Sample(":placed", Chapter = "110004")]
    static void Placed() => OpenSorted(3);

    [Sample(":run", Chapter = "110004")]
    static void Run() => OpenSorted(5);

    [Sample(":turn", Chapter = "110004", After = 8)]
    static void Running() => OpenSorted(5).RunTurn();

    static YulunDialog OpenDealt()
    {
        new Opinion().Begin();
        Samples.Wait(3);
        var board = Windows.Find<YulunDialog>()!;
        board.Deal();
        return board;
    }

    static YulunDialog OpenSorted(int cards)
    {
        var board = OpenDealt();
        for (var i = 0; i < cards; i++)
        {
            var upsets = YulunNews.Upsets(board.Game.TopCard!.News, YulunBox.Spread);
            board.yulunNewsControlBox.PlaceTop(upsets ? YulunBox.Hush : YulunBox.Spread);
        }
        return board;
    }

    /// <summary>Makes a large round button for the only action that is possible now. Keys press it, too.</summary>
    internal static Button PillButton(string text, Action action, string icon)
    {
        var button = MainButton(text, action, icon, Brand).PressedByKeys();
        (button.Face as Panel)!.Radius = 34;
        return button;
    }

    [Template("Dialog/Yulun/yulunDialog")]
    static SceneObject Look()
    {
        var board = new YulunDialog
        {
            clockPanel = YulunTimeDialog.Make(), rankingPanel = YulunNewsDialog.Make(),
            groupsPanel = YulunPenziDialog.Make(), dataPanel = YulunDataDialog.Make(),
        };
        board.yulunNewsControlBox = YulunNewsControlBox.Make(board);
        board.AddPeople();
        board.PlacePanels();
        board.dealButton = PillButton("^yulun_cards", board.Deal, "inbox").Name("yulunBtnCtrlDialog").Pin(0.5f, 0).At(60, 32, 320, 68).Hide();
        var restartQuestion = Confirm("^yulun_replay");
        restartQuestion.confirmCallback = () =>
        {
            restartQuestion.Hide();
            board.RestartConfirmed?.Invoke();
        };
        var restartButton = new Panel { Color = Brand.Sheet, Radius = 26, Shadow = 14 }.FromTopRight(Margin, YulunDanmu.LowerEdge, 52, 52)
            .WithChildren(IconButton("reload", restartQuestion.Show, 44, Brand.Accent, Brand).Tooltip("^chapter_again", Side.Left).Name("btnReplay"));
        board.Object.Layer = ZOrder.Boards;
        board.Object.Alpha = 0;
        return board.Object.Fill().With(new Panel { Color = Sea }).WithChildren(
            board.Country.Object,
            Block(new SKColor(0x2E9FD8D0)).Fill(),
            board.TurnLayer.Fill(),
            board.yulunNewsControlBox,
            board.clockPanel,
            board.rankingPanel,
            board.groupsPanel,
            board.dataPanel,
            board.dealButton,
            restartButton,
            restartQuestion);
    }

    /// <summary>Draws the people of each city over its lights on the map of the country.</summary>
    void AddPeople()
    {
        maps = [.. Game.Cities.Select(city => new YulunMap(city))];
        foreach (var map in maps)
        {
            map.Clicked += () => SelectByClick(map);
            var lights = Country.LightsOf(map.City.Name);
            lights.Add(map.Fill().Name(map.City.Name + "People"));
        }
    }

    void PlacePanels()
    {
        AddFace(clockPanel, YulunTimeDialog.Height).FromTopLeft(Margin, Margin);
        AddFace(rankingPanel, YulunNewsDialog.Height).FromTopLeft(Margin, Margin + YulunTimeDialog.Height + Gap);
        AddFace(groupsPanel, YulunPenziDialog.Height).FromBottomLeft(Margin, Margin);
        AddFace(dataPanel, YulunDataDialog.Height, DataPanelWidth).Pin(1, 0.5f).At(-Margin, -36);
        // In the order in which they appear.
        panels = [clockPanel.Object, groupsPanel.Object, rankingPanel.Object, dataPanel.Object];

        static SceneObject AddFace(Component panel, float height, float width = PanelWidth) =>
            panel.Object.With(new Panel { Color = Brand.Sheet, Radius = 22, Shadow = 20 }).At(0, 0, width, height);
    }

    /// <summary>Fades in the map, then one panel after the other, and continues the game.</summary>
    Routine Appear()
    {
        foreach (var panel in panels) panel.Alpha = 0;
        yield return null;      // the map is scaled to the screen meanwhile, and its pictures are prepared for that size
        yield return Image.Prepare(Object);
        yield return Object.FadeTo(1, FadeInSeconds);
        foreach (var panel in panels)
        {
            var endX = panel.X;
            panel.X += panel.AnchorMin.X > 0 ? 60 : -60;        // slides in from its side of the screen
            panel.FadeTo(1, 0.3f);
            panel.MoveXTo(endX, 0.3f);
            yield return 0.2f;
        }
        ContinueGame();
    }

    void ShowDealButton()
    {
        var button = dealButton.Object;
        button.Active = true;
        button.Scale = new(0.8f);
        button.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }
}
