using Engine;
using static Game.Theme;

namespace Game;

partial class BeginCanvas
{
    NightCity city = null!;
    SceneObject logo = null!, anywhereText = null!, tipButton = null!;
    DeleteWindow alertGroup = null!;

    [Template("Canvas/Canvas09"), Sample(After = 7)]
    static SceneObject Look()
    {
        var canvas = new BeginCanvas
        {
            city = new NightCity(),
            logo = GameLogo.MakeLeftAligned(LoginCanvas.TextLeft),
            anywhereText = Label("^prologue_start", 26, Ink, wrap: false).FromTopLeft(LoginCanvas.TextLeft, 424, 600, 40),
            alertGroup = Confirm("^age_text", "^btn_ok", no: null),
        };
        canvas.alertGroup.confirmCallback = canvas.alertGroup.Hide;
        canvas.tipButton = Button("^age_tip", canvas.alertGroup.Show).Name("tipButton").FromBottomRight(40, 40, 72, 48);
        canvas.logo.Alpha = canvas.anywhereText.Alpha = canvas.tipButton.Alpha = 0;
        return canvas.Object.Fill().With(new Area()).With(new MenuSounds()).WithChildren(
            canvas.city,
            LoginCanvas.MakeShade(),
            LoginCanvas.TextArea(canvas.logo, canvas.anywhereText),
            canvas.tipButton,
            canvas.alertGroup);
    }
}
