using Data;
using Engine;

namespace Game;

/// <summary>The desktop of the current chapter: its layers, panels and open windows, through which all features meet.</summary>
public sealed partial class HomeScene : Component, IKey
{
    /// <summary>The mailbox of the player, as account and as password.</summary>
    public const string OwnMailbox = "ruvok";

    const float RingAfter = 5;

    /// <summary>Layer of windows, calls and chapter screens; the layer of the dock's tools beside it; above both the layer of alerts.</summary>
    public SceneObject middle = null!, dialogtool = null!, otherdialogpanel = null!;

    /// <summary>Below all windows: the screen of a contest that is played with the tools over it.</summary>
    internal SceneObject ground = null!;

    /// <summary>The one switch for all pointer input.</summary>
    public Input eventsystem => Stage.Current.Input;

    /// <summary>An intrusion is open and keeps the tools shut.</summary>
    public bool Iscanopentool() => Intrusion.Open is not null;

    public ItemBox notebook = null!;

    /// <summary>The evidence box of the live stream and the hunt, in the chapter that has them.</summary>
    public ItemBox? zhibojiannotebook;

    /// <summary>The one that the dock opens.</summary>
    internal ItemBox Evidence => iszhibojian && zhibojiannotebook is { } room ? room : notebook;

    public LastGoalDialog goalDialog = null!;
    public MailTip mailTip = null!;
    public ComputerButtonBox computerButtonBox = null!;
    public VideoTip videoTip = null!;
    public NewsPanel newsPanel = null!;
    public LogPanel logPanel = null!;
    public HB3Top hB3Top = null!;

    /// <summary>Leads through the first evening.</summary>
    public CourseManager? courseManager { get; private set; }

    /// <summary>Slides the dock out and in; the tutorial needs it where it is.</summary>
    public Button btn_tool = null!;

    /// <summary>Covers the desktop while a call rings.</summary>
    public SceneObject noClick = null!;

    /// <summary>The desk's panels are away, see <see cref="Takeover.HidesDesk"/>.</summary>
    public bool iszhibojian { get; private set; }

    /// <summary>A picture that is shown large.</summary>
    public SceneObject? largeDialog { get => field.IfAlive(); set; }

    public BrowserMail? browserMail => Windows.Find<BrowserMail>();
    public NewBrowserDialog? newbrowserDialog => Windows.Find<NewBrowserDialog>();
    public InvadeDialog? invadeDialog => Windows.Find<InvadeDialog>();
    public MailLogin? mailLogin => Windows.Find<MailLogin>();

    /// <summary>The open chats of an account, and those behind a borrowed face.</summary>
    public ChatBox? chatDialog => Windows.All.Select(o => o.Get<ChatBox>()).LastOrDefault(chat => chat is { chatType: not ChatType.Disguise });
    public ChatBox? weizhuangDialog => Windows.All.Select(o => o.Get<ChatBox>()).LastOrDefault(chat => chat is { chatType: ChatType.Disguise });

    /// <summary>So much of open evidence is covered by the round signs of the desk.</summary>
    internal float Signs => panels.Children.Max(o => o.Get<EnterButton>()?.Room ?? 0);

    SceneObject panels = null!, tinyLamp = null!;
    Image wallpaper = null!;

    protected override void Created()
    {
        GameManager.Ready();
        playerdata.SetCourse(GameManager.IsInTutorial ? 0 : 1);
        gameManager.homeScene = this;
        due = new(this);
        gameManager.iscancollect = true;        // a clue may have been offered when the last desktop was left

        if (playerdata.startTime == 0) playerdata.startTime = Chapter.Current.Date;
        playerdata.isfixredline |= gameManager.IsShowRedTip;       // it may have been switched on at the title
        btn_tool.Object.Active = !GameManager.IsInTutorial;
        wallpaper.Source = "Desktop/" + Chapter.Current.Code;
        wallpaper.Holds(TowerClock.In(wallpaper.Source));
        notebook = Templates.Create<ItemBox>(middle);
        if (Chapter.Current.HasLiveRoom)
        {
            zhibojiannotebook = Templates.Create<ItemBox>(middle);
            zhibojiannotebook.iszhibojianitembox = true;
        }
        goalDialog = Templates.Create<LastGoalDialog>(panels);
        mailTip = Templates.Create<MailTip>(otherdialogpanel);
        Object.With(new ReasoningManager());
        if (Chapter.Current.IsTutorial) Object.With(courseManager = new CourseManager());
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        if (GameManager.IsInTutorial)
        {
            playerdata.getMask = true;
            gameManager.saveManager.SavePlayerData();
        }
        if (playerdata.isstarttask) { ContinueGame(); return; }
        playerdata.due = [];
        Delay(RingAfter, RingFirst);
    }

