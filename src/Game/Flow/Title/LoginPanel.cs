using Engine;

namespace Game;

/// <summary>The main menu.</summary>
public sealed partial class LoginPanel : Component
{
    public required LoginCanvas loginCanvas { get; init; }

    static SaveManager saveManager => gameManager.saveManager;

    protected override void Enabled()
    {
        Object.Alpha = 0;
        Object.FadeTo(1, 0.15f);
    }

    protected override void Started()
    {
        gameManager.loginPanel = this;
        if (saveManager.IsHasAutoSave())
        {
            saveManager.LoadAutoData();
            if (Chapter.IsStoryFinished) loginCanvas.subtitle.SetText("^game_subtitle_told");
            // The list of chapters shows the best records of all saves.
            if (saveManager.getAllLevelInfo() is { Count: > 0 } best && !best.SequenceEqual(playerdata.alllevelinfo))
            {
                playerdata.alllevelinfo = best;
                saveManager.SavePlayerData();
            }
        }
        Translate(I18N.instance.gameLang);
        I18N.OnLanguageChanged += Translate;
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;

    void Translate(LanguageCode language)
    {
        RefreshSave();
        ShowLinks();
    }

    /// <summary>Continues the story. After its end the last chapter would start over, so this asks first.</summary>
    void Continue()
    {
        replayQuestion.confirmCallback = AutoLoginSystem;
        if (Chapter.IsStoryFinished) replayQuestion.Show(I18N.Say("^chapter_replay")); else AutoLoginSystem();
    }

    /// <summary>Continues where the player left off.</summary>
    void AutoLoginSystem()
    {
        Object.Interactable = false;        // nothing else can be chosen meanwhile
        Run(EnterGame());
    }

    Routine EnterGame()
    {
        yield return 0.3f;
        loginCanvas.Enter(playerdata.nickname);
    }

    void CreateUser()
    {
        Object.Active = false;
        loginCanvas.createUserPanel.Object.Active = true;
    }
}
