using Data;
using Engine;

namespace Game;

/// <summary>The dock: opens the tools of the chapter and brings their windows to the front.</summary>
public sealed partial class ComputerButtonBox : Component
{
    /// <summary>Numbers of the tools, as links, notes and tables use them.</summary>
    public const int Disguise = 0, Chat = 1, Browser = 2, Scan = 4, Password = 5, Evidence = 6, WebMail = 8, Persons = 9, MailLogin = 10, OwnMail = 11, Phishing = 12, Tracking = 13, Phone = 15;

    /// <param name="Template">Path of its window. The tool is in the dock as soon as something has that path.</param>
    sealed record Tool(int Id, string Icon, string Name, string Template);

    // In the order of the dock.
    static readonly Tool[] tools =
    [
        new(Browser, "browser", "^btntool09", Templates.PathOf<NewBrowserDialog>()),
        new(WebMail, "webmail", "^btntool08", Templates.PathOf<BrowserMail>()),
        new(MailLogin, "maillogin", "^btntool10", Templates.PathOf<Game.MailLogin>()),
        new(Chat, "chat", "^btntool07", Templates.PathOf<ChatLogin>()),
        new(Disguise, "disguise", "^btntool03", Templates.PathOf<Weizhuang>()),
        new(Password, "password", "^btntool06", Templates.PathOf<PasswordDialog1>()),
        new(Persons, "persons", "^btntool01", Templates.PathOf<SqlDialog>()),
        new(Scan, "picture", "^btntool05", Templates.PathOf<ScanDialog>()),
        new(Phishing, "phishing", "^btntool11", Templates.PathOf<PhishingDialog1>()),
        new(Tracking, "tracking", "^btntool04", Templates.PathOf<ZhuizongDialog>()),
        new(Phone, "phone", "^btntool12", Templates.PathOf<PhoneCallDialog>()),
        new(Evidence, "evidence", "^evidence_title", Templates.PathOf<ItemBox>()),
    ];

    const string NoFace = "Dialog/AlertWindowAuto";

    /// <summary>Tools may be opened: the task is given and nobody calls.</summary>
    public bool iscanclick => playerdata.isstarttask && !homeScene.DockIsLocked;

    readonly Dictionary<int, ComputerButton> buttons = [];

    /// <summary>The player can borrow a face.</summary>
    internal bool HasMask => buttons.ContainsKey(Disguise) && Chapter.Current.KnowsAFace;

    HomeScene homeScene = null!;

    public ComputerButton? btn_note => buttons.GetValueOrDefault(Evidence);
    public ComputerButton? btn_mail => buttons.GetValueOrDefault(WebMail);
    public ComputerButton? btn_search => buttons.GetValueOrDefault(Browser);

    /// <summary>Whether the dock marks a tool as open. Letters of the player's own and those of others have each their button.</summary>
    internal bool IsOpen(int toolid)
    {
        var own = homeScene.browserMail?.userMail == HomeScene.OwnMailbox;
        return toolid switch { Evidence => homeScene.Evidence.isshow, WebMail => own, MailLogin => !own && WindowOf(MailLogin) is not null, _ => WindowOf(toolid) is not null };
    }

    /// <summary>The open window of a tool. What a login or a list leads to takes its place.</summary>
    public SceneObject? WindowOf(int toolid) => toolid switch
    {
        MailLogin when homeScene.browserMail is { } client => client.Object,
        Chat when homeScene.chatDialog is { } chat => chat.Object,
        Disguise when homeScene.weizhuangDialog is { } chat => chat.Object,
        Phishing when Intrusion.Open is { } breakIn => breakIn.Object,
        Tracking when Windows.Find<NoItemDialog>() is { } notice => notice.Object,
        _ => Array.Find(tools, tool => tool.Id == toolid) is { } tool ? Windows.Find(tool.Template) : null,
    };

