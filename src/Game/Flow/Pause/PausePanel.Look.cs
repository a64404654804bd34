/*
 * Puts the pause menu together. Look creates the panel and calls Build, which reads the current
 * chapter for the labels and connects the buttons to the save manager and to the exit questions.
 * The panel starts at alpha 0 and can't be seen until that is raised.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class PausePanel
{
    const float MenuWidth = 820;

    readonly ExitQuestions exits = new();
    /// <summary>
    /// Null until Build has run.
    /// </summary>
    Button backButton = null!;

    [Sample]
    static void Sample()
    {
        Windows.Open<PasswordDialog1>();
        Samples.Wait(1);
        gameManager.saveManager.ShowPausePanel();
    }

    [Template("Dialog/pausePanel")]
    static SceneObject Look()
    {
        var pause = new PausePanel();
        pause.Build();
        return pause;
    }

    void Build()
    {
        var chapter = Chapter.Current;
        // Chosen once, when the menu is built; a later change of DeskIsTaken doesn't alter the
        // label.
        var resumeText = DeskIsTaken ? "^menu_goon" : "^menu_resume";       // "Go on" or "Back to the desk"
        backButton = MenuButton(resumeText, Close);
        var btn_save = MenuButton("^menu_save", () => saveManager.ShowSavePanel(SavePanel.Save));
        // The tutorial can't be saved by hand. The button grows to 88 to hold a second line, which
        // reaches from 50 to 78.
        if (chapter.IsTutorial)
        {
            btn_save.Interactable = false;
            btn_save.Object.Height = 88;
            btn_save.WithChildren(Label("^menu_save_itself", Small, Soft, wrap: false).AlongTop(top: 50, height: 28));
        }
        var menu = Menu(backButton, btn_save,
            MenuButton("^menu_load", () => saveManager.ShowSavePanel(SavePanel.Load)),
            MenuButton("^menu_settings", saveManager.ShowSettingPanel),
            MenuButton("^menu_main", exits.BakMainBtn),
            MenuButton("^menu_quit", exits.OutGameBtn));

        const float left = LoginCanvas.TextLeft;
        var background = Block(Ground).AlongLeft(width: MenuWidth).WithChildren(Rule().AlongRight(width: 1));
        var text = LoginCanvas.TextArea(
            ChapterDate(chapter.DayKey).FromTopLeft(left, 216, 900, 36),
            ChapterTitle(chapter.Row.event_title).FromTopLeft(left, 252, 900, 84),
            menu.FromTopLeft(left, 400, 520, 0));
        var version = GameManager.Version().FromBottomLeft(left, 40, 400, 24);
        Object.Alpha = 0;
        // The exit questions come last, so that they lie over the menu that asks them.
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = Ground.WithAlpha(120) }).WithChildren(background, text, version, exits);
    }
}
