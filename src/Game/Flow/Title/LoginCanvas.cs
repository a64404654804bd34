namespace Game;

/// <summary>The title screen: the lit window, and on the left the menu, the form for a new player, or the greeting.</summary>
public sealed class LoginCanvas : Component
{
    public const float TextLeft = 132;

    internal readonly Text subtitle = OneLine("^game_subtitle", Theme.Body, Theme.Lamp);
    readonly SceneObject page;
    readonly SceneObject notices = TextArea();      // empty until a notice opens

    public LoginPanel loginPanel { get; }
    public CreateUserPanel createUserPanel { get; }
    public LoadingPanel loadingPanel { get; }

    /// <summary>The notice, while it is open.</summary>
    NoticeAlert? explainAlert { get => field.IfAlive(); set; }

    [Sample]
    static void Sample()
    {
        Preferences.Set("notice_seen", 1);
        Stage.Current.Load("home");
    }

    [Sample("Scene/home:new")]
    static void NewPlayer()
    {
        Sample();
        Samples.Wait(1);
        gameManager.loginPanel!.Object.Active = false;
        gameManager.loginPanel.loginCanvas.createUserPanel.Object.Active = true;
    }

    [Template("Scene/home")]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new LoginCanvas();
    }

    LoginCanvas()
    {
        loginPanel = new LoginPanel(this);
        createUserPanel = new CreateUserPanel(this);
        loadingPanel = Templates.Create<LoadingPanel>(parent: null);
        page = Group("page",
            MakeShade(),
            TextArea(GameLogo.MakeLeftAligned(TextLeft), subtitle.FromTopLeft(TextLeft, 344, 900, 36)),
            loginPanel,
            notices,     // before the menu, so that Enter closes a notice first
            createUserPanel.Hide());
        Object.With(new MenuSounds());
        this.Fill().WithChildren(
            new NightCity { StartsWithLamp = true },
            page.Fill(),
            loadingPanel.Hide());
    }

    /// <summary>Groups text in an area at the left edge, vertically centred, so that it fits any aspect ratio.</summary>
    public static SceneObject TextArea(params SceneObject[] words) => Group("words", words).FromLeft(0, 1400, 1080);

    /// <summary>Darkens the left half, so that text is legible over the roofs.</summary>
    public static SceneObject MakeShade()
    {
        SceneObject shade = Picture("Title/shade", Framing.Stretch).Fill();
        shade.AnchorMax = new(0.55f, 1);
        return shade;
    }

    protected override void Started()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
        if (Preferences.Int("notice_seen") == 1) return;
        Preferences.Set("notice_seen", 1);
        ShowNotice();
    }

    public void ShowNotice()
    {
        if (explainAlert is null) explainAlert = Templates.Create<NoticeAlert>(notices);
    }

    /// <summary>Leaves the title for the game. The greeting fades in over the title.</summary>
    public void Enter(string nickname)
    {
        Stage.Current.Input.SetFocus(null);
        loadingPanel.Object.Active = true;
        loadingPanel.SetLoading(nickname, () => page.Active = false);
    }
}
