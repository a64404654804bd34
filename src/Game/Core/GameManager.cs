using Engine;

namespace Game;

/// <summary>
/// The one object that lives through all scenes. Every feature reaches the managers, the player
/// and the open desktop through it, never another feature's insides.
/// </summary>
public sealed partial class GameManager : Component
{
    /// <summary>The central object of this run.</summary>
    public static GameManager Instance { get; private set; } = null!;

    internal GameManager()
    {
        Instance = this;
        saveManager = new SaveManager(player);
        saveManager.SaveFailed += _ => Tippanel.Tell("^error_save_failed");
        saveManager.Saved += () => Tippanel.Forget("^error_save_failed");
        Engine.Button.Clicking = MenuSounds.Clicking;
        storeAccountManager = new StoreAccountManager { successCallback = LoadFirstScene };
    }

    /// <summary>The central object; made now, with everything loaded, when a scene is opened without the start-up (a picture, a test).</summary>
    public static GameManager Ready()
    {
        if (IsRunning) return Instance;
        var manager = Create();
        manager.dataManager.LoadNow();
        return manager;
    }

    protected override void Created()
    {
        // What belonged to a scene goes with it, also from memory.
        Stage.Current.Leaving += () => (homeScene, reasoningManager, loginPanel, startAniManager) = (null, null, null, null);
        Stage.Current.Closing = TryClose;
        Stage.Current.Returning += storeAccountManager.Resume;
    }

    /// <summary>While a menu lies over the desktop, everything there is paused.</summary>
    protected override void Frame() => Clock.Stands = homeScene is not null && (setting.Active || panels.Children.Count > 0);

    /// <summary>Whoever closes the window is asked first if something would be lost. Whoever closes it again means it.</summary>
    bool TryClose()
    {
        saveManager.Keep();
        if (saveManager.IsSaved || closeWindow.Object.Active) return true;
        closeWindow.Show(I18N.Say("^menu_quit_unsaved"));
        return false;
    }

    static bool IsRunning => Instance is { Alive: true } && Instance.Object.ActiveInTree;

    /// <summary>Puts the central object on the stage; the tables come beside the game.</summary>
    static GameManager Create()
    {
        TextLayout.KeepWhole(Country.Land.Cities.Values.SelectMany(city => I18N.instance.InAllLanguages(city.Name)));
        var manager = new GameManager();
        Stage.Current.Lasting.Add(manager.Look(), Echo.Make());
        return manager;
    }

    public DataManager dataManager { get; } = new();
    public Player player { get; } = new();
    public SaveManager saveManager { get; }
    public SoundManager soundManager { get; } = new();
    public MusicManager musicManager { get; } = new();
    public StoreAccountManager storeAccountManager { get; }
    public SQLManager sqlManager { get; } = new();

    /// <summary>The pictures of all people; null when the data lacks them.</summary>
    public SpriteAtlas? AvatarSpriteAtlas => field ??= SpriteAtlas.Load("_avatar");

    /// <summary>The open desktop, else null.</summary>
    public HomeScene? homeScene { get => field.IfAlive(); set; }

    /// <summary>The deduction boards of the open desktop, else null.</summary>
    public ReasoningManager? reasoningManager { get => field.IfAlive(); set; }

    /// <summary>The menu of the title screen, else null.</summary>
    public LoginPanel? loginPanel { get => field.IfAlive(); set; }

    /// <summary>The Civil Register has introduced itself in this run of the game.</summary>
    public bool isShowedSql { get; set; }

    /// <summary>The prologue, else null.</summary>
    public StartAniManager? startAniManager { get => field.IfAlive(); set; }

    /// <summary>The scene is a chapter: its title card or its desktop.</summary>
    public static bool IsInChapter => Stage.Current.SceneName is "homego" or "homecourse";
    public static bool IsInTutorial => Stage.Current.SceneName == "homecourse";

    /// <summary>Number of the last chapter.</summary>
    public static int maxChapter => Chapter.All.Count;

    /// <summary>For those who test the story: everything is listed, whatever the player has found.</summary>
    public bool isbug { get; set; }

    /// <summary>Clue phrases may be collected.</summary>
    public bool iscancollect { get; set; } = true;

    /// <summary>Phrases and pictures that can be collected light up under the pointer. Whoever wants to read the whole case sees nothing there.</summary>
    public bool isshowredline => IsShowRedTip || !playerdata.isstartselectnored;

    /// <summary>The player wants phrases that can be collected marked before they are found.</summary>
    public bool IsShowRedTip
    {
        get => Preferences.Int("isShowRedTip") == 1;
        set
        {
            Preferences.Set("isShowRedTip", value ? 1 : 0);
            playerdata.isfixredline |= value;
            Clue.ShowAgain();
        }
    }

    /// <summary>An object flickers into view, like a tube that is switched on.</summary>
    public void LightShow(SceneObject obj)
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

    public void UnlockAchievements(string achiname) => Log.Tell("Achievement: " + achiname);

    /// <summary>Something opens over what the player is doing: whatever the hand holds goes back to where it came from.</summary>
    public void DelDrag() => Stage.Current.Input.LetGo();

    /// <summary>
    /// The curtain between scenes, black or white: it closes, stays closed and opens again, half a second each, but not before the pictures behind it are made.
    /// What changes behind it is best told to <see cref="BehindCurtain"/>.
    /// </summary>
    /// <param name="takesPointer">False while a film changes its picture: it can be skipped at any moment.</param>
    public void ShowFloatBox(string color, bool takesPointer = true)
    {
        curtainRoutine?.Stop();
        curtainRoutine = Run(MoveCurtain(color == "black", takesPointer));
        if (!takesPointer) return;
        DelDrag();
        Stage.Current.Input.SetFocus(null);
    }

    /// <summary>While it closes, no key reaches what it covers: nobody leaves twice, or turns back on the way.</summary>
    sealed class KeyBlocker : Component, IKey
    {
        bool IKey.Takes(Key key) => Object is { TakesPointer: true, Alpha: < 1 };
    }

    /// <summary>Closes the black curtain and then does something, such as changing the scene. Nothing, if whoever asked has gone by then.</summary>
    public void BehindCurtain(Component by, Action change)
    {
        ShowFloatBox("black");
        by.Delay(CurtainTime, change);
    }

    /// <summary>Nothing of the scene can be seen yet, or any more.</summary>
    public bool IsCurtainClosed => floatBox.Object is { Active: true, Alpha: 1 };

    /// <summary>Seconds until the curtain is closed.</summary>
    public const float CurtainTime = 0.5f;

    Running? curtainRoutine;

    Routine MoveCurtain(bool black, bool takesPointer)
    {
        floatBox.Color = black ? SkiaSharp.SKColors.Black : SkiaSharp.SKColors.White;
        var box = floatBox.Object;
        box.KillTweens();
        (box.Active, box.TakesPointer) = (true, takesPointer);
        box.FadeTo(1, CurtainTime).With(Eases.Linear);
        yield return 1.5f * CurtainTime;
        var pictures = Run(Image.Prepare(Stage.Current.Scene));     // what it hides isn't drawn: they would begin when it opens, and come one by one
        yield return CurtainTime / 2;
        if (takesPointer) Memory.GiveBack();        // of the scene that has gone
        yield return pictures;
        box.TakesPointer = false;
        yield return box.FadeTo(0, CurtainTime).With(Eases.Linear);
        box.Active = false;
    }
}
