using static Game.Theme;

namespace Game;

/// <summary>
/// The one object that lives through all scenes. Features reach the managers, the
/// player and the open desktop through it, and never use each other's internals.
/// </summary>
public sealed partial class GameManager : Component
{
    /// <summary>Says why the game has to end, and ends it.</summary>
    readonly DeleteWindow errorWindow;

    /// <summary>Asks whether to quit although the progress couldn't be saved.</summary>
    readonly DeleteWindow closeWindow;

    /// <summary>The central object of this run of the game.</summary>
    public static GameManager Instance { get; private set; } = null!;

    internal GameManager()
    {
        Instance = this;        // the parts below already use it
        saveManager = new SaveManager(player);
        ReportFailedSaves();
        Engine.Button.Clicking = MenuSounds.PlayFor;        // every button has a sound
        storeAccountManager = new StoreAccountManager { successCallback = LoadFirstScene };

        setting = Templates.Create("Dialog/setting", parent: null)!;
        txt_studio = OneLine("Vorla", Small, Soft, TextAlign.BottomLeft);
        errorWindow = Confirm(yes: "^btn_ok", no: null);
        closeWindow = Confirm(yes: "^menu_quit", no: "^btn_cancel");
        closeWindow.confirmCallback = Stage.Current.Quit;

        Object.With(dataManager).With(player).With(saveManager).With(soundManager).With(musicManager);
        this.Fill().WithChildren(
            txt_studio.FromBottomLeft(LoginCanvas.TextLeft, 40, 400, 24).Hide(),
            panels.Fill(),
            setting.Hide(),
            errorWindow,
            closeWindow,
            curtain.Fill().Hide(),
            MakeSavingSign());
    }

    /// <summary>Warns the player when a save couldn't be written, until one succeeds.</summary>
    void ReportFailedSaves()
    {
        const string warning = "^error_save_failed";
        saveManager.SaveFailed += _ => Tippanel.Show(warning);
        saveManager.Saved += () => Tippanel.Dismiss(warning);
    }

    /// <summary>Makes the lamp that glows in the dock while the game is being saved.</summary>
    SceneObject MakeSavingSign()
    {
        const float dockWidth = HomeScene.DockWidth, bottom = 340;        // nothing else uses this place
        var sign = new SavingSign();
        saveManager.Saving += sign.Show;
        var left = (dockWidth - SavingSign.Size) / 2;
        return sign.FromBottomLeft(left, bottom, SavingSign.Size, SavingSign.Size).Hide();
    }

    // --- start and end -----------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the central object. If the game hasn't started normally
    /// (for a picture or a test), creates it first and loads all tables.
    /// </summary>
    public static GameManager EnsureLoaded()
    {
        if (IsRunning) return Instance;
        var manager = Create();
        manager.dataManager.LoadNow();
        return manager;
    }

    static bool IsRunning => Instance is { Alive: true } && Instance.Object.ActiveInTree;

    /// <summary>Creates the central object and adds it to the stage, where its tables begin to load in the background.</summary>
    static GameManager Create()
    {
        var cityNames = Country.Land.Cities.Values.SelectMany(city => I18N.instance.InAllLanguages(city.Name));
        TextLayout.KeepWhole(cityNames);        // they aren't broken across lines
        var manager = new GameManager();
        Stage.Current.Persistent.Add(manager, new IgnoredPressRing());     // the ring shows that a press came too soon
        return manager;
    }

    protected override void Created()
    {
        Stage.Current.SceneUnloading += ForgetScene;
        Stage.Current.ConfirmClose = TryClose;
        Stage.Current.FocusReturned += storeAccountManager.Resume;
    }

    /// <summary>Clears the references to parts of the scene, so that its memory can be released.</summary>
    void ForgetScene()
    {
        homeScene = null;
        reasoningManager = null;
        loginPanel = null;
        startAniManager = null;
    }

    /// <summary>Pauses the desktop while a menu covers it.</summary>
    protected override void Frame()
    {
        var isMenuOpen = setting.Active || panels.Children.Count > 0;
        Clock.IsPaused = homeScene is not null && isMenuOpen;
    }

    /// <summary>
    /// Saves before the window closes. If that fails the player is asked first;
    /// closing the window again while the question is open quits without saving.
    /// </summary>
    bool TryClose()
    {
        saveManager.SaveBeforeLeaving();
        var isSaved = saveManager.TryFinishSaving();
        var wasAsked = closeWindow.Object.Active;
        if (isSaved || wasAsked) return true;
        closeWindow.Show(I18N.Say("^menu_quit_unsaved"));
        return false;
    }