    /// <summary>Whatever rang, spoke or hummed on this desktop is heard no longer.</summary>
    protected override void Destroyed()
    {
        gameManager.soundManager.Stop();
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.audiosource.Pitch = 1;
    }

    /// <summary>Rings with the chapter's first call.</summary>
    internal void RingFirst()
    {
        videoTip.Object.Active = true;
        videoTip.Object.MoveTo(0, VideoTip.Place, 0.5f);
        videoTip.SetTip(VideoTip.Caller, "Rir", 0);
    }

    /// <summary>Escape puts away what lies in front, and then opens the menu. While a call or a contest has taken over the desktop, it opens the menu at once.</summary>
    bool IKey.Takes(Key key) => key == Key.Escape;

    void IKey.KeyDown(Key key)
    {
        gameManager.DelDrag();
        if (logPanel.IsUnfolded) logPanel.OpenAllList(0);
        else if ((!IsListening || Windows.Front is { WantsEscape: true }) && Windows.DismissFront()) return;
        else
        {
            gameManager.soundManager.PlaySound(MenuSounds.Click);
            gameManager.saveManager.ShowPausePanel();
        }
    }

    // --- the task ----------------------------------------------------------------------------------------------

    /// <summary>Hands the player the chapter's task; the desktop comes alive.</summary>
    public void GetTask(string mailid, string othermailid)
    {
        if (othermailid != "") SendMail(othermailid);
        if (mailid != "") SendMail(mailid);
        newsPanel.ShowNewsPanel(playerdata.isstarttask ? null : AddOpeningNews);       // a later task has news of its own day
        playerdata.isstarttask = true;
        ShowDesktop();
    }

    /// <summary>The chapter goes on where the player left it.</summary>
    void ContinueGame()
    {
        foreach (var task in Chapter.Current.Row.taskmail.Ids()) SendMail(task);
        ShowDesktop();
        if (!Chapter.Current.IsTutorial)
            newsPanel.ShowNewsPanel(() =>
            {
                if (playerdata.newsidlist.Count == 0) AddOpeningNews();
                else foreach (var news in playerdata.newsidlist) AddNews(news, true);
            });
        computerButtonBox.btn_note?.HideNoteDialog();
        noClick.Active = false;
        due.GoOn();
    }

    void ShowDesktop()
    {
        StartTask2();
        logPanel.Open();
    }

    /// <summary>The goals slide in; while a takeover hides the desk they wait, and come back with it.</summary>
    public void StartTask2()
    {
        if (!iszhibojian) goalDialog.ShowPanel();
    }

    // --- mails and news ----------------------------------------------------------------------------------------

    /// <summary>Delivers a mail to the player's own mailbox, unless it came before.</summary>
    public void SendMail(string emailid)
    {
        mailTip.Object.Active = true;
        mailTip.SetMail(OwnMailbox, emailid);
    }

    /// <summary>The news with which the case begins.</summary>
    static string[] Opening => Chapter.Current.Row.newsid2.Ids();

    void AddOpeningNews()
    {
        foreach (var news in Opening) AddNews(news, false);
    }

    /// <summary>Puts news on the ticker; new ones once. The first of another day take the place of those with which the case began.</summary>
    public void AddNews(string id, bool isloadoldnew = false)
    {
        if (!gameManager.dataManager.dic13.ContainsKey(id)) { Log.Write($"news {id} does not exist"); return; }
        if (!isloadoldnew)
        {
            if (playerdata.newsidlist.Contains(id)) return;
            if (!HB3Top.IsFirstDay && !Opening.Contains(id) && playerdata.newsidlist.Exists(Opening.Contains)) ForgetNews();
            playerdata.newsidlist.Add(id);
        }
        newsPanel.SetNewContent(id);
    }

    void ForgetNews()
    {
        playerdata.newsidlist.Clear();
        newsPanel.Forget();
    }

    // --- pages -------------------------------------------------------------------------------------------------

    /// <summary>Shows a PageRow page in the browser, to its owner or to a visitor.</summary>
    public void OpenPage(string page, bool asOwner)
    {
        if (!gameManager.dataManager.dic2.TryGetValue(page, out var row)) { Log.Write($"page {page} does not exist"); return; }
        computerButtonBox.FrontTool(ComputerButtonBox.Browser);
        // It comes into view first.
        newbrowserDialog?.Delay(0.5f, () => newbrowserDialog?.AddNewPanel(row, asOwner));
    }

    /// <summary>Shows a page that the player has seen before, as it was left, however many have been opened since. One that the browser doesn't have any more is opened anew.</summary>
    public void ReturnTo(string page)
    {
        if (gameManager.dataManager.dic2.TryGetValue(page, out var row) && newbrowserDialog is { } browser && browser.FindPage(row) is { } tab)
        {
            computerButtonBox.FrontTool(ComputerButtonBox.Browser);
            browser.BringBack(tab);
        }
        else OpenPage(page, asOwner: false);
    }
}
