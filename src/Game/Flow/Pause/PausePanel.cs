using static Game.Theme;

namespace Game;

/// <summary>The menu over the desktop, which is paused meanwhile.</summary>
public sealed class PausePanel : Component, IKey
{
    const float MenuWidth = 820;

    readonly ExitQuestions exitQuestions = new();
    readonly Button backButton;

    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>True if the menu was opened during something that has taken over the desk, such as a contest.</summary>
    static bool DeskIsTaken => gameManager.homeScene is { } home && (home.DockIsLocked || home.ArePanelsHidden);

    [Sample]
    static void Sample()
    {
        Windows.Open<PasswordDialog1>();
        Samples.Wait(1);
        gameManager.saveManager.ShowPausePanel();
    }

    [Template("Dialog/pausePanel")]
    PausePanel()
    {
        const float left = LoginCanvas.TextLeft;
        var chapter = Chapter.Current;
        var backLabel = DeskIsTaken ? "^menu_goon" : "^menu_resume";       // "Go on" or "Back to the desk"
        backButton = MenuButton(backLabel, Close);
        var menu = Menu(
            backButton,
            MakeSaveButton(),
            MenuButton("^menu_load", () => saveManager.ShowSavePanel(SavePanel.Load)),
            MenuButton("^menu_settings", saveManager.ShowSettingPanel),
            MenuButton("^menu_main", exitQuestions.AskToReturnToTitle),
            MenuButton("^menu_quit", exitQuestions.AskToQuit));
        var background = Block(Ground).WithChildren(Rule().AlongRight(width: 1));

        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = Ground.WithAlpha(120) }).WithChildren(
            background.AlongLeft(width: MenuWidth),
            LoginCanvas.TextArea(
                ChapterDate(chapter.DayKey).FromTopLeft(left, 216, 900, 36),
                ChapterTitle(chapter.Row.event_title).FromTopLeft(left, 252, 900, 84),
                menu.FromTopLeft(left, 400, 520, 0)),
            GameManager.Version().FromBottomLeft(left, 40, 400, 24),
            exitQuestions);
    }

    /// <summary>Makes the entry for saving. In the tutorial it only says that the game saves by itself.</summary>
    static Button MakeSaveButton()
    {
        var button = MenuButton("^menu_save", () => saveManager.ShowSavePanel(SavePanel.Save));
        if (!Chapter.Current.IsTutorial) return button;
        button.Interactable = false;
        return button.WithNote(OneLine("^menu_save_itself", Small, Soft));
    }

    // The menu closes together with its desktop.
    protected override void Created() => Stage.Current.SceneUnloading += Object.Destroy;
    protected override void Destroyed() => Stage.Current.SceneUnloading -= Object.Destroy;
    protected override void Started() => Object.FadeTo(1, 0.15f);

    void Close()
    {
        Object.Interactable = false;
        Object.FadeTo(0, 0.12f).Then(Object.Destroy);
    }

    bool IKey.Takes(Key key) => true;       // blocks keys from everything behind

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape && Object.Interactable) backButton.Press();
    }
}
