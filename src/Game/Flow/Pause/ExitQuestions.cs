namespace Game;

/// <summary>Asks before the player returns to the title or quits, and says what would be lost. The same in every menu.</summary>
public sealed class ExitQuestions : Component
{
    readonly DeleteWindow titleQuestion = Confirm(yes: "^menu_main", no: "^btn_cancel");
    readonly DeleteWindow quitQuestion = Confirm(yes: "^menu_quit", no: "^btn_cancel");

    public ExitQuestions() => this.Fill().WithChildren(titleQuestion, quitQuestion);

    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>True during a call that starts over if the player leaves.</summary>
    static bool IsInRestartingCall => Windows.Find<VideoDialog>() is { RestartsIfLeft: true };

    protected override void Started()
    {
        titleQuestion.confirmCallback = ReturnToTitle;
        quitQuestion.confirmCallback = Quit;
    }

    internal void AskToReturnToTitle() => titleQuestion.Show(SaveAndMakeQuestion("^menu_main"));
    internal void AskToQuit() => quitQuestion.Show(SaveAndMakeQuestion("^menu_quit"));

    // The same by their old names.
    public void BakMainBtn() => AskToReturnToTitle();
    public void OutGameBtn() => AskToQuit();

    /// <summary>Saves, and returns the question. It also says if saving has failed, or if something would start over.</summary>
    /// <param name="action">Start of the question's key.</param>
    static string SaveAndMakeQuestion(string action)
    {
        var isSaved = saveManager.TryFinishSaving();
        if (!isSaved) return I18N.Say(action + "_unsaved");
        if (!GameManager.IsInChapter) return I18N.Say(action + "_title");       // asked in the menu of the title
        var question = I18N.Say(action + "_ask");
        var notice = RestartNotice();
        return notice == "" ? question : $"{question}\n\n{I18N.Say(notice)}";
    }

    /// <summary>Key of the sentence that says what would start over; "" for nothing.</summary>
    static string RestartNotice()
    {
        var contestNotice = Contest.RestartNotice;
        if (contestNotice != "") return contestNotice;
        if (IsInRestartingCall) return "^leave_call";
        return Conversation.RestartsIfLeft ? "^leave_talk" : "";
    }

    void ReturnToTitle()
    {
        titleQuestion.Hide();
        saveManager.SaveBeforeLeaving();
        gameManager.txt_studio.Object.Active = false;       // the title shows the studio's name again when it begins
        gameManager.soundManager.Stop();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    void Quit()
    {
        saveManager.SaveBeforeLeaving();
        gameManager.storeAccountManager.LogOut();
        Stage.Current.Quit();
    }
}
