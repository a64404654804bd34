using static Game.Crickle;
using static Game.Theme;

namespace Game;

partial class ChatLogin
{
    const float Breadth = 440;

    /// <summary>Place of the line below the password: a warning, and the button for a forgotten password.</summary>
    const float SmallLineY = -137;

    readonly DragInputField userName = DropField("^toothbook_user", brand: Night);
    readonly DragInputField password = DropField("^field_password", password: true, brand: Night);
    readonly LoginFields fields;
    readonly Text wrongLabel = OneLine("", Small, Night.Accent);
    readonly SceneObject form;
    readonly SceneObject greeting;
    readonly SceneObject keyCode;
    readonly Button ownAccount;
    readonly ForgottenPassword forgotten;

    readonly Image cricket = Picture("Chat/cricket");
    readonly SceneObject ring = new SceneObject("img_logocircle").With(new GrassRing());
    readonly SceneObject logo;

    [Template("Chat/chatLogin")]
    ChatLogin()
    {
        width = 720;
        height = 652;
        greeting = MakeGreeting();
        password.Keypad = MakeKeypad();
        keyCode = password.Keypad.Object;
        ownAccount = QuietButton("", FillInOwnAccount, brand: Night);
        ownAccount.Caption().SetText("^chat_own", OwnName);
        fields = new LoginFields(userName, password);
        form = MakeForm();
        forgotten = new ForgottenPassword(back: () => ShowForgotten(false));
        ring.Alpha = 0;
        logo = Group("logo",
            ring.At(0, 0, 196, 196),
            cricket.At(0, 0, 128, 128));

        Window(this, "^chat_name", icon: "tool-chat", color: Night.Sheet, content:
        [
            Picture("Chat/meadow", Framing.Cover).Fill(),
            form.Fill(),
            forgotten,
            logo.At(0, 190, 128, 128),
        ]);
        this.At(-240, 6);
    }

    static SceneObject MakeGreeting()
    {
        var name = OneLine("^chat_name", 44, Night.Ink, TextAlign.Center, bold: true);
        return Group("greeting",
            name.At(0, 82, Breadth, 60),
            OneLine("^chat_slogan", Small, Night.Soft, TextAlign.Center).At(0, 42, Breadth, 28));
    }

    SceneObject MakeForm()
    {
        const float forgottenWidth = 114;       // room for the button beside the warning
        // Of these two buttons at the same place, the lit one is shown once both fields are filled.
        var idleButton = Button("^chat_login", Submit, brand: Night);
        var litButton = MainButton("^chat_login", Submit, brand: Night);
        ConnectFields(idleButton, litButton);
        password.WithChildren(IconButton("keyboard", ShowKeys, 44, brand: Night).Name("keyCodeBtn").FromRight(6));
        return Group("loginBox",
            greeting,
            keyCode,
            userName.At(0, -20, Breadth, 56),
            password.At(0, -86, Breadth, 56),
            wrongLabel.Name("wrongLabel").At(-forgottenWidth / 2, SmallLineY, Breadth - forgottenWidth, 28).Hide(),
            MakeForgottenButton(),
            idleButton.Name("loginBtn").At(0, -188, Breadth, 56),
            litButton.Name("loginBtn").At(0, -188, Breadth, 56),
            ownAccount.Name("choiceAccount").At(0, -250, Breadth, 40));
    }

    /// <summary>Makes the small button for a forgotten password, which ends at the right edge of the fields.</summary>
    Button MakeForgottenButton()
    {
        const float padding = 13, fieldsRight = Breadth / 2;
        const float overhang = 10;      // most of the padding, which is invisible, lies beyond the fields
        var button = QuietButton("^chat_forgotten", () => ShowForgotten(true), brand: Night);
        var caption = button.Caption();
        caption.Style = caption.Style with { Size = Small, Color = Night.Soft };
        var textWidth = TextLayout.MeasureWidth(caption.Content, caption.Style);
        button.Object.Pivot = new(1, 0.5f);     // placed by its right edge
        return button.Name("forgetBtn").At(fieldsRight + overhang, SmallLineY, textWidth + 2 * padding, 36);
    }

    /// <summary>Lets the lit login button replace the idle one once both fields are filled.</summary>
    void ConnectFields(Button idle, Button lit)
    {
        userName.Filled += _ => AskForPassword();
        userName.Filled += _ => ShowRightButton();
        password.Filled += _ => ShowRightButton();
        ShowRightButton();

        void ShowRightButton()
        {
            var isComplete = userName.Content != "" && password.Content != "";
            lit.Object.Active = isComplete;
            idle.Object.Active = !isComplete;
        }
    }

    /// <summary>Lets the player type the password next, if the keypad is open.</summary>
    void AskForPassword()
    {
        if (keyCode.Active) Stage.Current.Input.SetFocus(keyCode.Get<Keypad>());
    }

    /// <summary>Makes the keypad for the password, which takes the place of the logo and the greeting.</summary>
    Keypad MakeKeypad()
    {
        var keypad = new Keypad(key => password.PressKey(key), Night).MakeKeys(Keypad.LetterRows);
        keypad.Submitted += Submit;
        keypad.VisibilityChanged += isOpen =>
        {
            logo.Active = !isOpen;
            greeting.Active = !isOpen;
        };
        return keypad.At(0, 136).Hide();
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
        form.Active = !shown;
        forgotten.Object.Active = shown;
    }

    void FoldChoice() => ownAccount.Object.ScaleTo(1, 0, 0.2f);

    /// <param name="masked">True if the cricket wears a mask, for a login in a disguise.</param>
    void HideForm(bool masked)
    {
        form.Active = false;
        forgotten.Object.Active = false;
        logo.Active = true;
        if (masked) cricket.Source = "Chat/cricket_mask";
    }

    Tween GrowLogo(float seconds)
    {
        logo.ScaleTo(1.3f, seconds);
        ring.FadeTo(1, seconds);
        return logo.MoveYTo(0, seconds);
    }

    /// <summary>Turns the ring four times.</summary>
    Tween TurnRing(float seconds) =>
        Tween.Value(ring, 0, -4 * 360, seconds, degrees => ring.Rotation = degrees).With(Eases.InOutCirc);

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
                var length = 12 + i % 3 * 3;        // three lengths by turns
                var outer = rect.Width / 2;
                var inner = outer - length;
                var brightness = 0.15f + 0.85f * i / Blades;
                Brush.Color = Night.Accent.Fade(alpha * brightness);
                canvas.DrawLine(
                    rect.MidX + cos * inner, rect.MidY + sin * inner,
                    rect.MidX + cos * outer, rect.MidY + sin * outer, Brush);
            }
            Brush.StrokeCap = SKStrokeCap.Butt;
        }
    }
}
