using Data;
using Engine;
using SkiaSharp;
using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadePhoneDialog
{
    const float Edge = 32, PhoneWidth = 470, PhoneHeight = 776, Bezel = 14, StatusBar = 44, Corner = 38;

    /// <summary>Width of an application's page.</summary>
    internal const float ScreenWidth = PhoneWidth - 2 * Bezel;

    InvadeCodeRun codeRun = null!;
    Text txt_phonename = null!, txt_status = null!, txt_warning = null!, time = null!;
    Panel statusLight = null!;
    Image img_logo = null!, wallpaper = null!;
    SceneObject screen = null!, page = null!, apps = null!;

    [Sample(Chapter = "110002", After = 7)]
    static void OpenLocked() =>
        Windows.Open<InvadePhoneDialog>(phone => phone.userid = BreakIn.SampleTarget(isPhone: true).ID.ToString());

    [Sample(":open", Chapter = "110002")]
    static void Open() => OpenSample();

    internal static InvadePhoneDialog OpenSample()
    {
        OpenLocked();
        var phone = Windows.Find<InvadePhoneDialog>()!;
        Samples.Wait(5);
        phone.screen.Find("sureBtn")!.Get<Button>()!.Press();       // closes the message that the trojan is installed
        phone.Object.GetBelow<InvadeOpenLock>().Single().Object.Destroy();      // removes the lock screen
        phone.ShowHome();
        return phone;
    }

    internal PhoneApp FindApp(PhoneAppKind kind) => machine.Apps.Single(app => app.Kind == kind);

    [Template("Dialog/invadephoneDialog")]
    static SceneObject Look()
    {
        var window = new InvadePhoneDialog { codeRun = new InvadeCodeRun(), page = Group("page") };
        window.img_logo = new Image { Framing = Framing.Cover, Radius = 31 };
        window.txt_phonename = OneLine("", Title, Brand.Ink, bold: true);
        window.txt_status = OneLine("", Body, Brand.Accent);
        window.txt_warning = OneLine("", Body, Brand.Soft, font: "mono");
        window.statusLight = new Panel { Radius = 6, Color = Brand.Accent, TakesPointer = false };
        var face = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 33, TakesPointer = false }.WithChildren(window.img_logo.Fill(margin: 2));
        var owner = Group("owner",
            face.FromTopLeft(0, 0, 66, 66),
            window.txt_phonename.AlongTop(height: 38, left: 84),
            window.statusLight.FromTopLeft(84, 46, 12, 12),
            window.txt_status.AlongTop(top: 36, height: 30, left: 106));
        var warning = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 8, TakesPointer = false }.WithChildren(window.txt_warning.Fill(left: 18, right: 18));

        const float rightMargin = PhoneWidth + 2 * Edge, codeBottom = Edge - 8;
        return window.BuildWindow("^invade_title", "phone",
            TextBacking().AlongTop(height: 276), TextBacking().AlongBottom(height: Edge + InvadeCodeRun.Height + 76),
            owner.AlongTop(top: 24, height: 70, left: Edge, right: rightMargin),
            window.Header(0, 108).AlongTop(top: 116, height: 150, left: Edge, right: rightMargin),
            warning.AlongBottom(bottom: codeBottom + InvadeCodeRun.Height + 10, height: 48, left: Edge, right: rightMargin),
            window.codeRun.AlongBottom(bottom: codeBottom, height: InvadeCodeRun.Height, left: Edge, right: rightMargin),
            window.Telephone().FromRight(Edge, PhoneWidth, PhoneHeight));
    }

    SceneObject Telephone()
    {
        wallpaper = new Image { Framing = Framing.Cover };
        time = OneLine("", Small, SKColors.White, bold: true);
        apps = new SceneObject("apps").With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 3, Spacing = 30 });
        screen = new Panel { Color = new(0xFF16222E), Radius = Corner }.Name("screen").Fill(margin: Bezel);
        screen.ClipRadius = Corner;
        screen.WithChildren(
            wallpaper.Fill(),
            Block(new SKColor(0xFF0D1722).WithAlpha(130)).Fill(),
            apps.FromTopLeft(46, 110).Hide(),
            page.Fill(),
            time.AlongTop(top: 8, height: 30, sides: 28).Hide(),
            Icon("phone", 18, SKColors.White).FromTopRight(28, 14));
        return new Panel { Color = new(0xFF05080B), Border = new(0xFF46535F), BorderWidth = 3, Radius = Corner + Bezel, Shadow = 40 }.Name("telephone").WithChildren(screen);
    }

    void FillTelephone()
    {
        img_logo.Sprite = VorlaResources.instance.LoadAvatar(target.logo);
        txt_phonename.SetText(Owner);
        if (machine.Wallpaper != "") wallpaper.Source = "Image/" + machine.Wallpaper;
        Repeat(0, 1, () => time.Content = Home.hB3Top.crtTime.Content);
        foreach (var app in machine.Apps)
        {
            var (icon, color) = PhonePage.IconOf(app.Kind);
            var face = new Panel { Color = color, Radius = 22, Shadow = 10 };
            SKColor hovered = color.Mix(SKColors.White, 0.2f), pressed = color.Mix(SKColors.Black, 0.2f), disabled = color;
            var button = new Button { Face = face, Colors = [color, hovered, pressed, disabled] };
            button.Clicked += () => AppClick(app);
            face.Object.With(button);
            var name = OneLine(app.Name, Small, SKColors.White, TextAlign.Center, bold: true);
            name.Style = name.Style with { Shadow = new(0xFF0D1722) };      // legible on a pale wallpaper, too
            apps.Add(Group("app-" + app.Kind,
                face.FromTop(0, 88, 88).WithChildren(Icon(icon, 46, SKColors.White)),
                name.AlongTop(top: 94, height: 28, sides: -12)).At(0, 0, 96, 128));
        }
        screen.Add(new InvadeOpenLock(this).Fill());
    }

    /// <summary>The owner's name with the word for a telephone, as a title.</summary>
    internal string Owner() => I18N.Say(target.sqlname) + I18N.Say("^w_phone");
    internal Sprite? Face => img_logo.Sprite;

    /// <param name="bad">True to show the status in red, such as "Locked".</param>
    void ShowStatus(string words, bool bad = false)
    {
        txt_status.SetText(words);
        statusLight.Color = txt_status.Color = bad ? Alarm : Brand.Accent;
    }

    private protected override void Warn(string words, bool isUrgent)
    {
        if (isUrgent) PlaySound("creak");
        txt_warning.SetText(words);
        txt_warning.Color = isUrgent ? Alarm : Brand.Soft;
        txt_warning.Type(0.5f);
    }

    /// <summary>Installs the trojan with a progress bar that covers the telephone until the player confirms.</summary>
    Routine ShowUpload()
    {
        var progress = Meter(8, Brand);
        var title = Label("^phone_muma", Body, Brand.Ink, TextAlign.Center);
        var sureBtn = MainButton("^btn_ok", brand: Brand).PressedByKeys().Name("sureBtn");
        var isConfirmed = false;
        sureBtn.Interactable = false;
        sureBtn.Clicked += () => isConfirmed = true;
        codeRun.Run();
        var box = new Panel { Color = Brand.Ground.WithAlpha(215) }.Fill().WithChildren(new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 14, Shadow = 24 }.At(0, 0, 360, 230).WithChildren(
            title.AlongTop(top: 24, height: 64, sides: 20),
            progress.AlongTop(top: 104, height: 8, sides: 32),
            sureBtn.FromBottom(26, 220, 52)));
        screen.Add(box);
        box.Object.Alpha = 0;
        yield return box.Object.FadeTo(1, 0.2f);
        yield return progress.AnimateTo(1, 2);
        codeRun.Finish("ok");
        title.SetText("^invade_mumalabel02");
        sureBtn.Interactable = true;
        yield return Until(() => isConfirmed);
        yield return box.Object.FadeTo(0, 0.2f);
        box.Object.Destroy();
    }

    // --- pages -------------------------------------------------------------------------------------------------

    internal void ShowHome()
    {
        page.DestroyChildren();
        apps.Active = time.Object.Active = true;        // hidden until now, as the lock screen has its own clock
    }

    /// <summary>Replaces the current page.</summary>
    internal void ShowPage(SceneObject shown)
    {
        page.DestroyChildren();
        apps.Active = false;
        page.Add(shown);
        shown.Alpha = 0;
        shown.FadeTo(1, 0.15f);
    }

    /// <summary>Shows a tip over the current page; it is removed together with the page.</summary>
    internal void ShowTip(SceneObject tip) => page.Add(tip);

    /// <summary>Shows the page of a scan, and returns its list, which is still empty.</summary>
    SceneObject ShowScan(PhoneApp app)
    {
        var list = Column(10);
        ShowPage(AppCover(app, list.AlongTop(top: 190, height: 0, sides: 34)));
        return list;
    }

    /// <summary>Makes a page in front of an application that isn't open yet, with its icon.</summary>
    SceneObject AppCover(PhoneApp app, params SceneObject[] content)
    {
        var (icon, color) = PhonePage.IconOf(app.Kind);
        return new Panel { Color = new SKColor(0xFF0A141C).WithAlpha(225) }.Name("cover").Fill().WithChildren([
            Block(color, 18).FromTop(84, 76, 76).WithChildren(Icon(icon, 40, SKColors.White)), .. content]).Object;
    }

    static void AddScanLine(SceneObject list, string words, bool fails)
    {
        var name = OneLine(words, Small, fails ? Alarm : Brand.Ink);
        var percent = OneLine("", Small, fails ? Alarm : Brand.Accent, TextAlign.Right, font: "mono");
        list.Add(Group("scan",
            name.Fill(right: 70),
            percent.FromRight(0, 70, 30)).At(0, 0, 0, 34));
        Tween.Value(percent, 0, fails ? 0 : 100, 0.5f, now => percent.Content = $"{(int)now}%");
    }

    /// <summary>Shows the lock of an application; solving it opens the application.</summary>
    internal void ShowLock(PhoneApp app)
    {
        ShowStatus("^invadephone07", bad: true);        // "Locked"
        void Open() => OpenApp(app);
        SceneObject lockPanel = app.Lock switch
        {
            PhoneLock.Questions => new InvadeQADialog(app.Questions, Open),
            PhoneLock.Pattern => new FingercodeDialog(app.Code, app.Hint, Open),
            PhoneLock.Password => PhonePasswordDialog.Lock(app, Open),
            PhoneLock.Code => new CodePad(app.Code, app.Hint, Open),
            PhoneLock.None or PhoneLock.Never => throw new ArgumentException($"{app.Kind} has no lock that can be opened"),
        };
        ShowPage(AppCover(app, lockPanel.Fill(top: 170), PhonePage.Back(ShowHome).FromTopLeft(18, StatusBar)));
    }
}
