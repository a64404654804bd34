using DisguiseWindow = Game.Weizhuang;       // in which the player chooses whom to talk to
using PhishingWindow = Game.PhishingDialog1;

namespace Game;

/// <summary>The dock: opens the tools of the chapter and brings their windows to the front.</summary>
public sealed partial class ComputerButtonBox : Component
{
    /// <summary>
    /// Ids of the tools in links, notes and tables. WebMail and OwnMail are both
    /// the player's own mailbox, MailLogin leads to other people's mailboxes.
    /// </summary>
    public const int
        Disguise = 0, Chat = 1, Browser = 2, Scan = 4, Password = 5, Evidence = 6, WebMail = 8, Persons = 9,
        MailLogin = 10, OwnMail = 11, Phishing = 12, Tracking = 13, Phone = 15;

    /// <param name="Template">Path of its window. The dock shows only tools whose template exists.</param>
    sealed record Tool(int Id, string Icon, string Name, string Template);

    // In the order of the dock.
    static readonly Tool[] tools =
    [
        new(Browser, "browser", "^btntool09", Templates.PathOf<NewBrowserDialog>()),
        new(WebMail, "webmail", "^btntool08", Templates.PathOf<BrowserMail>()),
        new(MailLogin, "maillogin", "^btntool10", Templates.PathOf<Game.MailLogin>()),
        new(Chat, "chat", "^btntool07", Templates.PathOf<ChatLogin>()),
        new(Disguise, "disguise", "^btntool03", Templates.PathOf<DisguiseWindow>()),
        new(Password, "password", "^btntool06", Templates.PathOf<PasswordDialog1>()),
        new(Persons, "persons", "^btntool01", Templates.PathOf<SqlDialog>()),
        new(Scan, "picture", "^btntool05", Templates.PathOf<ScanDialog>()),
        new(Phishing, "phishing", "^btntool11", Templates.PathOf<PhishingWindow>()),
        new(Tracking, "tracking", "^btntool04", Templates.PathOf<ZhuizongDialog>()),
        new(Phone, "phone", "^btntool12", Templates.PathOf<PhoneCallDialog>()),
        new(Evidence, "evidence", "^evidence_title", Templates.PathOf<ItemBox>()),
    ];

    static Tool? FindTool(int id) => Array.Find(tools, tool => tool.Id == id);

    /// <summary>Template of the alert that the disguise can't be used at the moment.</summary>
    const string NoFaceAlert = "Dialog/AlertWindowAuto";

    /// <summary>True if tools can be opened: the player has the task, and no call or contest locks the dock.</summary>
    internal bool CanOpenTools => Chapter.HasTask && !homeScene.DockIsLocked;
    public bool iscanclick => CanOpenTools;

    HomeScene homeScene = null!;        // Home is already null in the last frame of a desktop that is destroyed

    /// <summary>Buttons by tool id: the tools that the player has in this chapter.</summary>
    readonly Dictionary<int, ComputerButton> buttons = [];

    /// <summary>True if the dock has the disguise and the story allows its use at the moment.</summary>
    internal bool CanDisguise => buttons.ContainsKey(Disguise) && Chapter.Current.AllowsDisguise;

    internal ComputerButton? ButtonOf(int toolid) => buttons.GetValueOrDefault(toolid);
    public ComputerButton? btn_note => ButtonOf(Evidence);
    public ComputerButton? btn_mail => ButtonOf(WebMail);
    public ComputerButton? btn_search => ButtonOf(Browser);

    /// <summary>Brings back the evidence box's button, which is hidden while the box is open.</summary>
    internal void ShowEvidenceButton() => ButtonOf(Evidence)?.Grow();

    internal void HideEvidenceButton() => ButtonOf(Evidence)?.Shrink();

    /// <summary>
    /// True if the dock marks the tool as open. An open mailbox marks one of
    /// two buttons: that of the player's own mailbox, or that of the mail login.
    /// </summary>
    internal bool IsOpen(int toolid)
    {
        if (toolid == Evidence) return homeScene.Evidence.IsOpenedByPlayer;
        var isOwnMailOpen = homeScene.browserMail is { IsOwn: true };
        if (toolid == WebMail) return isOwnMailOpen;
        if (toolid == MailLogin && isOwnMailOpen) return false;
        return WindowOf(toolid) is not null;
    }

