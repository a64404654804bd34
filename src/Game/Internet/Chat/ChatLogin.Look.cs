using Engine;
using SkiaSharp;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

partial class ChatLogin
{
    const float Breadth = 440;

    SceneObject form = null!, logo = null!, img_logocircle = null!;
    Image cricket = null!;
    Text wrongLabel = null!;

    [Template("Chat/chatLogin")]
    static SceneObject Look()
    {
        var chat = new ChatLogin { width = 720, height = 652 };
        chat.userName = DropField(placeholder: "^chat_user", brand: Night);
        chat.password = DropField(password: true, placeholder: "^chat_password", brand: Night);
        chat.wrongLabel = Label("^chat_wrong", Small, Night.Accent, TextAlign.Center, wrap: false).Name("wrongLabel").Hide();
        chat.form = Group("loginBox",
            Label("^chat_name", 44, Night.Ink, TextAlign.Center, bold: true, wrap: false).At(0, 74, Breadth, 60),
            Label("^chat_slogan", Small, Night.Soft, TextAlign.Center, wrap: false).At(0, 32, Breadth, 28),
            chat.userName.At(0, -32, Breadth, 56), chat.password.At(0, -100, Breadth, 56), chat.wrongLabel.At(0, -150, Breadth, 28),
            MainButton("^chat_login", chat.Submit, brand: Night).Name("loginBtn").At(0, -202, Breadth, 56)).Fill();

        chat.cricket = Picture("Chat/cricket");
        chat.img_logocircle = new SceneObject("img_logocircle").With(new GrassRing()).At(0, 0, 196, 196);
        chat.img_logocircle.Alpha = 0;
        chat.logo = Group("logo", chat.img_logocircle, chat.cricket.At(0, 0, 128, 128)).At(0, 184, 128, 128);
        return Window(chat, "^chat_name", icon: "tool-chat", color: Night.Sheet, content: [Picture("Chat/meadow", Framing.Cover).Fill(), chat.form, chat.logo]).At(-240, 6);
    }

    void Warn()
    {
        wrongLabel.Object.Active = true;
        CancelCalls(HideWarning);
        Delay(WarningTime, HideWarning);
    }

    void HideWarning() => wrongLabel.Object.Active = false;

    /// <param name="masked">The cricket wears a mask, too.</param>
    void HideForm(bool masked)
    {
        form.Active = false;
        if (masked) cricket.Source = "Chat/cricket_mask";
    }

    Tween Gather(float time)
    {
        logo.ScaleTo(1.3f, time);
        img_logocircle.FadeTo(1, time);
        return logo.MoveYTo(0, time);
    }

    /// <summary>Four full turns.</summary>
    Tween Turn(float time) => Tween.Value(img_logocircle, 0, -4 * 360, time, degrees => img_logocircle.Rotation = degrees).With(Eases.InOutCirc);

    /// <summary>Blades of grass around the logo, as bright as they are late.</summary>
    sealed class GrassRing : Graphic
    {
        const int Blades = 28;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.StrokeWidth = 5;
            Brush.StrokeCap = SKStrokeCap.Round;
            for (var i = 0; i < Blades; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Blades);
                var (from, to) = (rect.Width / 2 - 12 - i % 3 * 3, rect.Width / 2);
                Brush.Color = Night.Accent.Fade(alpha * (0.15f + 0.85f * i / Blades));
                canvas.DrawLine(rect.MidX + cos * from, rect.MidY + sin * from, rect.MidX + cos * to, rect.MidY + sin * to, Brush);
            }
            Brush.StrokeCap = SKStrokeCap.Butt;
        }
    }
}
