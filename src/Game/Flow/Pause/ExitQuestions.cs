using Engine;

namespace Game;

/// <summary>Asks before the player returns to the title or quits, and says what would be lost or start over. The same in every menu.</summary>
public sealed class ExitQuestions : Component
{
    readonly DeleteWindow backtomainWindow = Confirm("", "^menu_main", "^btn_cancel"), exitWindow = Confirm("", "^menu_quit", "^btn_cancel");

    public ExitQuestions() => Object.Fill().WithChildren(backtomainWindow, exitWindow);

    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>True during a call that starts over if the player leaves.</summary>
    static bool IsInRestartingCall => Windows.Find<VideoDialog>() is { RestartsIfLeft: true };

    protected override void Started()
    {
        backtomainWindow.confirmCallback = BakMain;
        exitWindow.confirmCallback = ExitGame;
    }

    public void BakMainBtn() => backtomainWindow.Show(QuestionFor("^menu_main"));
    public void OutGameBtn() => exitWindow.Show(QuestionFor("^menu_quit"));

    static string QuestionFor(string action)
    {
        if (!saveManager.TryFlush()) return I18N.Say(action + "_unsaved");
        if (!GameManager.IsInChapter) return I18N.Say(action + "_title");
        var question = I18N.Say(action + "_ask");
        var notice = RestartNotice();
        return notice == "" ? question : $"{question}\n\n{I18N.Say(notice)}";
    }

    static string RestartNotice()
    {
        var contestNotice = Contest.RestartNotice;
        if (contestNotice != "") return contestNotice;
        if (IsInRestartingCall) return "^leave_call";
        return Conversation.RestartsIfLeft ? "^leave_talk" : "";
    }

    void BakMain()
    {
        backtomainWindow.Hide();
        saveManager.SaveBeforeLeaving();
        gameManager.txt_studio.Object.Active = false;
        gameManager.soundManager.Stop();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, isneedlow: false);
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    void ExitGame()
    {
        saveManager.SaveBeforeLeaving();
        gameManager.storeAccountManager.LogOut();
        Stage.Current.Quit();
    }
}