    /// <summary>The open window of a tool, or the one that has replaced it, such as a mailbox after its login.</summary>
    public SceneObject? WindowOf(int toolid) => toolid switch
    {
        MailLogin when homeScene.browserMail is { } client => client.Object,
        Chat when homeScene.chatDialog is { } chat => chat.Object,
        Disguise when homeScene.DisguisedChat is { } chat => chat.Object,
        Phishing when Intrusion.Current is { } breakIn => breakIn.Object,
        Tracking when Windows.Find<NoItemDialog>() is { } notice => notice.Object,
        _ => FindTool(toolid) is { } tool ? Windows.Find(tool.Template) : null,
    };

    protected override void Created()
    {
        homeScene = Home;
        AddToolsOfChapter();
        ShowLock();
        Repeat(first: 1, every: 1, ReplaceOutdatedUnlessHeld);
        Repeat(first: 1, every: 1, UpdateNoteTools);
        Repeat(first: 0, every: 0.1f, MarkUnreadMail);
        MarkToolsWithNews();

        // A window isn't replaced while the player is pressing or dragging something in it.
        void ReplaceOutdatedUnlessHeld()
        {
            if (!homeScene.Input.AnyHeld) ReplaceOutdatedWindows();
        }
    }

    /// <summary>Adds the buttons of the chapter's tools. All chapters have the evidence box and the own mailbox.</summary>
    void AddToolsOfChapter()
    {
        var given = Chapter.Current.Row.app.Ids().Select(int.Parse).ToArray();
        foreach (var tool in tools)
        {
            var isGiven = tool.Id is Evidence or WebMail || given.Contains(tool.Id);
            if (isGiven && Templates.Has(tool.Template)) AddButton(tool);
        }
    }

    /// <summary>Keeps a mark on the button of each tool with which there is something new to do.</summary>
    void MarkToolsWithNews()
    {
        // The evidence box also opens the boards of questions, which helps while a window hides a question.
        MarkWhile(Evidence, () => IsReadyQuestionBehindWindow);
        MarkWhile(Phone, () => HasNewContact() || HasUntakenClueInCall());
        MarkWhile(Disguise, () => HasNewPartner() || HasUntakenClueInDisguise);
        MarkWhile(Phishing, HasNewTarget);

        bool HasNewContact() => Chapter.HasTask && PhoneBook.NotYetRung().Any();
        bool HasUntakenClueInCall() => PhoneBook.Listed().Any(PhoneBook.IsWorthReading);
        bool HasNewPartner() => Chapter.HasTask && CanDisguise && DisguiseWindow.HasNewPartner;
        bool HasNewTarget() => Chapter.HasTask && PhishingWindow.KnownTargets().Any(target => !Intrusion.IsDone(target));
    }

    /// <summary>Marks the tool's button as long as there is something new to do with the tool.</summary>
    void MarkWhile(int toolid, Func<bool> hasNews)
    {
        if (buttons.TryGetValue(toolid, out var button)) Repeat(first: 1, every: 1, () => button.ShowRed(hasNews()));
    }

    void AddButton(Tool tool)
    {
        var button = new ComputerButton(this, tool.Id, tool.Icon, tool.Name);
        buttons[tool.Id] = button;
        column.Add(button);
    }

    /// <summary>Marks unread letters, unless the player's own mailbox is in front.</summary>
    void MarkUnreadMail()
    {
        var hasUnread = playerdata.NoReadMail(HomeScene.OwnMailbox) > 0;
        var isMailboxInFront = Windows.Front is BrowserMail { IsOwn: true };
        ButtonOf(WebMail)?.ShowRed(hasUnread && !isMailboxInFront);
    }

    /// <summary>True if a window covers a question whose board is ready.</summary>
    bool IsReadyQuestionBehindWindow
    {
        get
        {
            if (homeScene.ArePanelsHidden) return false;
            var readyQuestions = homeScene.QuestionPanel.Questions.Values.Where(question => question.IsBoardReady);
            return readyQuestions.Any(question => Windows.AnyAt(question.Object.ScreenRect));
        }
    }

    /// <summary>Adds or removes a tool that the player has only for a while.</summary>
    internal void SetLent(int toolid, bool isLent)
    {
        var isInDock = buttons.ContainsKey(toolid);
        if (isInDock == isLent) return;
        if (isLent) InsertButton(FindTool(toolid)!);
        else if (buttons.Remove(toolid, out var button)) button.Object.Destroy();
        RefreshNoteTools();
    }

    /// <summary>Adds the tool's button at its place among the others.</summary>
    void InsertButton(Tool tool)
    {
        AddButton(tool);
        var buttonsAbove = tools.TakeWhile(other => other != tool).Count(other => buttons.ContainsKey(other.Id));
        buttons[tool.Id].Object.Index = buttonsAbove;
    }