    protected override void Created()
    {
        homeScene = gameManager.homeScene!;
        var given = Chapter.Current.Row.app.Ids().Select(int.Parse).ToArray();
        foreach (var tool in tools)
            if (Templates.Has(tool.Template) && (tool.Id is Evidence or WebMail || given.Contains(tool.Id)))
                Add(buttons[tool.Id] = ComputerButton.Look(this, tool.Id, tool.Icon, tool.Name));
        ShowLock();
        Repeat(1, 1, () => { if (!homeScene.eventsystem.AnyHeld) Renew(); });
        Repeat(1, 1, ShowHelp);
        Repeat(0, 0.1f, ShowLetters);
        if (btn_note is { } notes) Repeat(1, 1, () => notes.ShowRed(IsBoardCovered));
        if (buttons.TryGetValue(Phone, out var phone)) Repeat(1, 1, () => phone.ShowRed(playerdata.isstarttask && PhoneBook.ToRing().Any() || PhoneBook.Listed().Any(PhoneBook.IsWorthReading)));
        if (buttons.TryGetValue(Disguise, out var mask)) Repeat(1, 1, () => mask.ShowRed(playerdata.isstarttask && HasMask && Weizhuang.IsSomebodyNew || Weizhuang.IsWorthReading(playerdata.camChatInfo.Keys)));
        if (buttons.TryGetValue(Phishing, out var hook)) Repeat(1, 1, () => hook.ShowRed(playerdata.isstarttask && PhishingDialog1.Targets().Any(target => !Intrusion.IsDone(target))));
    }

    /// <summary>Unread letters are marked unless their mailbox lies in front, whatever lay there when they came.</summary>
    void ShowLetters() => btn_mail?.ShowRed(playerdata.NoReadMail(HomeScene.OwnMailbox) > 0 && Windows.Front is not BrowserMail { userMail: HomeScene.OwnMailbox });

    /// <summary>A window hides that a board is ready: it stands in the notes, too.</summary>
    bool IsBoardCovered => !homeScene.iszhibojian && homeScene.goalDialog.goalitemlist.Values.Any(question => question.isred && Windows.LieAt(question.Object.ScreenRect));

    /// <summary>A tool that the player has only for a while.</summary>
    internal void Lend(int toolid, bool isLent)
    {
        if (buttons.ContainsKey(toolid) == isLent) return;
        if (!isLent)
        {
            buttons.Remove(toolid, out var button);
            button!.Object.Destroy();
            ShowOnNotes();
            return;
        }
        var tool = Array.Find(tools, tool => tool.Id == toolid)!;
        Add(buttons[toolid] = ComputerButton.Look(this, toolid, tool.Icon, tool.Name));
        buttons[toolid].Object.Index = tools.TakeWhile(other => other != tool).Count(other => buttons.ContainsKey(other.Id));
        ShowOnNotes();
    }

    /// <summary>Notes that lie there already have its icon, too.</summary>
    static void ShowOnNotes()
    {
        foreach (var note in Stage.Current.Scene.GetBelow<NoteItem>()) note.ShowTools();
    }

    static int Tracked => gameManager.dataManager.GetShowSurveillanceItems(Chapter.Current.Code).Count;

    /// <summary>The tool can do something with what the note says, by what the player knows so far.</summary>
    static bool Helps(int toolid, ClueRow clue) => toolid switch
    {
        Phishing => PhishingDialog1.Targets().Any(target => target.condition.Ids().Contains(clue.ID.ToString())),
        Tracking => Tracked > 0,
        Disguise => Chapter.Current.KnowsAFace && Weizhuang.Friends > 0,
        _ => true,
    };

    /// <summary>Names of the tools that can do something with a note, as its icons show them, beside the browser.</summary>
    internal IEnumerable<string> Helping(ClueRow clue) =>
        clue.label.Ids().Select(int.Parse).Where(id => id != Browser && buttons.ContainsKey(id) && Helps(id, clue)).Select(id => I18N.Say(Array.Find(tools, tool => tool.Id == id)!.Name));

    (int, int, int, bool)? help;

    /// <summary>Its icon comes to the notes as soon as it helps.</summary>
    void ShowHelp()
    {
        var now = (PhishingDialog1.Targets().Length, Tracked, Weizhuang.Friends, Chapter.Current.KnowsAFace);
        if (help is { } before && before != now) ShowOnNotes();
        help = now;
    }

    /// <summary>A tool that was left open shows what has become known since.</summary>
    void Renew()
    {
        foreach (var tool in tools)
            if (WindowOf(tool.Id)?.Get<CustomDialog>() is { IsOutdated: true, content.Active: true } old)
                Templates.Create(tool.Template, old.Object.Parent)!.Get<CustomDialog>()!.TakePlaceOf(old);
    }

