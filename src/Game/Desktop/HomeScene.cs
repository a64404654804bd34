namespace Game;

/// <summary>The desktop of the current chapter, with its layers, panels and windows. All features meet here.</summary>
public sealed partial class HomeScene : Component, IKey
{
    /// <summary>Address of the player's own mailbox, which is also its password.</summary>
    public const string OwnMailbox = "ruvok";
    internal const string OwnPassword = OwnMailbox;

    const float FirstCallDelay = 5;

    /// <summary>Pointer and keyboard.</summary>
    internal Input Input => Stage.Current.Input;
    public Input eventsystem => Input;

    /// <summary>Despite its name: true while a break-in window is open, when tools can't be opened.</summary>
    public bool Iscanopentool() => Intrusion.Current is not null;
    internal bool IsBreakInOpen => Iscanopentool();

    internal ItemBox CaseEvidence { get; private set; } = null!;
    public ItemBox notebook => CaseEvidence;

    /// <summary>The evidence box of the live show and the hunt, if the chapter has one.</summary>
    internal ItemBox? LiveEvidence { get; private set; }
    public ItemBox? zhibojiannotebook => LiveEvidence;

    /// <summary>The evidence box that the dock opens now.</summary>
    internal ItemBox Evidence => ArePanelsHidden && LiveEvidence is { } box ? box : CaseEvidence;

    /// <summary>The questions of the case, at the right edge.</summary>
    internal LastGoalDialog QuestionPanel { get; private set; } = null!;
    public LastGoalDialog goalDialog => QuestionPanel;

    internal MailTip LetterNotice { get; private set; } = null!;
    public MailTip mailTip => LetterNotice;

    internal readonly ReadingTimes readingTimes = new();

    /// <summary>Guides the player through the first evening.</summary>
    public CourseManager? courseManager { get; private set; }

    /// <summary>True while the panels are hidden, see <see cref="Takeover.HidesDesk"/>.</summary>
    public bool iszhibojian { get; private set; }
    internal bool ArePanelsHidden { get => iszhibojian; private set => iszhibojian = value; }

    internal SceneObject? EnlargedPicture { get => field.IfAlive(); set; }
    public SceneObject? largeDialog => EnlargedPicture;

    public BrowserMail? browserMail => Windows.Find<BrowserMail>();
    internal NewBrowserDialog? Browser => Windows.Find<NewBrowserDialog>();
    public NewBrowserDialog? newbrowserDialog => Browser;
    public InvadeDialog? invadeDialog => Windows.Find<InvadeDialog>();
    public MailLogin? mailLogin => Windows.Find<MailLogin>();

    static IEnumerable<ChatBox> OpenChats => Windows.All.Select(o => o.Get<ChatBox>()).OfType<ChatBox>();

    /// <summary>The open chat of an account; not a chat in disguise.</summary>
    public ChatBox? chatDialog => OpenChats.LastOrDefault(chat => chat.chatType != ChatType.Disguise);

    /// <summary>The open chat in disguise.</summary>
    public ChatBox? weizhuangDialog => OpenChats.LastOrDefault(chat => chat.chatType == ChatType.Disguise);
    internal ChatBox? DisguisedChat => weizhuangDialog;

    /// <summary>Height that the round signs cover of the open evidence box.</summary>
    internal float SignsHeight => panels.Children.Max(o => o.Get<EnterButton>()?.CoveredHeight ?? 0);

    /// <summary>Adds what depends on the chapter, and what the other parts of the desktop need.</summary>
    protected override void Created()
    {
        GameManager.EnsureLoaded();
        PreparePlayer();
        gameManager.homeScene = this;
        gameManager.CanTakeClues = true;        // false if the player left the last desktop while a clue was offered
        PendingConsequences = new(this);
        DockToggle.Object.Active = !GameManager.IsInTutorial;
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        wallpaper.WithChildren(TowerClock.In(wallpaper.Source));

        CaseEvidence = Templates.Create<ItemBox>(WindowLayer);
        if (Chapter.Current.HasLiveRoom)
        {
            LiveEvidence = Templates.Create<ItemBox>(WindowLayer);
            LiveEvidence.IsForLiveRoom = true;
        }
        QuestionPanel = Templates.Create<LastGoalDialog>(panels);
        LetterNotice = Templates.Create<MailTip>(AlertLayer);

        Object.With(new ReasoningManager()).With(readingTimes);
        if (Chapter.Current.IsTutorial)
        {
            courseManager = new CourseManager();
            Object.With(courseManager);
        }
    }