    static void RefreshNoteTools()
    {
        foreach (var note in Stage.Current.Scene.GetBelow<NoteItem>()) note.ShowTools();
    }

    static int TrackableCount => gameManager.dataManager.GetShowSurveillanceItems(Chapter.Current.Code).Count;

    /// <summary>True if the tool can already do something with the note. Until then its icon isn't shown on the note.</summary>
    static bool CanUse(int toolid, ClueRow clue)
    {
        return toolid switch
        {
            Phishing => PhishingWindow.KnownTargets().Any(LeadsTo),
            Tracking => TrackableCount > 0,     // any person who can be tracked, whatever the note says
            Disguise => Chapter.Current.AllowsDisguise && DisguiseWindow.PartnerCount > 0,
            _ => true,
        };

        // The condition of a target is a list of clues.
        bool LeadsTo(TargetRow target) => target.condition.Ids().Contains(clue.ID.ToString());
    }

    /// <summary>Names of the tools whose icons are on a note, without the browser.</summary>
    internal IEnumerable<string> ToolNamesFor(ClueRow clue)
    {
        var shown = Clue.ToolsFor(clue).Where(id => id != Browser && buttons.ContainsKey(id) && CanUse(id, clue));
        return shown.Select(id => I18N.Say(FindTool(id)!.Name));
    }

    /// <summary>What the tools could do at the last check.</summary>
    (int Targets, int Trackable, int Partners, bool AllowsDisguise)? lastUsability;

    /// <summary>Refreshes the icons on notes when a tool can do more than before.</summary>
    void UpdateNoteTools()
    {
        if (homeScene.Evidence.HasPointer) return;      // notes move when one above them gets its first icon
        var targetCount = PhishingWindow.KnownTargets().Length;
        var now = (targetCount, TrackableCount, DisguiseWindow.PartnerCount, Chapter.Current.AllowsDisguise);
        if (lastUsability is { } before && before != now) RefreshNoteTools();
        lastUsability = now;
    }

    /// <summary>Replaces open tools that would show more if they were opened now.</summary>
    void ReplaceOutdatedWindows()
    {
        foreach (var tool in tools)
        {
            var window = WindowOf(tool.Id)?.Get<CustomDialog>();
            if (window is not { IsOutdated: true }) continue;
            var isFullyOpen = window.content.Active;        // false while the window grows or shrinks
            if (!isFullyOpen) continue;
            var newWindow = Templates.Create(tool.Template, window.Object.Parent)!.Get<CustomDialog>()!;
            newWindow.Replace(window);
        }
    }

    /// <summary>
    /// Opens the tool, or shows a notice if there is nothing to do with it yet. Letters can
    /// be read at any time, but a call or a contest locks all other tools: their buttons then only pulse.
    /// </summary>
    public void OpenTool(int toolid)
    {
        var isOwnMail = toolid is WebMail or OwnMail;       // two ids for the same mailbox
        if (isOwnMail || toolid == MailLogin)
        {
            OpenMail(wantsOwn: isOwnMail);
            return;
        }
        if (!CanOpenTools)
        {
            ButtonOf(toolid)?.Object.Pulse();
            return;
        }
        if (toolid == Evidence) ShowEvidence();
        else if (toolid == Disguise && !Chapter.Current.AllowsDisguise) ShowNoFaceAlert();
        else if (toolid == Tracking && TrackableCount == 0) ShowNothingToTrack();
        else if (FindTool(toolid) is { } tool) Windows.Open(tool.Template, isTool: true);
    }

    static void ShowNoFaceAlert()
    {
        if (Windows.Find(NoFaceAlert) is null) Windows.Open(NoFaceAlert);
    }

    static void ShowNothingToTrack() =>
        Windows.Open<NoItemDialog>(notice => notice.Init("^surveillance01", "^surveillance18", isOver: () => TrackableCount > 0));

    /// <summary>Reopens the other person's mailbox that was closed for the player's own letters; null if there is none.</summary>
    internal Action? reopenMailbox;

    /// <summary>
    /// Opens a tool from the dock. If the player has left another person's mailbox
    /// to read their own letters, the mail login leads back to that mailbox at once.
    /// </summary>
    internal void Choose(int toolid)
    {
        var isLoginClosed = homeScene.mailLogin is null;
        if (toolid == MailLogin && isLoginClosed && reopenMailbox is { } reopen)
        {
            homeScene.browserMail?.Hide();
            reopen();
        }
        else FrontTool(toolid);
    }

