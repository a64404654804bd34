using Engine;
using static Game.Theme;

namespace Game;

partial class LoginPanel
{
    readonly ExitQuestions exits = new();
    readonly DeleteWindow replayQuestion = Confirm(yes: "^chapter_start", no: "^btn_cancel");
    Button continueButton = null!, saveButton = null!, chaptersButton = null!;
    Text playerLabel = null!, saveWarning = null!;
    SceneObject links = null!;

    internal SceneObject Look()
    {
        continueButton = MakeButtonForSave("^menu_continue", Continue);
        continueButton.Object.Height = 88;
        playerLabel = Label("", Small, Soft, wrap: false);
        continueButton.WithChildren(playerLabel.AlongTop(top: 50, height: 28));
        saveButton = MakeButtonForSave("^menu_save", () => saveManager.ShowSavePanel(SavePanel.Save));
        chaptersButton = MakeButtonForSave("^menu_chapters", saveManager.ShowChoiceLevel);
        saveWarning = Paragraph("", Small, Warning);
        var menu = Menu(
            saveWarning.Hide(),
            continueButton.Hide(),
            MenuButton("^menu_new", CreateUser),
            MenuButton("^menu_load", () => saveManager.ShowSavePanel(SavePanel.Load)),
            saveButton,
            chaptersButton,
            MenuButton("^menu_settings", () => saveManager.ShowSettingPanel()),
            MenuButton("^menu_notice", () => loginCanvas.ShowNotice()),
            MenuButton("^menu_quit", exits.OutGameBtn));
        links = Row(8).FromBottomRight(40, 32, 0, 48);
        return Object.Fill().WithChildren(
            links,
            GameManager.Version().FromBottomLeft(LoginCanvas.TextLeft, 40, 400, 24),
            LoginCanvas.TextArea(menu.FromTopLeft(LoginCanvas.TextLeft, 416, 520, 0)),
            exits,
            replayQuestion);
    }

    /// <summary>
    /// Makes a button that needs a save, and loads the latest one before its
    /// action: another computer may have written it after the title opened.
    /// </summary>
    Button MakeButtonForSave(string key, Action choose) => MenuButton(key, () =>
    {
        saveManager.LoadAutoData();
        RefreshSave();
        choose();
    });

    void ShowLinks()
    {
        links.DestroyChildren();
        foreach (var (icon, address) in Links.For(I18N.instance.gameLang))
            if (address != "")
                links.Add(IconButton(icon, () => Stage.Current.Host.OpenUrl(address), 48, Ink).Name("link-" + icon));
        // Without the old ones, which remain in the list for the rest of the frame.
        var count = links.Children.Count(link => link.Alive);
        links.Width = 56 * count;
    }

    /// <summary>Offers to continue if there is a save, names its player and chapter, and warns of damaged saves.</summary>
    void RefreshSave()
    {
        var hasSave = saveManager.IsHasAutoSave();
        continueButton.Object.Active = saveButton.Interactable = chaptersButton.Interactable = hasSave;
        var warning = WarningOfSave(hasSave);
        saveWarning.Object.Active = warning != "";
        saveWarning.SetText(warning);
        if (!hasSave) return;
        var chapter = I18N.Say(Chapter.Current.Row.event_title);
        if (Chapter.IsStoryFinished) continueButton.Caption().SetText("^menu_replay", chapter);
        playerLabel.Content = TextLayout.EscapeMarkup(playerdata.nickname);
        if (!Chapter.IsStoryFinished) playerLabel.Content += " · " + chapter;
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
}
