/*
 * Builds Toothbook's login page: a picture side on the left, and on the right a work area where
 * four panels share one place. These are the login form, the form for a forgotten password and two
 * notices. Show keeps one of them active, and FieldFor reads those Active flags to decide which
 * field takes a clue, so panels should be switched only through Show. The buttons lead to Submit,
 * RequestPassword and OpenMailbox, which do the checking and call back here to show the outcome.
 * The keypad is no such panel and is shown and hidden separately.
 */
using static Game.Theme;
using static Game.Toothbook;

namespace Game;

partial class Login
{
    /// <summary>
    /// SideWidth is both the width of the picture side and the left edge of the work area, so the
    /// two always meet.
    /// </summary>
    const float SideWidth = 540, FormWidth = 460;

    static readonly SKColor Wrong = new(0xFFC0303A);

    // The form for the login.
    readonly SceneObject loginForm;
    readonly DragInputField userName = DropField("^toothbook_user", tag: "toothbooklogin", brand: Brand);
    readonly DragInputField password = DropField("^field_password", tag: "toothbooklogin", password: true, brand: Brand);
    readonly Text loginWarning = OneLine("", Small, Wrong);
    readonly Keypad keypad;
    /// <summary>
    /// Read once, when the page is built, from the chapter that is current then.
    /// </summary>
    readonly Text hint = Paragraph(Chapter.Current.PasswordHint, Small, Brand.Soft);

    // The form that asks for a new password.
    readonly SceneObject resetForm;
    readonly DragInputField userToReset = DropField("^toothbook_user", tag: "toothbooklogin2", brand: Brand);
    readonly Text resetWarning = OneLine("", Small, Wrong);

    // What follows from that.
    readonly SceneObject sentNotice;
    readonly SceneObject alreadySentNotice;
    readonly Text sentAddress = OneLine("", Body, Brand.Accent);
    readonly Panel addressLine = Block(Brand.Accent);

    /// <summary>
    /// Creates the keypad before the forms and wires it only if this chapter's password must be
    /// typed. Otherwise it stays hidden, since ShowKeys is then reached neither from Submit nor
    /// from a visible button.
    /// </summary>
    [Template("Browser/toothbook_login")]
    Login()
    {
        userName.Filled += _ => password.ClearError();      // the password may be right for this name
        keypad = new Keypad(key => password.PressKey(key), Brand, 56).MakeKeys(Keypad.DigitRows, hint).At(0, -294).Hide();
        if (MustTypePassword)
        {
            // Links both ways: the field knows its keypad, and submitting on the keypad does the
            // same as the login button.
            password.Keypad = keypad;
            keypad.Submitted += Submit;
            userName.Filled += _ => ShowKeys();       // the password is next, and its hint is above the keys
        }

        loginForm = MakeLoginForm();
        resetForm = MakeResetForm();
        // The link is empty until SendPassword calls ShowAddress, which also replaces the width
        // given here.
        sentNotice = MakeNotice("mailChange", "mail", "^toothbook_resetsent").WithChildren(
            MakeAddressLink().At(0, -34, FormWidth, 36));
        alreadySentNotice = MakeNotice("stopSecondSend", "info", "^toothbook_resetagain");
        var work = Group("work",
            loginForm,
            resetForm,
            sentNotice,
            alreadySentNotice,
            keypad);
        Object.With(new Panel { Color = Brand.Sheet });
        this.Name("toothbook_login").WithChildren(
            MakeBrandSide().AlongLeft(width: SideWidth),
            work.Fill(left: SideWidth));
    }

    /// <summary>Makes the left half, with Toothbook's picture and slogan.</summary>
    static SceneObject MakeBrandSide()
    {
        var slogan = OneLine("^toothbook_slogan", Theme.Head, SKColors.White, TextAlign.Center, bold: true);
        var count = Label("^toothbook_smiles", Body, SKColors.White, TextAlign.Center);
        return new Panel { Color = Sky }.WithChildren(
            Picture("Browser/smiles", Framing.Cover).AlongTop(height: 168),
            Picture("Browser/smiles", Framing.Cover).AlongBottom(height: 168),
            Picture("Browser/toothbook").At(0, 70, 220, 220),
            slogan.At(0, -84, SideWidth - 40, 56),
            count.At(0, -150, SideWidth - 120, 64));
    }

