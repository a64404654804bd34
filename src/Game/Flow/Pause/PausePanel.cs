using Engine;

namespace Game;

/// <summary>The menu over a desktop, where everything waits meanwhile.</summary>
public sealed partial class PausePanel : Component, IKey
{
    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>The menu lies over something that has taken the desk, such as a contest: closing it leads back to that.</summary>
    static bool DeskIsTaken => gameManager.homeScene is { } home && (home.DockIsLocked || home.iszhibojian);

    /// <summary>Somebody calls who will ring again, and say everything once more.</summary>
    static bool IsCalled => gameManager.homeScene is { isshowvideo: true };

    // It belongs to the desk that it was opened over.
    protected override void Created() => Stage.Current.Leaving += Object.Destroy;
    protected override void Destroyed() => Stage.Current.Leaving -= Object.Destroy;

    protected override void Started()
    {
        backtomainWindow.confirmCallback = BakMain;
        exitWindow.confirmCallback = QuitGame;
        Object.FadeTo(1, 0.15f);
    }

    /// <summary>Says whether anything would be lost, and what will begin again.</summary>
    static void Ask(DeleteWindow question, string way)
    {
        var anew = Contest.AnewAfterLeaving is { Length: > 0 } contest ? contest : IsCalled ? "^leave_call" : "";
        question.Show(!saveManager.IsSaved ? I18N.Say(way + "_unsaved") : anew == "" ? I18N.Say(way + "_ask") : $"{I18N.Say(way + "_ask")}\n\n{I18N.Say(anew)}");
    }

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
