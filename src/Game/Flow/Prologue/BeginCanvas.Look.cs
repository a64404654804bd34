using Engine;
using static Game.Theme;

namespace Game;

partial class BeginCanvas
{
    NightCity city = null!;
    SceneObject logo = null!, anywhereText = null!;

    [Template("Canvas/Canvas09")]
    static SceneObject Look()
    {
        var canvas = new BeginCanvas
        {
            city = new NightCity(),
            logo = SplashScene.GameLogo().Pin(0, 1).At(104, -120, 900, 240),
            anywhereText = Label("^prologue_start", Body, Ink, TextAlign.Center).Pin(0.5f, 0).At(0, 64, 800, 40),
        };
        canvas.logo.Alpha = canvas.anywhereText.Alpha = 0;
        return canvas.Object.Fill().With(new Area()).Holds(canvas.city, canvas.logo, canvas.anywhereText);
    }
}
