using Engine;

namespace Game;

/// <summary>
/// The one object that lives through all scenes. Every feature reaches the managers, the player
/// and the open desktop through it, never another feature's insides.
/// </summary>
public sealed partial class GameManager : Component
{
    HomeScene? desktop;

    /// <summary>The central object of this run.</summary>
    public static GameManager Instance { get; private set; } = null!;

    public GameManager() => Instance = this;

    /// <summary>The central object; made now, with all tables loaded, when a scene is opened without the start-up (a picture, a test).</summary>
    public static GameManager Ready()
    {
        if (Instance is { Alive: true } running && running.Object.ActiveInTree) return running;
        var manager = new GameManager();
        manager.Object.Name = "GameManager";
        manager.saveManager = new SaveManager(manager.player);
        Stage.Current.Lasting.Add(manager.Object
            .With(manager.dataManager = new DataManager())
            .With(manager.player)
            .With(manager.saveManager)
            .With(manager.soundManager));
        manager.dataManager.LoadNow();
        return manager;
    }

    /// <summary>The pictures of all people; null when the data lacks them.</summary>
    public SpriteAtlas? AvatarSpriteAtlas { get; } = SpriteAtlas.Load("_avatar");

    public DataManager dataManager { get; set; } = null!;
    public SaveManager saveManager { get; set; } = null!;
    public SoundManager soundManager { get; } = new();
    public Player player { get; } = new();

    /// <summary>The open desktop, else null.</summary>
    public HomeScene? homeScene { get => desktop.IfAlive(); set => desktop = value; }

    /// <summary>Number of the last chapter.</summary>
    public int maxChapter { get; set; } = 6;

    /// <summary>For those who test the story: everything is listed, whatever the player has found.</summary>
    public bool isbug { get; set; }

    /// <summary>Clue phrases may be collected.</summary>
    public bool iscancollect { get; set; } = true;

    /// <summary>A chat or a phone conversation is in front; incoming calls wait.</summary>
    public bool istaohuashow { get; set; }

    /// <summary>Phrases and pictures that can be collected are marked red under the pointer.</summary>
    public bool isshowredline { get; set; }

    /// <summary>The player's choice in the settings: phrases that can be collected are marked before they are found.</summary>
    public bool IsShowRedTip
    {
        get => Preferences.Int("isShowRedTip") == 1;
        set => Preferences.Set("isShowRedTip", value ? 1 : 0);
    }
}
