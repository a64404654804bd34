using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

// From back to front: wallpaper, panels, windows, then dock and top bar, which no window covers, notices and alerts.
partial class HomeScene
{
    /// <summary>Breadth of the dock on the left and of the bar along the top. Windows may lie under neither.</summary>
    public const float Dock = 80, Bar = 48;

    [Template("Scene/homego"), Template("Scene/homecourse")]
    static SceneObject Look()
    {
        var home = new HomeScene();
        home.dialogtool = Layer("dialogtool");
        home.middle = Layer("middle");
        home.otherdialogpanel = Layer("otherdialogpanel");
        home.panels = Group("panels").Fill(Dock, Bar);
        home.wallpaper = Picture("", Framing.Cover).Fill();
        home.Object.Name = "Desktop";
        return home.Object.Fill().Holds(
            home.wallpaper,
            home.panels,
            Layer("windows").Holds(home.dialogtool, home.middle),
            home.otherdialogpanel);
    }

    static SceneObject Layer(string name) => Group(name).Fill();
}