    /// <summary>Sets what the player's state needs before anything on the desktop reads it.</summary>
    static void PreparePlayer()
    {
        const int unseen = 0, seen = 1;
        // After the tutorial, all its steps count as seen, also if its chapter is played again.
        playerdata.SetCourse(GameManager.IsInTutorial ? unseen : seen);
        if (playerdata.startTime == 0) Chapter.ResetClock();
        playerdata.HasUsedUnderlining |= gameManager.UnderlinesClues;
    }

    /// <summary>Continues the chapter, or starts it with its first call.</summary>
    protected override void Started()
    {
        gameManager.musicManager.Stop();
        if (GameManager.IsInTutorial) gameManager.saveManager.SavePlayerData();
        if (Chapter.HasTask)
        {
            ContinueGame();
            return;
        }
        playerdata.due = [];       // nothing else is pending when the chapter starts again with its first call
        Delay(FirstCallDelay, RingFirst);
    }

    /// <summary>Stops all sounds of this desktop.</summary>
    protected override void Destroyed()
    {
        gameManager.soundManager.Stop();
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.audiosource.Pitch = 1;
    }

    /// <summary>Starts the chapter's first call.</summary>
    internal void RingFirst()
    {
        IncomingCall.Object.Active = true;
        IncomingCall.Object.MoveTo(0, VideoTip.RingingY, 0.5f);
        IncomingCall.Ring(VideoTip.Caller, face: "Rir");       // her drawn face
    }

    bool IKey.Takes(Key key) => key == Key.Escape;

    /// <summary>
    /// Handles Escape: closes the front window, or opens the pause menu if there is none. During
    /// a call or a contest, opens the menu at once, unless the front window wants the key.
    /// </summary>
    void IKey.KeyDown(Key key)
    {
        gameManager.CancelDrag();
        if (logPanel.IsUnfolded)
        {
            logPanel.Fold();
            return;
        }
        var frontWindowWantsEscape = Windows.Front is { WantsEscape: true };
        var closesFrontWindow = !IsPlayerBusy || frontWindowWantsEscape;
        if (closesFrontWindow && Windows.DismissFront()) return;
        gameManager.soundManager.PlaySound(MenuSounds.Click);
        gameManager.saveManager.ShowPausePanel();
    }

    // --- task --------------------------------------------------------------------------------------------------

    /// <summary>Gives the player a task: delivers the letter with it, and shows news, questions and log.</summary>
    /// <param name="letter">Id of the letter with the task; "" for none.</param>
    internal void StartTask(string letter)
    {
        if (letter != "") SendMail(letter);
        // The opening news are added when the ticker has slid in. A later task comes on another day, with its own news.
        var isFirstTask = !Chapter.HasTask;
        newsPanel.SlideIn(whenIn: isFirstTask ? AddOpeningNews : null);
        playerdata.HasTask = true;
        ShowDesktop();
    }

    /// <summary>Gives the player a task, after another letter.</summary>
    public void GetTask(string mailid, string othermailid)
    {
        if (othermailid != "") SendMail(othermailid);
        StartTask(mailid);
    }

    /// <summary>Restores the desktop of a chapter that was left.</summary>
    void ContinueGame()
    {
        foreach (var letter in Chapter.Current.Row.taskmail.Ids()) SendMail(letter);       // unless it has arrived before
        ShowDesktop();
        if (!Chapter.Current.IsTutorial) newsPanel.SlideIn(whenIn: RestoreNews);
        PendingConsequences.Restore();
    }