    /// <summary>Opens the player's own mailbox, or the login to another one. These windows replace each other.</summary>
    void OpenMail(bool wantsOwn)
    {
        var mailbox = IfVisible(homeScene.browserMail);
        var login = IfVisible(homeScene.mailLogin);
        if (mailbox?.IsOwn == wantsOwn)
        {
            BringToFront(mailbox.Object);
            return;
        }
        if (wantsOwn) mailbox?.KeepForReturn();     // the player can return to it without a password
        mailbox?.Hide();
        if (login is not null && !wantsOwn)
        {
            BringToFront(login.Object);
            return;
        }
        login?.Hide();
        // The login fills in the passwords that the player has used, and now also that of the own mailbox.
        if (!Chapter.Current.IsTutorial) playerdata.RememberPassword(HomeScene.OwnMailbox, HomeScene.OwnPassword);
        if (wantsOwn) Windows.Open<BrowserMail>();
        else Windows.Open<MailLogin>();

        static T? IfVisible<T>(T? window) where T : Component => window is { Object.ActiveInTree: true } ? window : null;
    }

    /// <summary>Brings the tool's window to the front, or opens it.</summary>
    public void FrontTool(int toolid)
    {
        if (toolid == Evidence)
        {
            ShowEvidence();
            return;
        }
        ReplaceOutdatedWindows();       // such as a list that lacks a new person
        MakeRoomFor(toolid);
        // The open mailbox may be that of another person. OpenTool checks that, and brings the right one to the front.
        var isMail = toolid is WebMail or MailLogin;
        if (!isMail && WindowOf(toolid) is { } window) BringToFront(window);
        else OpenTool(toolid);
    }

    /// <summary>True if someone to whom the player has talked in disguise has said a clue that can still be taken.</summary>
    static bool HasUntakenClueInDisguise => DisguiseWindow.HasUntakenClue(friends: playerdata.camChatInfo.Keys);

    /// <summary>
    /// Hides the window of the disguise if the player needs it no longer, and wants
    /// to talk to the next person in disguise, or to open the player's own chats.
    /// </summary>
    void MakeRoomFor(int toolid)
    {
        if (WindowOf(Disguise)?.Get<CustomDialog>() is not { } disguise) return;
        var isTalking = disguise is ChatBox { chatOver: false };
        if (isTalking) return;
        var hasTalked = disguise is ChatBox;        // otherwise the player is still choosing whom to talk to
        var canTalkToNext = hasTalked && DisguiseWindow.HasNewPartner && !HasUntakenClueInDisguise;
        var isInTheWay = toolid switch
        {
            Disguise => canTalkToNext,
            Chat => WindowOf(Chat) is null,
            _ => false,
        };
        if (isInTheWay) disguise.Hide();
    }

    /// <summary>Brings a window to the front, and back to its usual place.</summary>
    internal void BringToFront(SceneObject window)
    {
        var layer = window.Parent!;     // tools and other windows have one each
        layer.ToFront();
        window.Active = true;
        window.ToFront();
        if (window.Get<NewBrowserDialog>() is { isminimize: true } browser)
        {
            browser.ResumeMinimize();       // restores size and place
            return;
        }
        if (window.Get<CustomDialog>() is { } dialog) window.MoveTo(dialog.DefaultPosition.X, dialog.DefaultPosition.Y, 0.3f);
    }

    void ShowEvidence()
    {
        var box = homeScene.Evidence;
        box.Object.Active = true;
        box.Show();
        gameManager.soundManager.PlaySound(Sounds.ToolOpens);
        box.Object.ToFront();
    }

    // --- slide out and in --------------------------------------------------------------------------------------

    const float HiddenX = -2364;

    /// <summary>From here on nothing of the dock is visible, although it still moves on to <see cref="HiddenX"/>.</summary>
    const float OutOfSightX = -200;

    /// <summary>Slides the dock out or in. Does nothing while it moves.</summary>
    internal void Toggle()
    {
        var isIn = Object.X >= 0;
        var isOut = Object.X <= OutOfSightX;        // may come back before it has reached HiddenX
        if (isIn) Slide(HiddenX, arrowAngle: 180);
        else if (isOut) Slide(0, arrowAngle: 0);

        void Slide(float x, float arrowAngle)
        {
            Object.MoveXTo(x, 0.2f);
            var arrow = homeScene.DockToggle.Object.GetBelow<Image>().First();
            arrow.Object.Rotation = arrowAngle;
        }
    }
    public void ShowBtnBox() => Toggle();
}
