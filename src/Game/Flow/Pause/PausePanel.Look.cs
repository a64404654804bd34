using Engine;
using static Game.Theme;

namespace Game;

partial class PausePanel
{
    const float MenuWidth = 820;

    readonly ExitQuestions exits = new();
    Button btn_back = null!;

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
        btn_back = MenuLine(DeskIsTaken ? "^menu_goon" : "^menu_resume", Close);
        var btn_save = MenuLine("^menu_save", () => saveManager.ShowSavePanel(SavePanel.Save));
        if (chapter.IsTutorial)
        {
            btn_save.Interactable = false;
            btn_save.Object.Height = 88;
            btn_save.Holds(Label("^menu_save_itself", Small, Soft, wrap: false).Top(28, 0, 50));
        }
        var menu = Column(4, btn_back, btn_save,
            MenuLine("^menu_load", () => saveManager.ShowSavePanel(SavePanel.Load)),
            MenuLine("^menu_settings", saveManager.ShowSettingPanel),
            MenuLine("^menu_main", exits.BakMainBtn),
            MenuLine("^menu_quit", exits.OutGameBtn));

        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = Ground.WithAlpha(120) }).Holds(Block(Ground).Left(MenuWidth).Holds(Rule().Right(1)), LoginCanvas.TextArea(
                ChapterDate(chapter.Day).Pin(0, 1).At(LoginCanvas.Left, -216, 900, 36), ChapterTitle(chapter.Row.event_title).Pin(0, 1).At(LoginCanvas.Left, -252, 900, 84),
                menu.Pin(0, 1).At(LoginCanvas.Left, -400, 520, 0)),
            GameManager.Version().Pin(0, 0).At(LoginCanvas.Left, 40, 400, 24), exits);
    }
}
