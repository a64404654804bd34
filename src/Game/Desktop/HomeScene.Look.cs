using Engine;
using static Game.Theme;

namespace Game;

// Layers, from back to front: wallpaper, panels, windows, dock and top bar, notices, alerts.
partial class HomeScene
{
    /// <summary>Width of the dock. Windows can't cover it.</summary>
    public const float Dock = 80;

    /// <summary>Height of the top bar. Windows can't cover it.</summary>
    public const float Bar = 48;

    /// <summary>Margin between the panels and the edges of the desktop.</summary>
    const float Margin = 24;

    /// <summary>Layer of the dock's tools.</summary>
    public readonly SceneObject dialogtool = Layer("dialogtool");

    /// <summary>Layer of windows, calls and chapter screens.</summary>
    public readonly SceneObject middle = Layer("middle");

    /// <summary>Layer of alerts, above the windows and tools.</summary>
    public readonly SceneObject otherdialogpanel = Layer("otherdialogpanel");

    /// <summary>Layer below all windows, for a contest that is played with the tools over it.</summary>
    internal readonly SceneObject contestLayer = Layer("ground");

    readonly SceneObject panels = Layer("panels");
    readonly Image wallpaper = Picture("", Framing.Cover);
    readonly SceneObject darkOverlay = Block(new(0xFF02060A));

    public readonly NewsPanel newsPanel = new();
    public readonly LogPanel logPanel = new();
    readonly SceneObject tinyLamp = new TinyLamp();
    public readonly ComputerButtonBox computerButtonBox = new();
    public readonly HB3Top hB3Top = new();
    public readonly VideoTip videoTip = new();

    /// <summary>Slides the dock out and in; hidden in the tutorial.</summary>
    public readonly Button btn_tool;

    /// <summary>Covers the desktop while a call rings, but not the bar: the pause menu can be opened during a call.</summary>
    public readonly SceneObject noClick = new Panel { Color = Ground.WithAlpha(120) };

    [Template("Desktop/homeScene")]
    HomeScene()
    {
        const float toolButtonSize = Bar - 8;
        btn_tool = IconButton("chevron-left", computerButtonBox.ShowBtnBox, toolButtonSize).Tooltip("^btntools", Side.Right);
        btn_tool.Object.With(new MenuSounds());
        hB3Top.WithChildren(btn_tool.FromLeft((Dock - toolButtonSize) / 2));
        panels.WithChildren(
            new YulunEnterBtn(), new BackDoorBtn(), new LiveBroadingEnterBtn(), new LiveBroadingChatEnterBtn(),
            PlaceNews(), PlaceLog());
        darkOverlay.Alpha = 0;
        this.Fill().WithChildren(
            wallpaper.Fill(),
            panels.Fill(left: Dock, top: Bar),
            contestLayer.Fill(left: Dock, top: Bar),
            darkOverlay.Fill(),
            Layer("windows").WithChildren(dialogtool, middle),
            tinyLamp, computerButtonBox, hB3Top,
            otherdialogpanel,
            noClick.Fill(top: Bar).Hide(),
            videoTip);
    }

    static SceneObject Layer(string name) => Group(name).Fill();

    SceneObject PlaceNews()
    {
        newsPanel.At(NewsPanel.OutX, -Margin - NewsPanel.Height / 2, NewsPanel.Breadth, NewsPanel.Height);
        var distance = Margin + NewsPanel.Breadth / 2;      // its origin is in its middle
        return SlideGroup(newsPanel, NewsPanel.InX, distance, isAtTop: true);
    }

    /// <summary>Places the log. It is invisible at first, and grows when it is opened.</summary>
    SceneObject PlaceLog()
    {
        logPanel.At(LogPanel.InX, Margin, LogPanel.Breadth, LogPanel.FoldedHeight);
        logPanel.Object.Pivot = default;
        logPanel.Object.Scale = default;
        return SlideGroup(logPanel, LogPanel.InX, distance: Margin, isAtTop: false);
    }

    /// <summary>Attaches a panel that slides in from the left edge to the upper or lower left corner.</summary>
    /// <param name="inX">The panel's x when it has slid in.</param>
    /// <param name="distance">Distance of its origin from the left edge then.</param>
    static SceneObject SlideGroup(SceneObject panel, float inX, float distance, bool isAtTop) =>
        Group("slide", panel).Pin(0, isAtTop ? 1 : 0).At(distance - inX, 0, 0, 0);

    /// <summary>
    /// How much lower to place a window, so that it doesn't cut the news headline in two. Only tall screens have room for that.
    /// </summary>
    internal static float LoweringOf(SceneObject window, float width, float height)
    {
        const float newsRight = Dock + Margin + NewsPanel.Breadth, newsBottom = Bar + Margin + NewsPanel.Height, gap = 12;
        var screen = Stage.Current.Root.Size;
        var left = window.X - width / 2 + screen.X / 2;
        var top = screen.Y / 2 - window.Y - height / 2;
        var lowering = newsBottom + gap - top;
        var isScreenTall = screen.Y > Stage.DesignHeight;
        var isBeside = left > newsRight;
        var fits = top + lowering + height + gap <= screen.Y;
        var isNeeded = isScreenTall && !isBeside && lowering >= 0;
        return isNeeded && fits ? lowering : 0;
    }
}
