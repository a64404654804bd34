using Engine;
using SkiaSharp;
using static Game.Theme;
using static Game.Toothbook;

namespace Game;

partial class Login
{
    const float SideWidth = 540, FormWidth = 460;

    static readonly SKColor Wrong = new(0xFFC0303A);

    DragInputField userName = null!, password = null!, userToReset = null!;
    SceneObject loginForm = null!, resetForm = null!, sentNotice = null!, alreadySentNotice = null!;
    Keypad keypad = null!;
    Text loginWarning = null!, resetWarning = null!, sentAddress = null!, hint = null!;
    Panel addressLine = null!;

    [Template("Browser/toothbook_login")]
    static SceneObject Look()
    {
        var page = new Login
        {
            userName = DropField("^toothbook_user", tag: "toothbooklogin", brand: Brand).Name("userName"),
            password = DropField("^field_password", tag: "toothbooklogin", password: true, brand: Brand).Name("password"),
            userToReset = DropField("^toothbook_user", tag: "toothbooklogin2", brand: Brand).Name("passwordInput"),
            loginWarning = OneLine("", Small, Wrong).Hide(), resetWarning = OneLine("", Small, Wrong).Hide(),
            sentAddress = OneLine("", Body, Brand.Accent).Name("mail_info"), addressLine = Block(Brand.Accent),
            hint = Paragraph(Chapter.Current.PasswordHint, Small, Brand.Soft),
        };
        page.userName.Filled += _ => page.RemovePasswordWarning();      // the password may be right for this name
        page.keypad = new Keypad(key => page.password.PressKey(key), Brand, 56).MakeKeys(Keypad.DigitRows, page.hint).At(0, -294).Hide();

        if (MustTypePassword)
        {
            page.password.Keypad = page.keypad;
            page.keypad.Submitted += page.Submit;
            page.userName.Filled += _ => page.ShowKeys();       // the password is next, and its hint is above the keys
        }

        page.loginForm = page.LoginForm();
        page.resetForm = page.ResetForm();
        var address = new SceneObject("address").OnClick(page.OpenMailbox).WithChildren(
            page.sentAddress.Fill(),
            page.addressLine.FromBottomLeft(0, 0, 0, 1));
        page.sentNotice = page.Notice("mailChange", "mail", "^toothbook_resetsent", address.At(0, -34, FormWidth, 36));
        page.alreadySentNotice = page.Notice("stopSecondSend", "info", "^toothbook_resetagain");
        var work = Group("work", page.loginForm, page.resetForm, page.sentNotice, page.alreadySentNotice, page.keypad.Object).Fill(left: SideWidth);
        return page.Name("toothbook_login").Object.With(new Panel { Color = Brand.Sheet }).WithChildren(BrandSide(), work);
    }

    /// <summary>Creates the left half, with Toothbook's picture and slogan.</summary>
    static SceneObject BrandSide() => new Panel { Color = Sky }.WithChildren(
        Picture("Browser/smiles", Framing.Cover).AlongTop(height: 168),
        Picture("Browser/smiles", Framing.Cover).AlongBottom(height: 168),
        Picture("Browser/toothbook").At(0, 70, 220, 220),
        Label("^toothbook_slogan", Theme.Head, SKColors.White, TextAlign.Center, bold: true, wrap: false).At(0, -84, SideWidth - 40, 56),
        Label("^toothbook_smiles", Body, SKColors.White, TextAlign.Center).At(0, -150, SideWidth - 120, 64)).AlongLeft(width: SideWidth).Object;

    SceneObject LoginForm()
    {
        var keys = IconButton("keyboard", ShowKeys, 52, brand: Brand).Name("inputCodeBtn");
        keys.Object.Active = MustTypePassword;
        var logoX = I18N.IsChinese ? 45 : 17;       // centres the logo, whose name has another width in Chinese
        return Group("login",
            Logo("toothbook").At(logoX, 196, 274, 70),
            userName.At(0, 96, FormWidth, 60),
            password.At(0, 20, FormWidth, 60),
            keys.At(FormWidth / 2 + 34, 20),
            loginWarning.At(0, -28, FormWidth, 28),
            MainButton("^toothbook_login", Submit, brand: Brand).Name("loginBtn").At(0, -84, FormWidth, 60),
            QuietButton("^toothbook_forgot", ShowResetForm, brand: Brand).Name("forget_password").At(0, -154, FormWidth, 48));
    }

    /// <summary>Creates the form that asks for a new password.</summary>
    SceneObject ResetForm() => Group("forgetPassword",
        Label("^toothbook_forgot", 34, Brand.Ink, TextAlign.Center, bold: true, wrap: false).At(0, 176, FormWidth, 48),
        Label("^toothbook_resetwhy", Body, Brand.Soft, TextAlign.Center).At(0, 110, FormWidth, 64),
        userToReset.At(0, 30, FormWidth, 60),
        resetWarning.At(0, -18, FormWidth, 28),
        MainButton("^toothbook_reset", RequestPassword, brand: Brand).Name("submitBtn").At(0, -74, FormWidth, 60),
        QuietButton("^btn_cancel", () => Show(loginForm), brand: Brand).OnEscape().Name("cancelBtn").At(0, -144, FormWidth, 48));

    SceneObject Notice(string name, string icon, string words, params SceneObject[] content) =>
        Group(name, [Icon(icon, 64, Brand.Accent).At(0, 130), Label(words, Title, Brand.Ink, TextAlign.Center).At(0, 40, FormWidth + 60, 110), .. content,
            Button("^toothbook_back", () => Show(loginForm), brand: Brand).OnEscape().Name("btn_backtologin").At(0, -120, 240, 52)]);

    void Show(SceneObject panel)
    {
        foreach (var part in new[] { loginForm, resetForm, sentNotice, alreadySentNotice }) part.Active = part == panel;
    }

    void ShowAddress(string address)
    {
        sentAddress.SetText(address);
        var width = MathF.Ceiling(TextLayout.MeasureWidth(sentAddress.Content, sentAddress.Style)) + 2;
        sentAddress.Object.Parent!.Width = width;
        addressLine.Object.Width = width;
    }
}
