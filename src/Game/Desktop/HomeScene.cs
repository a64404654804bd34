using Engine;

namespace Game;

/// <summary>The desktop of the current chapter: its layers, panels and open windows, through which all features meet.</summary>
public sealed partial class HomeScene : Component
{
    /// <summary>Layer of windows, calls and chapter screens; the layer of the dock's tools beside it; above both the layer of alerts.</summary>
    public SceneObject middle = null!, dialogtool = null!, otherdialogpanel = null!;

    /// <summary>The one switch for all pointer input.</summary>
    public Input eventsystem => Stage.Current.Input;

    /// <summary>An intrusion is open and keeps the tools shut.</summary>
    public bool Iscanopentool() => false;

    public ItemBox notebook = null!;
    public LastGoalDialog goalDialog = null!;
    public ComputerButtonBox computerButtonBox = null!;
    public MailTip mailTip = null!;
    public VideoTip videoTip = null!;
    public NewsPanel newsPanel = null!;
    public LogPanel logPanel = null!;
    public HB3Top hB3Top = null!;

    GameManager gameManager = null!;
    SceneObject panels = null!;
    Image wallpaper = null!;

    /// <summary>A picture that is shown large.</summary>
    public SceneObject? largeDialog { get => field.IfAlive(); set; }

    BrowserMail? mail;
    MailLogin? login;
    public BrowserMail? browserMail { get => mail.IfAlive(); set => mail = value; }
    public MailLogin? mailLogin { get => login.IfAlive(); set => login = value; }

    protected override void Created()
    {
        gameManager = GameManager.Ready();
        gameManager.homeScene = this;
        wallpaper.Source = "Desktop/" + (Stage.Current.SceneName == "homecourse" ? "110000" : "110001");

        // Panels of other rooms, as far as they are there.
        if (Templates.Has("Desktop/itemBox")) notebook = Templates.Create<ItemBox>("Desktop/itemBox", middle)!;
        if (Templates.Has("Desktop/goalPanel")) goalDialog = Templates.Create<LastGoalDialog>("Desktop/goalPanel", panels)!;
        if (Templates.Has("Desktop/mailTip")) mailTip = Templates.Create<MailTip>("Desktop/mailTip", otherdialogpanel)!;
    }
}
