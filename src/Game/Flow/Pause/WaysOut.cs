using Engine;

namespace Game;

/// <summary>The ways to the title and out of the game, the same in every menu. Each asks first, and says what would be lost and what will begin again.</summary>
public sealed class WaysOut : Component
{
    readonly DeleteWindow backtomainWindow = Confirm("", "^menu_main", "^btn_cancel"), exitWindow = Confirm("", "^menu_quit", "^btn_cancel");

    public WaysOut() => Object.Fill().Holds(backtomainWindow, exitWindow);

    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>Somebody calls who will ring again, and say everything once more.</summary>
    static bool IsCalled => Windows.Find<VideoDialog>() is { BeginsAgain: true };

    protected override void Started()
    {
        backtomainWindow.confirmCallback = BakMain;
        exitWindow.confirmCallback = ExitGame;
    }

    public void BakMainBtn() => backtomainWindow.Show(Question("^menu_main"));
    public void OutGameBtn() => exitWindow.Show(Question("^menu_quit"));

    static string Question(string way)
    {
        if (!saveManager.IsSaved) return I18N.Say(way + "_unsaved");
        if (!GameManager.IsInChapter) return I18N.Say(way + "_title");
        var anew = Contest.AnewAfterLeaving is { Length: > 0 } contest ? contest : IsCalled ? "^leave_call" : Conversation.BeginsAgain ? "^leave_talk" : "";
        return anew == "" ? I18N.Say(way + "_ask") : $"{I18N.Say(way + "_ask")}\n\n{I18N.Say(anew)}";
    }

    void BakMain()
    {
        backtomainWindow.Hide();
        saveManager.Keep();
        gameManager.txt_studio.Object.Active = false;
        gameManager.soundManager.Stop();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, false);
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    void ExitGame()
    {
        saveManager.Keep();
        gameManager.storeAccountManager.LogOut();
        Stage.Current.Quit();
    }
}