    public void OpenTool(int toolid)
    {
        if (toolid == WebMail) toolid = OwnMail;
        if (!iscanclick && toolid is not (OwnMail or MailLogin))
        {
            buttons.GetValueOrDefault(toolid)?.Object.Nod();
            return;
        }
        if (toolid is OwnMail or MailLogin) { OpenMail(toolid); return; }
        if (toolid == Evidence) { ShowEvidence(); return; }
        if (toolid == Disguise && !Chapter.Current.KnowsAFace)
        {
            if (Windows.Find(NoFace) is null) Windows.Open(NoFace);
            return;
        }
        if (Array.Find(tools, tool => tool.Id == toolid) is not { } tool) return;
        if (toolid == Tracking && Tracked == 0)
        {
            Windows.Open<NoItemDialog>(notice => notice.Init("^surveillance01", "^surveillance18", isOver: () => Tracked > 0));
            return;
        }

        Windows.Open(tool.Template, isTool: true);
    }

    /// <summary>Opens somebody else's mailbox again whose place the player's own letters have taken.</summary>
    internal Action? mailboxLeft;

    /// <summary>The player wants this tool: somebody else's mailbox that is open, and not its login.</summary>
    internal void Choose(int toolid)
    {
        if (toolid != MailLogin || !ReturnToMailbox()) FrontTool(toolid);
    }

    bool ReturnToMailbox()
    {
        if (mailboxLeft is not { } back || homeScene.mailLogin is not null) return false;
        homeScene.browserMail?.Hide();
        back();
        return true;
    }

    void OpenMail(int toolid)
    {
        // The player's own letters, the login and the letters of others make room for each other.
        var own = toolid == OwnMail;
        if (homeScene.browserMail is { Object.ActiveInTree: true } client)
        {
            if (own == (client.userMail == HomeScene.OwnMailbox)) { Front(MailLogin); return; }
            if (own) client.KeepPlace();
            client.Hide();
        }
        if (homeScene.mailLogin is { Object.ActiveInTree: true } login)
        {
            if (!own) { Front(MailLogin); return; }
            login.Hide();
        }
        if (!Chapter.Current.IsTutorial) playerdata.AddHaveLogedMail(HomeScene.OwnMailbox, HomeScene.OwnMailbox);
        if (own) Windows.Open<BrowserMail>(); else Windows.Open<MailLogin>();
    }

    /// <summary>Brings the tool's window to the front, or opens it.</summary>
    public void FrontTool(int toolid)
    {
        if (toolid == Evidence) { ShowEvidence(); return; }
        Renew();
        // A talk that has been held, and holds nothing more, makes way for the next face.
        if (toolid == Disguise && homeScene.weizhuangDialog is { chatOver: true } talk && Weizhuang.IsSomebodyNew && !Weizhuang.IsWorthReading(playerdata.camChatInfo.Keys)) talk.Hide();
        // While a face is only being chosen, or once its talk is over, nobody's is on: that makes way for the player's own chats.
        if (toolid == Chat && WindowOf(Chat) is null && WindowOf(Disguise)?.Get<CustomDialog>() is { } face and (Weizhuang or ChatBox { chatOver: true })) face.Hide();
        if (toolid is WebMail or MailLogin || !Front(toolid)) OpenTool(toolid);
    }

    bool Front(int toolid)
    {
        if (WindowOf(toolid) is not { } window) return false;
        Front(window);
        return true;
    }

    /// <summary>Wherever it has been dragged, and whatever lies over it.</summary>
    internal void Front(SceneObject window)
    {
        window.Parent!.ToFront();
        window.Active = true;
        window.ToFront();
        if (window.Get<NewBrowserDialog>() is { isminimize: true } browser) browser.ResumeMinimize();
        else if (window.Get<CustomDialog>() is { } dialog) window.MoveTo(dialog.Home.X, dialog.Home.Y, 0.3f);
    }

    void ShowEvidence()
    {
        var box = homeScene.Evidence;
        box.Object.Active = true;
        box.Show();
        gameManager.soundManager.PlaySound(Sounds.ToolOpens);
        box.Object.ToFront();
    }

    // --- out and in --------------------------------------------------------------------------------------------

    const float Out = -2364;

    /// <summary>Slides the dock out or in. While it moves, clicks count for nothing.</summary>
    public void ShowBtnBox()
    {
        if (Object.X >= 0) Slide(Out, 180);
        else if (Object.X <= -200) Slide(0, 0);

        void Slide(float to, float arrow)
        {
            Object.MoveXTo(to, 0.2f);
            gameManager.homeScene!.btn_tool.Object.GetBelow<Image>().First().Object.Rotation = arrow;
        }
    }
}
