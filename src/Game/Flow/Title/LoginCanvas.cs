using Engine;

namespace Game;

/// <summary>The title screen: the lit window, and on the left the menu, the form for a new player, or the greeting.</summary>
public sealed class LoginCanvas : Component
{
    /// <summary>Left margin of all text.</summary>
    public const float TextLeft = 132;

    public LoginPanel loginPanel = null!;
    public CreateUserPanel createUserPanel = null!;
    public LoadingPanel loadingPanel = null!;

    internal readonly Text subtitle = Kit.Label("^game_subtitle", Theme.Body, Theme.Lamp, wrap: false);

    SceneObject page = null!, notices = null!;

    /// <summary>The notice, while it is open.</summary>
    NoticeAlert? explainAlert { get => field.IfAlive(); set; }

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
        var canvas = new LoginCanvas();
        canvas.loginPanel = new LoginPanel { loginCanvas = canvas };
        canvas.createUserPanel = new CreateUserPanel { loginCanvas = canvas };
        canvas.loadingPanel = Templates.Create("Dialog/loadingPanel", parent: null)!.Get<LoadingPanel>()!;
        canvas.notices = TextArea();
        canvas.page = Group("page",
            MakeShade(),
            TextArea(GameLogo.MakeLeftAligned(TextLeft), canvas.subtitle.FromTopLeft(TextLeft, 344, 900, 36)),
            canvas.loginPanel.Look(),
            canvas.notices,     // before the menu, so that Enter closes a notice first
            canvas.createUserPanel.Look()).Fill();
        canvas.createUserPanel.Object.Active = false;
        canvas.Name("LoginCanvas").Fill().Object.With(new MenuSounds());
        return canvas.WithChildren(
            new NightCity { StartsWithLamp = true },
            canvas.page,
            canvas.loadingPanel.Hide());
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
}
