using Engine;

namespace Game;

/// <summary>
/// The one object that lives through all scenes. Features reach the managers, the
/// player and the open desktop through it, and never use each other's internals.
/// </summary>
public sealed partial class GameManager : Component
{
    /// <summary>The central object of this run of the game.</summary>
    public static GameManager Instance { get; private set; } = null!;

    internal GameManager()
    {
        Instance = this;
        saveManager = new SaveManager(player);
        saveManager.SaveFailed += _ => Tippanel.Show("^error_save_failed");
        saveManager.Saved += () => Tippanel.Dismiss("^error_save_failed");
        Engine.Button.Clicking = MenuSounds.PlayFor;
        storeAccountManager = new StoreAccountManager { successCallback = LoadFirstScene };
    }

    /// <summary>
    /// Returns the central object. If the game hasn't started normally
    /// (for a picture or a test), creates it first and loads everything.
    /// </summary>
    public static GameManager EnsureLoaded()
    {
        if (IsRunning) return Instance;
        var manager = Create();
        manager.dataManager.LoadNow();
        return manager;
    }

    protected override void Created()
    {
        // These belong to the scene: without references to them its memory can be released.
        Stage.Current.SceneUnloading += () =>
        {
            homeScene = null;
            reasoningManager = null;
            loginPanel = null;
            startAniManager = null;
        };
        Stage.Current.ConfirmClose = TryClose;
        Stage.Current.FocusReturned += storeAccountManager.Resume;
    }

    /// <summary>Pauses the desktop while a menu covers it.</summary>
    protected override void Frame() => Clock.IsPaused = homeScene is not null && (setting.Active || panels.Children.Count > 0);

    /// <summary>
    /// Saves before the window closes. If that fails the player is asked first;
    /// closing the window again while the question is open quits without saving.
    /// </summary>
    bool TryClose()
    {
        saveManager.SaveBeforeLeaving();
        if (saveManager.TryFlush()) return true;
        if (closeWindow.Object.Active) return true;
        closeWindow.Show(I18N.Say("^menu_quit_unsaved"));
        return false;
    }

    static bool IsRunning => Instance is { Alive: true } && Instance.Object.ActiveInTree;

    /// <summary>Creates the central object and adds it to the stage. The tables load in the background.</summary>
    static GameManager Create()
    {
        // The names of cities aren't broken across lines.
        TextLayout.KeepWhole(Country.Land.Cities.Values.SelectMany(city => I18N.instance.InAllLanguages(city.Name)));
        var manager = new GameManager();
        // Once it is on the stage, the DataManager begins to load.
        Stage.Current.Persistent.Add(manager.Look(), new IgnoredPressRing());
        return manager;
    }

    public DataManager dataManager { get; } = new();
    public Player player { get; } = new();
    public SaveManager saveManager { get; }
    public SoundManager soundManager { get; } = new();
    public MusicManager musicManager { get; } = new();
    public StoreAccountManager storeAccountManager { get; }
    public SQLManager sqlManager { get; } = new();

    /// <summary>The portraits of all people, or null if the game's data has none.</summary>
    public SpriteAtlas? AvatarSpriteAtlas => field ??= SpriteAtlas.Load("_avatar");

    /// <summary>The open desktop, or null.</summary>
    public HomeScene? homeScene { get => field.IfAlive(); set; }

    /// <summary>The deduction boards of the open desktop, or null.</summary>
    public ReasoningManager? reasoningManager { get => field.IfAlive(); set; }

    /// <summary>The menu of the title screen, or null.</summary>
    public LoginPanel? loginPanel { get => field.IfAlive(); set; }

    /// <summary>True once the Civil Register has shown its introduction since the game was started.</summary>
    public bool isShowedSql { get; set; }

    /// <summary>The prologue while it is open, or null.</summary>
    public StartAniManager? startAniManager { get => field.IfAlive(); set; }

    /// <summary>True during a chapter: on its title card or its desktop.</summary>
    public static bool IsInChapter => Stage.Current.SceneName is "homego" or "homecourse";
    public static bool IsInTutorial => Stage.Current.SceneName == "homecourse";

    /// <summary>Number of the last chapter, from 1.</summary>
    public static int maxChapter => Chapter.All.Count;