    internal void ShowDesktop()
    {
        ShowQuestions();
        logPanel.Open();
    }

    /// <summary>Slides the questions in. If a takeover hides the panels, the questions appear when it ends.</summary>
    internal void ShowQuestions()
    {
        if (!ArePanelsHidden) QuestionPanel.ShowPanel();
    }
    public void StartTask2() => ShowQuestions();

    // --- letters and news --------------------------------------------------------------------------------------

    /// <summary>Opens a letter in the player's own mailbox.</summary>
    internal void OpenLetter(string id) => LetterNotice.Open(id);

    /// <summary>Delivers a letter to the player's own mailbox, unless it is there already.</summary>
    public void SendMail(string emailid)
    {
        LetterNotice.Object.Active = true;
        LetterNotice.Deliver(OwnMailbox, emailid);
    }

    /// <summary>Ids of the news with which the case begins.</summary>
    static string[] OpeningNews => Chapter.Current.Row.newsid2.Ids();

    void AddOpeningNews()
    {
        foreach (var news in OpeningNews) AddNews(news);
    }

    /// <summary>Shows the news of the save. It has none if the player quit before the first ones were added.</summary>
    void RestoreNews()
    {
        var savedNews = playerdata.News;
        if (savedNews.Count == 0) AddOpeningNews();
        else foreach (var news in savedNews.Where(HasArticle)) newsPanel.ShowNews(news);
    }

    /// <summary>Adds news to the save and the ticker, unless they were added before.</summary>
    public void AddNews(string id)
    {
        if (!HasArticle(id) || playerdata.News.Contains(id)) return;
        RecordNews(id);
        newsPanel.ShowNews(id);
    }

    /// <param name="isloadoldnew">True for news from the save, which are only shown.</param>
    public void AddNews(string id, bool isloadoldnew)
    {
        if (!isloadoldnew) AddNews(id);
        else if (HasArticle(id)) newsPanel.ShowNews(id);
    }

    static bool HasArticle(string news)
    {
        var exists = Tables.Articles.ContainsKey(news);
        if (!exists) Log.Write($"news {news} does not exist");
        return exists;
    }

    /// <summary>Adds news to the save. The first news of a later day replace those of the first day.</summary>
    void RecordNews(string id)
    {
        var isOfLaterDay = !HB3Top.IsFirstDay && !OpeningNews.Contains(id);
        var hasNewsOfFirstDay = playerdata.News.Exists(OpeningNews.Contains);
        if (isOfLaterDay && hasNewsOfFirstDay)
        {
            playerdata.News.Clear();
            newsPanel.Clear();
        }
        playerdata.News.Add(id);
    }

    /// <summary>Closes enlarged pictures and pages, so that they don't cover something more urgent.</summary>
    internal void CloseEnlarged()
    {
        EnlargedPicture?.Destroy();
        foreach (var page in AlertLayer.GetBelow<ScalePanel>()) page.HidePanel();
    }

    // --- pages -------------------------------------------------------------------------------------------------

    /// <summary>Opens a page of the web in the browser, as its owner or as a visitor.</summary>
    public void OpenPage(string page, bool asOwner)
    {
        if (!Tables.Pages.TryGetValue(page, out var row))
        {
            Log.Write($"page {page} does not exist");
            return;
        }
        Dock.FrontTool(ComputerButtonBox.Browser);
        // The page appears after the browser has come to the front.
        Browser?.Delay(0.5f, () => Browser?.OpenPage(row, asOwner));
    }

    /// <summary>Shows a page again as the player left it, or opens it anew if the browser no longer has it.</summary>
    public void ReopenPage(string page)
    {
        var browser = Browser;
        var row = Tables.Pages.GetValueOrDefault(page);
        var tab = row is null ? null : browser?.FindPage(row);
        if (tab is null)
        {
            OpenPage(page, asOwner: false);
            return;
        }
        Dock.FrontTool(ComputerButtonBox.Browser);
        browser!.ShowTab(tab);
    }
}
