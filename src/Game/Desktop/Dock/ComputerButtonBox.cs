using Data;
using Engine;

namespace Game;

/// <summary>The dock: opens the tools of the chapter and brings their windows to the front.</summary>
public sealed partial class ComputerButtonBox : Component
{
    /// <summary>Numbers of the tools, as links, notes and tables use them.</summary>
    public const int Disguise = 0, Chat = 1, Browser = 2, Scan = 4, Password = 5, Evidence = 6, WebMail = 8, Persons = 9, MailLogin = 10, OwnMail = 11, Phishing = 12, Tracking = 13, Phone = 15;

    /// <param name="X">Place of its window.</param>
    sealed record Tool(int Id, string Icon, string Name, string Template, float X = 0, float Y = 0);

    // In the order of the dock.
    static readonly Tool[] tools =
    [
        new(Browser, "browser", "^btntool09", "Dialog/browserDialog", -245),
        new(WebMail, "webmail", "^btntool08", "Dialog/mailDialog", -240),
        new(MailLogin, "maillogin", "^btntool10", "Dialog/mailLogin", -240),
        new(Chat, "chat", "^btntool07", "Chat/chatLogin", -240, 6),
        new(Disguise, "disguise", "^btntool03", "Dialog/weizhuang", -317, 50),
        new(Password, "password", "^btntool06", "Dialog/passwordDialog", -240),
        new(Persons, "persons", "^btntool01", "Dialog/sqlDialog", -240),
        new(Scan, "picture", "^btntool05", "Dialog/scanDialog"),
        new(Phishing, "phishing", "^btntool11", "Dialog/fishDialog1", -240),
        new(Tracking, "tracking", "^btntool04", "Dialog/zhuizongDialog"),
        new(Phone, "phone", "^btntool12", "Dialog/phoneDialog"),
        new(Evidence, "evidence", "^evidence_title", "Desktop/itemBox"),
    ];

    /// <summary>Tools may be opened: the task is given and nobody calls.</summary>
    public bool iscanclick { get => canClick; set { canClick = value; ShowLock(); } }
    bool canClick;

    readonly Dictionary<int, ComputerButton> buttons = [];
    readonly Dictionary<int, SceneObject> windows = [];
    HomeScene homeScene = null!;

    public ComputerButton? btn_note => buttons.GetValueOrDefault(Evidence);
    public ComputerButton? btn_mail => buttons.GetValueOrDefault(WebMail);
    public ComputerButton? btn_search => buttons.GetValueOrDefault(Browser);
    public ComputerButton? btn_chat => buttons.GetValueOrDefault(Chat);

    /// <summary>The open mail client or its login.</summary>
    internal SceneObject? mailDialog { get => WindowOf(MailLogin); set => windows[MailLogin] = value!; }

    /// <summary>Whether the dock marks a tool as open. Letters of the player's own and those of others have each their button.</summary>
    internal bool IsOpen(int toolid)
    {
        var own = homeScene.browserMail?.userMail == HomeScene.OwnMailbox;
        return toolid switch { WebMail => own, MailLogin => !own && mailDialog is not null, _ => WindowOf(toolid) is not null };
    }

    /// <summary>The open window of a tool.</summary>
    public SceneObject? WindowOf(int toolid) => windows.GetValueOrDefault(toolid).IfAlive();

    protected override void Created()
    {
        homeScene = gameManager.homeScene!;
        var chapter = gameManager.player.GetEventId();
        var given = gameManager.dataManager.dic11[chapter].app.Ids().Select(int.Parse).ToArray();
        foreach (var tool in tools)
            if (Templates.Has(tool.Template) && (chapter == "110000" || tool.Id is Evidence or WebMail || given.Contains(tool.Id)))
                Add(buttons[tool.Id] = ComputerButton.Look(this, tool.Id, tool.Icon, tool.Name));
        ShowLock();
    }

    public void OpenTool(int toolid)
    {
        if (toolid == WebMail) toolid = OwnMail;
        if (!iscanclick && toolid is not (OwnMail or MailLogin)) return;
        if (toolid is OwnMail or MailLogin) { OpenMail(toolid); return; }
        if (toolid == Evidence) { ShowEvidence(); return; }
        if (Array.Find(tools, tool => tool.Id == toolid) is not { } tool) return;

        if (Templates.Create(tool.Template, homeScene.dialogtool) is { } window) Open(window, toolid);
    }

    void OpenMail(int toolid)
    {
        // The player's own letters, the login and the letters of others make room for each other.
        var own = toolid == OwnMail;
        if (homeScene.browserMail is { Object.ActiveInTree: true } client)
        {
            if (own == (client.userMail == HomeScene.OwnMailbox)) { Front(MailLogin); return; }
            client.Hide();
        }
        if (homeScene.mailLogin is { Object.ActiveInTree: true } login)
        {
            if (!own) { Front(MailLogin); return; }
            login.Hide();
        }
        var window = Templates.Create(toolid == MailLogin ? "Dialog/mailLogin" : "Dialog/mailDialog", homeScene.dialogtool);
        if (window is null) return;
        if (window.Get<BrowserMail>() is { } mail) mail.userMail = HomeScene.OwnMailbox;
        if (gameManager.player.GetEventId() != "110000") playerdata.AddHaveLogedMail(HomeScene.OwnMailbox, HomeScene.OwnMailbox);
        Open(window, MailLogin);
    }

    void Open(SceneObject window, int toolid)
    {
        windows[toolid] = window;
        homeScene.dialogtool.ToFront();
        window.Get<CustomDialog>()?.Show();
    }

    /// <summary>Brings the tool's window to the front, or opens it.</summary>
    public void FrontTool(int toolid)
    {
        if (toolid == Evidence) { ShowEvidence(); return; }
        // Chat and disguise are two faces of one conversation.
        var shown = toolid switch
        {
            Chat when WindowOf(Chat) is null && WindowOf(Disguise) is not null => Disguise,
            Disguise when WindowOf(Disguise) is null && WindowOf(Chat) is not null => Chat,
            _ => toolid,
        };
        if (toolid is WebMail or MailLogin || !Front(shown)) OpenTool(toolid);
    }

    bool Front(int toolid)
    {
        if (WindowOf(toolid) is not { } window) return false;
        homeScene.dialogtool.ToFront();
        window.Active = true;
        window.ToFront();
        var place = Array.Find(tools, tool => tool.Id == toolid)!;
        SetZero(window, place.X, place.Y);
        return true;
    }

    public static void SetZero(SceneObject window, float x, float y) => window.MoveTo(x, y, 0.3f);

    void ShowEvidence()
    {
        var box = homeScene.notebook;
        box.Object.Active = true;
        box.Show();
        gameManager.soundManager.PlaySound(11);
        box.Object.ToFront();
    }

    // --- out and in --------------------------------------------------------------------------------------------

    const float Out = -2364;

    /// <summary>Slides the dock out or in. While it moves, clicks count for nothing.</summary>
    public void ShowBtnBox()
    {
        if (Object.X >= 0) Object.MoveXTo(Out, 0.2f);
        else if (Object.X <= -200) Object.MoveXTo(0, 0.2f);
    }
}
