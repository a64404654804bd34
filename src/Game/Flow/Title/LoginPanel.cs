using static Game.LoginCanvas;
using static Game.Theme;

namespace Game;

/// <summary>The main menu.</summary>
public sealed class LoginPanel : Component
{
    const float LinkSize = 48, LinkGap = 8;

    readonly ExitQuestions exitQuestions = new();
    readonly DeleteWindow replayQuestion = Confirm(yes: "^chapter_start", no: "^btn_cancel");
    readonly Button continueButton, saveButton, chaptersButton;
    readonly Text playerLabel = OneLine("", Small, Soft);
    readonly Text saveWarning = Paragraph("", Small, Warning);
    readonly SceneObject links = Row(LinkGap);

    public LoginCanvas loginCanvas { get; }

    static SaveManager saveManager => gameManager.saveManager;

    internal LoginPanel(LoginCanvas loginCanvas)
    {
        this.loginCanvas = loginCanvas;
        continueButton = MakeButtonForSave("^menu_continue", Continue).WithNote(playerLabel);
        saveButton = MakeButtonForSave("^menu_save", () => saveManager.ShowSavePanel(SavePanel.Save));
        chaptersButton = MakeButtonForSave("^menu_chapters", saveManager.ShowChoiceLevel);
        var menu = Menu(
            saveWarning.Hide(),
            continueButton.Hide(),
            MenuButton("^menu_new", CreateUser),
            MenuButton("^menu_load", () => saveManager.ShowSavePanel(SavePanel.Load)),
            saveButton,
            chaptersButton,
            MenuButton("^menu_settings", saveManager.ShowSettingPanel),
            MenuButton("^menu_notice", loginCanvas.ShowNotice),
            MenuButton("^menu_quit", exitQuestions.AskToQuit));
        this.Fill().WithChildren(
            links.FromBottomRight(40, 32, 0, 48),
            GameManager.Version().FromBottomLeft(TextLeft, 40, 400, 24),
            TextArea(menu.FromTopLeft(TextLeft, 416, 520, 0)),
            exitQuestions,
            replayQuestion);
    }

    /// <summary>Makes a button that needs a save. It loads the latest one first: another computer may have written it.</summary>
    Button MakeButtonForSave(string key, Action choose) => MenuButton(key, () =>
    {
        saveManager.LoadAutoData();
        RefreshSave();
        choose();
    });

    protected override void Enabled() => Object.FadeIn(0.15f);

    protected override void Started()
    {
        gameManager.loginPanel = this;
        if (saveManager.IsHasAutoSave())
        {
            saveManager.LoadAutoData();
            if (Chapter.IsStoryFinished) loginCanvas.subtitle.SetText("^game_subtitle_told");
            UpdateRecords();
        }
        Translate(I18N.instance.gameLang);
        I18N.OnLanguageChanged += Translate;
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;

    /// <summary>Gives the player the best records of all saves, which the list of chapters shows.</summary>
    static void UpdateRecords()
    {
        var best = saveManager.getAllLevelInfo();
        if (best is not { Count: > 0 }) return;
        var isUpToDate = best.SequenceEqual(playerdata.alllevelinfo);
        if (isUpToDate) return;
        playerdata.alllevelinfo = best;
        saveManager.SavePlayerData();
    }

    void Translate(LanguageCode language)
    {
        RefreshSave();
        ShowLinks();
    }

    void ShowLinks()
    {
        links.DestroyChildren();
        var shownLinks = Links.For(I18N.instance.gameLang).Where(link => link.Address != "").ToArray();
        foreach (var (icon, address) in shownLinks)
        {
            var button = IconButton(icon, () => Stage.Current.Host.OpenUrl(address), LinkSize, Ink);
            links.Add(button.Name("link-" + icon));
        }
        links.Width = (LinkSize + LinkGap) * shownLinks.Length;
    }

    // --- the save ----------------------------------------------------------------------------------------------

    /// <summary>Offers to continue if there is a save, names its player and chapter, and warns of damaged saves.</summary>
    void RefreshSave()
    {
        var hasSave = saveManager.IsHasAutoSave();
        continueButton.Object.Active = hasSave;
        saveButton.Interactable = hasSave;
        chaptersButton.Interactable = hasSave;
        var warning = WarningOfSave(hasSave);
        saveWarning.Object.Active = warning != "";
        saveWarning.SetText(warning);
        if (hasSave) NameSave();
    }

    /// <summary>Says whose story goes on, and where.</summary>
    void NameSave()
    {
        var player = TextLayout.EscapeMarkup(playerdata.nickname);
        var chapter = I18N.Say(Chapter.Current.Row.event_title);
        if (Chapter.IsStoryFinished)
        {
            continueButton.Caption().SetText("^menu_replay", chapter);
            playerLabel.Content = player;
        }
        else playerLabel.Content = $"{player} · {chapter}";
    }

    /// <summary>Key of the warning that the save can't be read, or only in part; "" for none.</summary>
    /// <param name="hasSave">True if there is a save to play, in a file or in memory.</param>
    static string WarningOfSave(bool hasSave)
    {
        if (saveManager.IsFromNewerVersion) return "^error_save_newer";
        // Otherwise a save in memory or a recovered one can be played.
        var isOnlySaveLocked = saveManager.IsSaveLocked && !hasSave;
        if (isOnlySaveLocked) return "^error_save_held";
        if (saveManager.UsedDamaged) return "^error_save_partly";
        if (saveManager.UsedBackup) return "^error_save_backup";
        return saveManager.DamagedSave != "" ? "^error_save_damaged" : "";
    }

    // --- leaving the menu --------------------------------------------------------------------------------------

    /// <summary>Continues the story. After its end the last chapter would start over, so this asks first.</summary>
    void Continue()
    {
        replayQuestion.confirmCallback = AutoLoginSystem;
        if (Chapter.IsStoryFinished) replayQuestion.Show(I18N.Say("^chapter_replay"));
        else AutoLoginSystem();
    }

    /// <summary>Continues where the player left off.</summary>
    void AutoLoginSystem()
    {
        Object.Interactable = false;        // nothing else can be chosen meanwhile
        Delay(0.3f, () => loginCanvas.Enter(playerdata.nickname));
    }

    void CreateUser()
    {
        Object.Active = false;
        loginCanvas.createUserPanel.Object.Active = true;
    }
}
