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

    [Template("Desktop/homeScene")]
    static SceneObject Look()
    {
        var home = new HomeScene
        {
            dialogtool = Layer("dialogtool"), middle = Layer("middle"), otherdialogpanel = Layer("otherdialogpanel"),
            panels = Layer("panels").Fill(left: Dock, top: Bar), contestLayer = Layer("ground").Fill(left: Dock, top: Bar),
            darkOverlay = Block(new(0xFF02060A)).Fill(),
            wallpaper = Picture("", Framing.Cover).Fill(),
            newsPanel = NewsPanel.Look(), logPanel = LogPanel.Look(),
            tinyLamp = TinyLamp.OnDesk(), computerButtonBox = ComputerButtonBox.Look(), hB3Top = HB3Top.Look(), videoTip = VideoTip.Look(),
            // Leaves the bar free, because the pause menu can be opened during a call.
            noClick = new Panel { Color = Ground.WithAlpha(120) }.Fill(top: Bar).Hide(),
        };
        home.btn_tool = IconButton("chevron-left", home.computerButtonBox.ShowBtnBox, Bar - 8).FromLeft((Dock - Bar + 8) / 2).Tooltip("^btntools", Side.Right);
        home.btn_tool.Object.With(new MenuSounds());
        home.hB3Top.WithChildren(home.btn_tool);
        var news = home.newsPanel.At(NewsPanel.OutX, -Margin - NewsPanel.Height / 2, NewsPanel.Breadth, NewsPanel.Height);
        var log = home.logPanel.At(LogPanel.InX, Margin, LogPanel.Breadth, LogPanel.FoldedHeight);
        home.logPanel.Object.Pivot = default;
        home.logPanel.Object.Scale = default;       // already in its place, but invisible: it grows when it is opened
        home.panels.WithChildren(
            YulunEnterBtn.Look(), BackDoorBtn.Look(), new LiveBroadingEnterBtn(), new LiveBroadingChatEnterBtn(),
            // Its origin is in its middle.
            SlideGroup(news, inX: NewsPanel.InX, distance: Margin + NewsPanel.Breadth / 2, isAtTop: true),
            SlideGroup(log, inX: LogPanel.InX, distance: Margin, isAtTop: false));
        home.darkOverlay.Alpha = 0;
        home.Object.Name = "Desktop";
        return home.Object.Fill().WithChildren(
            home.wallpaper,
            home.panels, home.contestLayer, home.darkOverlay,
            Layer("windows").WithChildren(home.dialogtool, home.middle),
            home.tinyLamp, home.computerButtonBox, home.hB3Top,
            home.otherdialogpanel, home.noClick, home.videoTip);
    }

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
        var isBeside = left > newsRight;
        var fits = top + lowering + height + gap <= screen.Y;
        return screen.Y > Stage.DesignHeight && !isBeside && lowering >= 0 && fits ? lowering : 0;
    }

    static SceneObject Layer(string name) => Group(name).Fill();

    /// <summary>Attaches a panel that slides in from the left edge to the upper or lower left corner.</summary>
    /// <param name="inX">The panel's x when it has slid in.</param>
    /// <param name="distance">Distance of its origin from the left edge then.</param>
    static SceneObject SlideGroup(SceneObject panel, float inX, float distance, bool isAtTop) =>
        Group("slide", panel).Pin(0, isAtTop ? 1 : 0).At(distance - inX, 0, 0, 0);
}