    SceneObject MakeLoginForm()
    {
        // The fields are centred on 0, so the password ends at 230. A gap of 8 and half the
        // button, 26, put the button's centre at 264.
        const float keysSize = 52, keysX = FormWidth / 2 + 8 + keysSize / 2;        // beside the password
        var keysButton = IconButton("keyboard", ShowKeys, keysSize, brand: Brand);
        keysButton.Object.Active = MustTypePassword;
        var loginButton = MainButton("^toothbook_login", Submit, brand: Brand);
        var forgotButton = QuietButton("^toothbook_forgot", ShowResetForm, brand: Brand);
        var logoX = I18N.IsChinese ? 45 : 17;       // centres the logo, whose name has another width in Chinese
        // The warning has a row of its own, from -14 down to -42, between the password, which ends
        // at -10, and the button, which begins at -54. Nothing has to move when it appears.
        return Group("login",
            Logo("toothbook").At(logoX, 196, 274, 70),
            userName.Name("userName").At(0, 96, FormWidth, 60),
            password.Name("password").At(0, 20, FormWidth, 60),
            keysButton.Name("inputCodeBtn").At(keysX, 20),
            loginWarning.At(0, -28, FormWidth, 28).Hide(),
            loginButton.Name("loginBtn").At(0, -84, FormWidth, 60),
            forgotButton.Name("forget_password").At(0, -154, FormWidth, 48));
    }

    /// <summary>
    /// Reached through ShowResetForm, which hides the keypad first and copies the name from the
    /// login form. Cancelling returns to the login form without sending anything.
    /// </summary>
    SceneObject MakeResetForm()
    {
        var title = OneLine("^toothbook_forgot", 34, Brand.Ink, TextAlign.Center, bold: true);
        var explanation = Label("^toothbook_resetwhy", Body, Brand.Soft, TextAlign.Center);
        var resetButton = MainButton("^toothbook_reset", RequestPassword, brand: Brand);
        var cancelButton = QuietButton("^btn_cancel", ShowLoginForm, brand: Brand).OnEscape();
        return Group("forgetPassword",
            title.At(0, 176, FormWidth, 48),
            explanation.At(0, 110, FormWidth, 64),
            userToReset.Name("passwordInput").At(0, 30, FormWidth, 60),
            resetWarning.At(0, -18, FormWidth, 28).Hide(),
            resetButton.Name("submitBtn").At(0, -74, FormWidth, 60),
            cancelButton.Name("cancelBtn").At(0, -144, FormWidth, 48));
    }

    /// <summary>
    /// Makes either of the notices that can follow RequestPassword. After a password was sent, the
    /// way back leads to a login form that already holds the account's name, so only the password
    /// is left to enter.
    /// </summary>
    SceneObject MakeNotice(string name, string icon, string text)
    {
        var words = Label(text, Title, Brand.Ink, TextAlign.Center);
        var backButton = Button("^toothbook_back", ShowLoginForm, brand: Brand).OnEscape();
        return Group(name,
            Icon(icon, 64, Brand.Accent).At(0, 130),
            words.At(0, 40, FormWidth + 60, 110),
            backButton.Name("btn_backtologin").At(0, -120, 240, 52));
    }

    /// <summary>Makes the underlined address of the mailbox to which the new password was sent.</summary>
    SceneObject MakeAddressLink() =>
        new SceneObject("address").OnClick(OpenMailbox).WithChildren(
            sentAddress.Name("mail_info").Fill(),
            addressLine.FromBottomLeft(0, 0, 0, 1));

    /// <summary>
    /// Leaves the keypad and the contents of the fields as they are.
    /// </summary>
    void ShowLoginForm() => Show(loginForm);

    /// <summary>
    /// Compares by reference, so the argument must be one of the four panels. Any other object
    /// would hide them all.
    /// </summary>
    void Show(SceneObject panel)
    {
        foreach (var part in new[] { loginForm, resetForm, sentNotice, alreadySentNotice }) part.Active = part == panel;
    }

    /// <summary>
    /// Takes the masked address, for display only. OpenMailbox uses the full one, kept in sentTo.
    /// </summary>
    void ShowAddress(string address)
    {
        // The text must be set before it is measured, because the width is taken from the field's
        // own content and style.
        sentAddress.SetText(address);
        // Rounded up, with 2 to spare, so that the text fits: 203.4 becomes 206.
        var width = MathF.Ceiling(TextLayout.MeasureWidth(sentAddress.Content, sentAddress.Style)) + 2;
        // The text fills its parent, the clickable link, so the parent gets the width. The
        // underline has a fixed width and must be set too.
        sentAddress.Object.Parent!.Width = width;
        addressLine.Object.Width = width;
    }
}
