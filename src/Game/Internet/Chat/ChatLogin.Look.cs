using Engine;
using SkiaSharp;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

partial class ChatLogin
{
    const float Breadth = 440;

    SceneObject form = null!, greeting = null!, keyCode = null!, ownAccount = null!, logo = null!, img_logocircle = null!;
    Image cricket = null!;
    Text wrongLabel = null!;
    ForgottenPassword forgotten = null!;

    [Template("Chat/chatLogin")]
    static SceneObject Look()
    {
        var chat = new ChatLogin { width = 720, height = 652 };
        chat.userName = DropField("^toothbook_user", brand: Night);
        chat.password = DropField("^field_password", password: true, brand: Night);
        chat.form = chat.MakeForm();
        chat.forgotten = ForgottenPassword.Make(() => chat.ShowForgotten(false));
        chat.cricket = Picture("Chat/cricket");
        chat.img_logocircle = new SceneObject("img_logocircle").With(new GrassRing()).At(0, 0, 196, 196);
        chat.img_logocircle.Alpha = 0;
        chat.logo = Group("logo", chat.img_logocircle, chat.cricket.At(0, 0, 128, 128)).At(0, 190, 128, 128);
        return Window(chat, "^chat_name", icon: "tool-chat", color: Night.Sheet, content: [Picture("Chat/meadow", Framing.Cover).Fill(), chat.form, chat.forgotten, chat.logo]).At(-240, 6);
    }

    SceneObject MakeForm()
    {
        wrongLabel = OneLine("", Small, Night.Accent).Name("wrongLabel").Hide();
        greeting = Group("greeting", Label("^chat_name", 44, Night.Ink, TextAlign.Center, bold: true, wrap: false).At(0, 82, Breadth, 60),
            Label("^chat_slogan", Small, Night.Soft, TextAlign.Center, wrap: false).At(0, 42, Breadth, 28));
        password.Keypad = MakeKeypad();
        keyCode = password.Keypad.Object;
        var keys = IconButton("keyboard", ShowKeys, 44, brand: Night).Name("keyCodeBtn");
        // Of these two buttons at the same place, the lit one is shown once both fields are filled.
        var idle = Kit.Button("^chat_login", Submit, brand: Night).Name("loginBtn");
        var lit = MainButton("^chat_login", Submit, brand: Night).Name("loginBtn");
        var own = QuietButton("", FillInOwnAccount, brand: Night).Name("choiceAccount");
        own.Caption().SetText("^chat_own", OwnName);
        ownAccount = own.At(0, -250, Breadth, 40);
        var box = Group("loginBox",
            greeting,
            keyCode,
            userName.At(0, -20, Breadth, 56),
            password.At(0, -86, Breadth, 56).WithChildren(keys.FromRight(6)),
            wrongLabel.At(-57, -137, Breadth - 114, 28),
            ForgottenButton(),
            idle.At(0, -188, Breadth, 56),
            lit.At(0, -188, Breadth, 56),
            ownAccount).Fill();
        ConnectFields(idle, lit);
        return box;
    }

    /// <summary>
    /// Creates the small button for a forgotten password, as wide as its text and in line with the right edge of the fields.
    /// </summary>
    Button ForgottenButton()
    {
        var button = QuietButton("^chat_forgotten", () => ShowForgotten(true), brand: Night).Name("forgetBtn");
        var caption = button.Caption();
        caption.Style = caption.Style with { Size = Small, Color = Night.Soft };
        button.Object.Pivot = new(1, 0.5f);     // placed by its right edge
        return button.At(Breadth / 2 + 10, -137, TextLayout.MeasureWidth(caption.Content, caption.Style) + 26, 36);
    }

    /// <summary>
    /// Makes the fields react to what is entered: the lit login button replaces the idle one once both are filled.
    /// </summary>
    void ConnectFields(Button idle, Button lit)
    {
        fields = new(userName, password);
        // The password comes next.
        userName.Filled += _ => { if (keyCode.Active) Stage.Current.Input.SetFocus(keyCode.Get<Keypad>()); };
        userName.Filled += LightButton;
        password.Filled += LightButton;
        LightButton("");

        void LightButton(string _)
        {
            var isComplete = userName.Content != "" && password.pw != "";
            lit.Object.Active = isComplete;
            idle.Object.Active = !isComplete;
        }
    }

    /// <summary>Creates the keypad for the password, which takes the place of the logo and the greeting.</summary>
    Keypad MakeKeypad()
    {
        var keypad = new Keypad(key => password.PressKey(key), Night).MakeKeys(Keypad.LetterRows).At(0, 136).Hide();
        keypad.Submitted += Submit;
        keypad.VisibilityChanged += isOpen => greeting.Active = logo.Active = !isOpen;
        return keypad;
    }

    void ShowKeys()
    {
        SetFront();
        keyCode.Active = !keyCode.Active;
    }

    /// <summary>Shows the form for a forgotten password instead of the login, or the login again.</summary>
    internal void ShowForgotten(bool shown)
    {
        keyCode.Active = false;
        (form.Active, forgotten.Object.Active) = (!shown, shown);
    }

    void FoldChoice() => ownAccount.ScaleTo(1, 0, 0.2f);

    /// <param name="masked">True if the cricket wears a mask, for a login in a disguise.</param>
    void HideForm(bool masked)
    {
        form.Active = forgotten.Object.Active = false;
        logo.Active = true;
        if (masked) cricket.Source = "Chat/cricket_mask";
    }

    Tween GrowLogo(float time)
    {
        logo.ScaleTo(1.3f, time);
        img_logocircle.FadeTo(1, time);
        return logo.MoveYTo(0, time);
    }

    /// <summary>Turns the ring four times.</summary>
    Tween TurnRing(float time) =>
        Tween.Value(img_logocircle, 0, -4 * 360, time, degrees => img_logocircle.Rotation = degrees).With(Eases.InOutCirc);

    /// <summary>A ring of grass blades around the logo, each one brighter than the one before.</summary>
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
