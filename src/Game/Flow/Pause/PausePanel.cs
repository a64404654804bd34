using Engine;

namespace Game;

/// <summary>The menu over a desktop. The game goes on behind it.</summary>
public sealed partial class PausePanel : Component, IKey
{
    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>The menu lies over something that has taken the desk, such as a contest: closing it leads back to that.</summary>
    static bool DeskIsTaken => gameManager.homeScene is { } home && (home.DockIsLocked || home.iszhibojian);

    /// <summary>The clock of a lamp runs.</summary>
    static bool IsHunting => Contest.Find<Hunt>() is not null && HuntState.UnderWay is not null;

    // It belongs to the desk that it was opened over.
    protected override void Created() => Stage.Current.Leaving += Object.Destroy;
    protected override void Destroyed() => Stage.Current.Leaving -= Object.Destroy;

    protected override void Started()
    {
        backtomainWindow.confirmCallback = BakMain;
        exitWindow.confirmCallback = QuitGame;
        Object.FadeTo(1, 0.15f);
    }

    /// <summary>Says whether anything would be lost.</summary>
    static void Ask(DeleteWindow question, string way) =>
        question.Show(I18N.Say(way + (!saveManager.IsSaved ? "_unsaved" : IsHunting ? "_hunt" : "_ask")));

    void Close()
    {
        Object.Interactable = false;
        Object.FadeTo(0, 0.12f).Then(Object.Destroy);
    }

    void BakMain()
    {
        backtomainWindow.Hide();
        saveManager.SavePlayerData();
        gameManager.txt_studio.Object.Active = false;
        gameManager.soundManager.Stop();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, false);
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    void QuitGame()
    {
        saveManager.SavePlayerData();
        gameManager.storeAccountManager.LogOut();
        Stage.Current.Quit();
    }

    bool IKey.KeyDown(Key key)
    {
        if (key == Key.Escape && Object.Interactable) btn_back.Press();
        return true;        // what lies behind waits
    }
}
