using static Game.Theme;

namespace Game;

// Layers, from back to front: wallpaper, panels, windows, dock and top bar, notices, alerts.
partial class HomeScene
{
    /// <summary>Width of the dock. Windows can't cover it.</summary>
    public const float DockWidth = 80;

    /// <summary>Height of the top bar. Windows can't cover it.</summary>
    public const float BarHeight = 48;

    /// <summary>Margin between the panels and the edges of the desktop.</summary>
    const float Margin = 24;

    /// <summary>Layer below all windows, for a contest that is played with the tools over it.</summary>
    internal readonly SceneObject contestLayer = Layer("ground");

    // Above it are the windows of the dock's tools, those of calls and chapter screens, and the alerts.
    internal readonly SceneObject ToolLayer = Layer("dialogtool");
    internal readonly SceneObject WindowLayer = Layer("middle");
    internal readonly SceneObject AlertLayer = Layer("otherdialogpanel");

    readonly SceneObject panels = Layer("panels");
    readonly Image wallpaper = Picture("", Framing.Cover);
    readonly SceneObject darkOverlay = Block(new(0xFF02060A));

    public readonly NewsPanel newsPanel = new();
    public readonly LogPanel logPanel = new();
    readonly SceneObject wiretapLamp = new TinyLamp();
    internal readonly ComputerButtonBox Dock = new();
    internal readonly HB3Top TopBar = new();
    internal readonly VideoTip IncomingCall = new();

    /// <summary>Slides the dock out and in; hidden in the tutorial.</summary>
    internal readonly Button DockToggle;

    /// <summary>Covers the desktop while a call rings, but not the bar: the pause menu can be opened during a call.</summary>
    internal readonly SceneObject RingingCover = new Panel { Color = Ground.WithAlpha(120) };

    // The same layers and parts under their old names.
    public SceneObject dialogtool => ToolLayer;
    public SceneObject middle => WindowLayer;
    public SceneObject otherdialogpanel => AlertLayer;
    public SceneObject noClick => RingingCover;
    public ComputerButtonBox computerButtonBox => Dock;
    public HB3Top hB3Top => TopBar;
    public VideoTip videoTip => IncomingCall;
    public Button btn_tool => DockToggle;

    [Template("Desktop/homeScene")]
    HomeScene()
    {
        const float toolButtonSize = BarHeight - 8;
        DockToggle = IconButton("chevron-left", Dock.Toggle, toolButtonSize).Tooltip("^btntools", Side.Right);
        DockToggle.Object.With(new MenuSounds());
        TopBar.WithChildren(DockToggle.FromLeft((DockWidth - toolButtonSize) / 2));
        panels.WithChildren(
            // signs that lead into contests
            new YulunEnterBtn(), new BackDoorBtn(), new LiveBroadingEnterBtn(), new LiveBroadingChatEnterBtn(),
            PlaceNews(), PlaceLog());
        darkOverlay.Alpha = 0;
        this.Fill().WithChildren(
            wallpaper.Fill(),
            panels.Fill(left: DockWidth, top: BarHeight),
            contestLayer.Fill(left: DockWidth, top: BarHeight),
            darkOverlay.Fill(),
            Layer("windows").WithChildren(ToolLayer, WindowLayer),
            wiretapLamp, Dock, TopBar,
            AlertLayer,
            RingingCover.Fill(top: BarHeight).Hide(),
            IncomingCall);
    }

    static SceneObject Layer(string name) => Group(name).Fill();

    /// <summary>
    /// Places the news ticker outside the screen. When it slides in, its x becomes <see cref="NewsPanel.InX"/>.
    /// The group around it shifts it so that it is then in the upper left corner, with a margin to the edges.
    /// </summary>
    SceneObject PlaceNews()
    {
        // Distances of the ticker's middle from the left and upper edges of the desktop.
        const float middleX = Margin + NewsPanel.Breadth / 2, middleY = Margin + NewsPanel.Height / 2;
        const float groupX = middleX - NewsPanel.InX;
        newsPanel.At(NewsPanel.OutX, -middleY, NewsPanel.Breadth, NewsPanel.Height);
        return Group("slide", newsPanel).Pin(0, 1).At(groupX, 0, width: 0, height: 0);
    }

    /// <summary>
    /// Places the log, which is invisible until it is opened. Its x is then <see cref="LogPanel.InX"/>. The
    /// group around it shifts it so that it is in the lower left corner, with a margin to the edges.
    /// </summary>
    SceneObject PlaceLog()
    {
        logPanel.At(LogPanel.InX, Margin, LogPanel.Breadth, LogPanel.FoldedHeight);
        logPanel.Object.Pivot = Vector2.Zero;       // the log is placed by its lower left corner, and grows from there
        logPanel.Object.Scale = Vector2.Zero;
        const float groupX = Margin - LogPanel.InX;
        return Group("slide", logPanel).Pin(0, 0).At(groupX, 0, width: 0, height: 0);
    }

    /// <summary>
    /// Returns how much lower a window has to be placed so that it doesn't cut the
    /// news headline in two; 0 if it doesn't, or if the screen is too low for that.
    /// </summary>
    internal static float LoweringOf(SceneObject window, float width, float height)
    {
        const float gap = 12;
        const float newsRight = DockWidth + Margin + NewsPanel.Breadth;
        const float topBelowNews = BarHeight + Margin + NewsPanel.Height + gap;
        var screen = Stage.Current.Root.Size;
        // The window's x and y count from the middle of the screen to its own, but all distances here from the screen's edges.
        var left = window.X - width / 2 + screen.X / 2;
        var top = screen.Y / 2 - window.Y - height / 2;
        var coversNews = left <= newsRight && top <= topBelowNews;
        if (!coversNews) return 0;
        var isHighScreen = screen.Y > Stage.DesignHeight;       // on others, all windows stay where they were designed
        var hasRoomBelowNews = topBelowNews + height + gap <= screen.Y;
        return isHighScreen && hasRoomBelowNews ? topBelowNews - top : 0;
    }
}
