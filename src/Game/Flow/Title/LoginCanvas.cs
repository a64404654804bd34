using Engine;

namespace Game;

/// <summary>The title screen: the lit window, and on the left the menu, the form for a new player, or the way into a chapter.</summary>
public sealed class LoginCanvas : Component
{
    public LoginPanel loginPanel = null!;
    public CreateUserPanel createUserPanel = null!;
    public LoadingPanel loadingPanel = null!;

    SceneObject notices = null!;

    /// <summary>The notice that is open, else null.</summary>
    NoticeAlert? explainAlert { get => field.IfAlive(); set; }

    static GameManager gameManager => GameManager.Instance;

    protected override void Started()
    {
        gameManager.musicManager.PlayMusicLoop(8, false);
        if (gameManager.isshowexplainalert) return;
        gameManager.isshowexplainalert = true;
        ShowNotice();
    }

    public void ShowNotice()
    {
        if (explainAlert is null) explainAlert = Templates.Create<NoticeAlert>("Dialog/noticeAlert", notices);
    }

    /// <summary>Leaves the title for the game.</summary>
    public void Enter(string nickname, bool isnew)
    {
        explainAlert?.Object.Destroy();
        loadingPanel.Object.Active = true;
        loadingPanel.SetLoading(nickname, isnew);
    }

    [Template("Scene/home")]
    static SceneObject Look()
    {
        GameManager.Ready();
        var canvas = new LoginCanvas();
        canvas.loginPanel = new LoginPanel { loginCanvas = canvas };
        canvas.createUserPanel = new CreateUserPanel { loginCanvas = canvas };
        canvas.loadingPanel = Templates.Create<LoadingPanel>("Dialog/loadingPanel", null)!;
        canvas.notices = Group("notices").Fill();
        var page = Group("page",
            Shade(),
            SplashScene.GameLogo().Pin(0, 1).At(104, -96, 900, 240),
            Label("^game_subtitle", Theme.Body, Theme.Lamp, wrap: false).Pin(0, 1).At(136, -328, 900, 36),
            canvas.notices, canvas.loginPanel.Look(), canvas.createUserPanel.Look()).Fill();
        canvas.createUserPanel.Object.Active = false;
        return canvas.Name("LoginCanvas").Fill().Holds(new NightCity { LampIsOn = true }, page, canvas.loadingPanel.Hide());
    }

    /// <summary>Darkens the left half, so that words stand clear of the roofs.</summary>
    static SceneObject Shade()
    {
        SceneObject shade = Picture("Title/shade", Framing.Stretch).Fill();
        shade.AnchorMax = new(0.55f, 1);
        return shade;
    }
}