    /// <summary>Test mode: lists show everything, whether or not the player has found it.</summary>
    public bool isbug { get; set; }
    internal bool IsTestMode => isbug;

    /// <summary>False for the moment in which the offer of a clue appears: no second clue can be pressed then.</summary>
    public bool iscancollect { get; set; } = true;
    internal bool CanTakeClues { get => iscancollect; set => iscancollect = value; }

    /// <summary>
    /// True if phrases and pictures with a clue light up under the pointer. False only if the
    /// player declined underlining at the start of the chapter and hasn't switched it on since.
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

    /// <summary>The same as <see cref="FlickerIn"/>.</summary>
    public void LightShow(SceneObject obj) => FlickerIn(obj);

    /// <summary>Fades an object in with a flicker, like a fluorescent tube.</summary>
    internal void FlickerIn(SceneObject obj)
    {
        (obj.Active, obj.Alpha) = (true, 0);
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

    /// <summary>
    /// Cancels a drag, so that the dragged object returns to its place. Called before something opens over the desktop.
    /// </summary>
    internal void CancelDrag() => Stage.Current.Input.CancelPress();

    /// <summary>
    /// Closes the black curtain between scenes, and opens it again. Each takes half a second, and it stays closed for at least
    /// half a second, until the pictures behind it are ready. To change something behind it, use <see cref="BehindCurtain"/>.
    /// </summary>
    /// <param name="takesPointer">True if the curtain blocks clicks, cancels a drag and takes the
    /// keyboard from text fields. False during a film, which can be skipped at any moment.</param>
    public void CloseCurtain(bool takesPointer = true) => ShowFloatBox("black", takesPointer);

    /// <summary>Closes the curtain, which can be white here, and opens it again. See <see cref="CloseCurtain"/>.</summary>
    /// <param name="color">"black"; anything else makes it white.</param>
    /// <param name="takesPointer">False during a film, which can be skipped at any moment.</param>
    public void ShowFloatBox(string color, bool takesPointer = true)
    {
        curtainRoutine?.Stop();
        curtainRoutine = Run(MoveCurtain(isBlack: color == "black", isDuringFilm: !takesPointer));
        if (!takesPointer) return;
        CancelDrag();
        Stage.Current.Input.SetFocus(null);
    }

    /// <summary>Blocks all keys while the curtain closes, so that no second choice interferes with the change of scene.</summary>
    sealed class KeyBlocker : Component, IKey
    {
        bool IKey.Takes(Key key) => Object is { TakesPointer: true, Alpha: < 1 };
    }

    /// <summary>
    /// Closes the black curtain and then runs the action, such as a change
    /// of scene; not if <paramref name="by"/> has been destroyed meanwhile.
    /// </summary>
    public void BehindCurtain(Component by, Action change)
    {
        CloseCurtain();
        by.Delay(CurtainTime, change);
    }

    /// <summary>True while the curtain covers the scene completely.</summary>
    public bool IsCurtainClosed => curtain.Object is { Active: true, Alpha: 1 };

    /// <summary>Seconds that the curtain takes to close.</summary>
    public const float CurtainTime = 0.5f;

    Coroutine? curtainRoutine;

    Routine MoveCurtain(bool isBlack, bool isDuringFilm)
    {
        curtain.Color = isBlack ? SkiaSharp.SKColors.Black : SkiaSharp.SKColors.White;
        var box = curtain.Object;
        box.KillTweens();
        box.Active = true;
        box.TakesPointer = !isDuringFilm;       // a film can be skipped at any moment
        box.FadeTo(1, CurtainTime).With(Eases.Linear);
        yield return 1.5f * CurtainTime;        // longer than it takes to close, because only then the caller changes the scene
        // Covered pictures aren't drawn: without this they would load one by one when the curtain opens.
        var pictures = Run(Image.Prepare(Stage.Current.Scene));
        yield return CurtainTime / 2;           // the curtain stays closed for a moment, even if the pictures are ready at once
        // Of the previous scene. That stops the game for a few frames, so not in a film.
        if (!isDuringFilm) Memory.ReleaseUnused();
        yield return pictures;
        box.TakesPointer = false;
        yield return box.FadeTo(0, CurtainTime).With(Eases.Linear);
        box.Active = false;
    }
}
