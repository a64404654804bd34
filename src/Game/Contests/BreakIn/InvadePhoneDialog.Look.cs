using static Game.Intrusion;
using static Game.Theme;

namespace Game;

partial class InvadePhoneDialog
{
    const float Edge = 32, PhoneWidth = 470, PhoneHeight = 776, Bezel = 14, StatusBar = 44, Corner = 38;

    /// <summary>Right margin of everything that is beside the telephone.</summary>
    const float RightMargin = PhoneWidth + 2 * Edge;

    /// <summary>Width of an application's page.</summary>
    internal const float ScreenWidth = PhoneWidth - 2 * Bezel;

    // Beside the telephone
    readonly Image face;
    readonly Panel statusLight = Block(Brand.Accent, radius: 6);
    readonly Text status = OneLine("", Body, Brand.Accent);
    readonly Text warning = OneLine("", Body, Brand.Soft, font: "mono");
    readonly InvadeCodeRun codeRun = new();

    // On its screen
    readonly SceneObject screen;
    readonly SceneObject apps = new SceneObject("apps").With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 3, Spacing = 30 });
    readonly SceneObject page = Group("page");
    readonly Text time = OneLine("", Small, SKColors.White, bold: true);

    [Sample(Chapter = "110002", After = 7)]
    static void OpenLocked() => Windows.Open(new InvadePhoneDialog(SampleID));
    [Sample(":open", Chapter = "110002")]
    static void Open() => OpenSample();

    static string SampleID => BreakIn.SampleTarget(isPhone: true).ID.ToString();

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
    static SceneObject Look() => new InvadePhoneDialog(SampleID);

    internal InvadePhoneDialog(string userid) : base(userid, showsHours: false)
    {
        face = Avatar(target.logo, radius: 31);
        screen = MakeScreen();
        foreach (var app in machine.Apps) apps.Add(MakeAppIcon(app).At(0, 0, 96, 128));
        Repeat(first: 0, every: 1, () => time.Content = Home.TopBar.Time);

        // At the bottom is the running code, and above it a line with the latest warning.
        const float codeBottom = 24, warningHeight = 48;
        const float warningBottom = codeBottom + InvadeCodeRun.Height + 10;
        const float backingHeight = warningBottom + warningHeight + 26;
        var warningBox = MakeSheet().WithChildren(warning.Fill(left: 18, right: 18));
        BuildWindow("phone", viewOffset: 0,
            TextBacking().AlongTop(height: 276),
            TextBacking().AlongBottom(height: backingHeight),
            MakeOwner().AlongTop(top: 24, height: 70, left: Edge, right: RightMargin),
            MakeHead(listLeft: 0, listTop: 108).AlongTop(top: 116, height: 150, left: Edge, right: RightMargin),
            warningBox.AlongBottom(bottom: warningBottom, height: warningHeight, left: Edge, right: RightMargin),
            codeRun.AlongBottom(bottom: codeBottom, height: InvadeCodeRun.Height, left: Edge, right: RightMargin),
            MakeTelephone().FromRight(Edge, PhoneWidth, PhoneHeight));
    }

    // --- beside the telephone ----------------------------------------------------------------------------------

    /// <summary>Makes the owner's face and name, and the status of the break-in.</summary>
    SceneObject MakeOwner()
    {
        var portrait = MakeSheet(radius: 33).WithChildren(face.Fill(margin: 2));
        var name = OneLine("", Title, Brand.Ink, bold: true);
        name.SetText(Owner);
        return Group("owner",
            portrait.FromTopLeft(0, 0, 66, 66),
            name.AlongTop(height: 38, left: 84),
            statusLight.FromTopLeft(84, 46, 12, 12),
            status.AlongTop(top: 36, height: 30, left: 106));
    }

    /// <summary>The owner's name with the word for a telephone, as a title.</summary>
    internal string Owner() => I18N.Say(target.sqlname) + I18N.Say("^w_phone");
    internal Sprite? Face => face.Sprite;

    /// <param name="bad">True to show the status in red, such as "Locked".</param>
    void ShowStatus(string words, bool bad = false)
    {
        var color = bad ? Alarm : Brand.Accent;
        status.SetText(words);
        status.Color = color;
        statusLight.Color = color;
    }

    private protected override void Warn(string words, bool isUrgent)
    {
        if (isUrgent) PlaySound("creak");
        warning.SetText(words);
        warning.Color = isUrgent ? Alarm : Brand.Soft;
        warning.Type(0.5f);
    }

    // --- the telephone -----------------------------------------------------------------------------------------

    Panel MakeTelephone()
    {
        var body = new Panel { Color = new(0xFF05080B), Radius = Corner + Bezel, Shadow = 40 };
        body.Border = new(0xFF46535F);
        body.BorderWidth = 3;
        return body.Name("telephone").WithChildren(screen.Fill(margin: Bezel));
    }

    SceneObject MakeScreen()
    {
        var wallpaperPath = machine.Wallpaper == "" ? "" : "Image/" + machine.Wallpaper;
        var wallpaper = Picture(wallpaperPath, Framing.Cover);
        var shade = Block(new SKColor(0xFF0D1722).WithAlpha(130));
        var ground = new Panel { Color = new(0xFF16222E), Radius = Corner }.Name("screen");
        ground.Object.ClipChildren(cornerRadius: Corner);
        return ground.Object.WithChildren(
            wallpaper.Fill(),
            shade.Fill(),
            apps.FromTopLeft(46, 110).Hide(),
            page.Fill(),
            time.AlongTop(top: 8, height: 30, sides: 28).Hide(),
            Icon("phone", 18, SKColors.White).FromTopRight(28, 14),
            new InvadeOpenLock(this).Fill());
    }

    SceneObject MakeAppIcon(PhoneApp app)
    {
        var (icon, color) = PhonePage.IconOf(app.Kind);
        var face = new Panel { Color = color, Radius = 22, Shadow = 10 };
        SKColor hovered = color.Mix(SKColors.White, 0.2f), pressed = color.Mix(SKColors.Black, 0.2f), disabled = color;
        var button = new Button { Face = face, Colors = [color, hovered, pressed, disabled] };
        button.Clicked += () => AppClick(app);
        face.Object.With(button).WithChildren(Icon(icon, 46, SKColors.White));
        var name = OneLine(app.Name, Small, SKColors.White, TextAlign.Center, bold: true);
        name.Style = name.Style with { Shadow = new(0xFF0D1722) };      // legible on a pale wallpaper, too
        return Group("app-" + app.Kind,
            face.FromTop(0, 88, 88),
            name.AlongTop(top: 94, height: 28, sides: -12));
    }

    /// <summary>Installs the trojan with a progress bar that covers the telephone until the player confirms.</summary>
    Routine ShowUpload()
    {
        var isConfirmed = false;
        var title = Label("^phone_muma", Body, Brand.Ink, TextAlign.Center);
        var progress = Meter(8, Brand);
        var okButton = MainButton("^btn_ok", () => isConfirmed = true, brand: Brand).PressedByKeys();
        okButton.Interactable = false;
        var cover = MakeUploadCover(title, progress, okButton);

        codeRun.Run();
        screen.Add(cover.Fill());
        cover.Alpha = 0;
        yield return cover.FadeTo(1, 0.2f);
        yield return progress.AnimateTo(1, 2);
        codeRun.Finish("ok");
        title.SetText("^invade_mumalabel02");
        okButton.Interactable = true;
        yield return Until(() => isConfirmed);
        yield return cover.FadeTo(0, 0.2f);
        cover.Destroy();
    }

    static SceneObject MakeUploadCover(Text title, Meter progress, Button okButton)
    {
        var box = new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 14, Shadow = 24 };
        box.WithChildren(
            title.AlongTop(top: 24, height: 64, sides: 20),
            progress.AlongTop(top: 104, height: 8, sides: 32),
            okButton.Name("sureBtn").FromBottom(26, 220, 52));
        return new Panel { Color = Brand.Ground.WithAlpha(215) }.WithChildren(box.At(0, 0, 360, 230));
    }

    // --- pages -------------------------------------------------------------------------------------------------

    internal void ShowHome()
    {
        page.DestroyChildren();
        apps.Active = true;
        time.Object.Active = true;        // hidden until now, as the lock screen has its own clock
    }

    internal void ShowPage(SceneObject shown)
    {
        page.DestroyChildren();
        apps.Active = false;
        page.Add(shown);
        shown.FadeIn(0.15f);
    }

    /// <summary>Shows a tip over the current page; it is removed together with the page.</summary>
    internal void ShowTip(SceneObject tip) => page.Add(tip);

    /// <summary>Shows the page of a scan, and returns its list, which is still empty.</summary>
    SceneObject ShowScan(PhoneApp app)
    {
        var list = Column(spacing: 10);
        ShowPage(MakeAppCover(app, list.AlongTop(top: 190, height: 0, sides: 34)));
        return list;
    }

    /// <summary>Makes a page in front of an application that isn't open yet, with its icon.</summary>
    static SceneObject MakeAppCover(PhoneApp app, params SceneObject[] content)
    {
        var (icon, color) = PhonePage.IconOf(app.Kind);
        var sign = Block(color, radius: 18).WithChildren(Icon(icon, 40, SKColors.White));
        var cover = new Panel { Color = new SKColor(0xFF0A141C).WithAlpha(225) };
        return cover.Name("cover").Fill().WithChildren([sign.FromTop(84, 76, 76), .. content]);
    }

    /// <summary>Adds a step of the scan, whose percentage rises; it stays at 0 if the step fails.</summary>
    static void AddScanLine(SceneObject list, string words, bool fails)
    {
        var name = OneLine(words, Small, fails ? Alarm : Brand.Ink);
        var percent = OneLine("", Small, fails ? Alarm : Brand.Accent, TextAlign.Right, font: "mono");
        var finalPercent = fails ? 0 : 100;
        var line = Group("scan",
            name.Fill(right: 70),
            percent.FromRight(0, 70, 30));
        list.Add(line.At(0, 0, 0, 34));
        Tween.Value(percent, 0, finalPercent, 0.5f, now => percent.Content = $"{(int)now}%");
    }

    /// <summary>Shows the lock of an application; solving it opens the application.</summary>
    internal void ShowLock(PhoneApp app)
    {
        ShowStatus(LockedText, bad: true);
        ShowPage(MakeAppCover(app,
            MakeLock(app, opened: () => OpenApp(app)).Fill(top: 170),
            PhonePage.Back(ShowHome).FromTopLeft(18, StatusBar)));
    }

    static SceneObject MakeLock(PhoneApp app, Action opened) => app.Lock switch
    {
        PhoneLock.Questions => new InvadeQADialog(app.Questions, opened),
        PhoneLock.Pattern => new FingercodeDialog(app.Code, app.Hint, opened),
        PhoneLock.Password => PhonePasswordDialog.Lock(app, opened),
        PhoneLock.Code => new CodePad(app.Code, app.Hint, opened),
        PhoneLock.None or PhoneLock.Never => throw new ArgumentException($"{app.Kind} has no lock that can be opened"),
    };
}