    // --- what lives through all scenes -------------------------------------------------------------------------

    public DataManager dataManager { get; } = new();
    public Player player { get; } = new();
    public SaveManager saveManager { get; }
    public SoundManager soundManager { get; } = new();
    public MusicManager musicManager { get; } = new();
    public StoreAccountManager storeAccountManager { get; }
    public SQLManager sqlManager { get; } = new();

    /// <summary>The portraits of all people, or null if the game's data has none.</summary>
    public SpriteAtlas? AvatarSpriteAtlas => field ??= SpriteAtlas.Load("_avatar");

    /// <summary>Layer above every scene for the pause menu, the saves and the list of chapters.</summary>
    public SceneObject panels { get; } = Group("panels");

    /// <summary>The settings, a layer above every scene.</summary>
    public SceneObject setting { get; }

    /// <summary>The studio's name below the title. It is hidden when a chapter opens.</summary>
    public Text txt_studio { get; }

    public static Text Version()
    {
        var version = typeof(GameManager).Assembly.GetName().Version!;
        return OneLine("Vorla · " + version.ToString(fieldCount: 2), Small, Soft);
    }

    // --- the open scene ----------------------------------------------------------------------------------------

    /// <summary>The open desktop, or null.</summary>
    public HomeScene? homeScene { get => field.IfAlive(); set; }

    /// <summary>The deduction boards of the open desktop, or null.</summary>
    public ReasoningManager? reasoningManager { get => field.IfAlive(); set; }

    /// <summary>The menu of the title screen, or null.</summary>
    public LoginPanel? loginPanel { get => field.IfAlive(); set; }

    /// <summary>The prologue while it is open, or null.</summary>
    public StartAniManager? startAniManager { get => field.IfAlive(); set; }

    /// <summary>True during a chapter: on its title card or its desktop.</summary>
    public static bool IsInChapter => Stage.Current.SceneName is "homego" or "homecourse";
    public static bool IsInTutorial => Stage.Current.SceneName == "homecourse";

    /// <summary>Number of the last chapter, from 1.</summary>
    public static int maxChapter => Chapter.All.Count;

    // --- settings and state of this run ------------------------------------------------------------------------

    /// <summary>True once the Civil Register has shown its introduction since the game was started.</summary>
    public bool isShowedSql { get; set; }

    /// <summary>Test mode: lists show everything, whether or not the player has found it.</summary>
    public bool isbug { get; set; }
    internal bool IsTestMode => isbug;

    /// <summary>False for the moment in which the offer of a clue appears: no second clue can be pressed then.</summary>
    public bool iscancollect { get; set; } = true;
    internal bool CanTakeClues { get => iscancollect; set => iscancollect = value; }

    /// <summary>
    /// True if phrases and pictures with a clue light up under the pointer: always, unless the player
    /// declined underlining at the start of the chapter and hasn't switched it on since.
    /// </summary>
    public bool isshowredline => IsShowRedTip || !playerdata.HasDeclinedUnderlining;
    internal bool LightsUpClues => isshowredline;

    /// <summary>The player's setting: phrases with a clue are underlined before they are found.</summary>
    public bool IsShowRedTip
    {
        get => Preferences.Int("isShowRedTip") == 1;
        set
        {
            Preferences.Set("isShowRedTip", value ? 1 : 0);
            playerdata.HasUsedUnderlining |= value;
            Clue.RefreshMarks();
        }
    }
    internal bool UnderlinesClues => IsShowRedTip;

    // --- shared effects ----------------------------------------------------------------------------------------

    /// <summary>The same as <see cref="FlickerIn"/>.</summary>
    public void LightShow(SceneObject obj) => FlickerIn(obj);

    /// <summary>Fades an object in with a flicker, like a fluorescent tube.</summary>
    internal void FlickerIn(SceneObject obj)
    {
        obj.Active = true;
        obj.Alpha = 0;
        Run(Flicker());

        Routine Flicker()
        {
            yield return obj.FadeTo(0.8f, 0.1f);
            yield return obj.FadeTo(0, 0.1f);
            yield return obj.FadeTo(1, 0.1f);
        }
    }

    /// <summary>Only writes to the log, because there is no store.</summary>
    public void UnlockAchievements(string achiname) => Log.Print("Achievement: " + achiname);

    /// <summary>The same as <see cref="CancelDrag"/>.</summary>
    public void DelDrag() => CancelDrag();

    /// <summary>Cancels a drag before something opens over the desktop. The dragged object returns to its place.</summary>
    internal void CancelDrag() => Stage.Current.Input.CancelPress();
}
