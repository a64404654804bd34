using Engine;
using SkiaSharp;

namespace Game;

partial class GameManager
{
    Panel curtain = null!;

    /// <summary>Says why the game has to end, and ends it.</summary>
    DeleteWindow errorWindow = null!;

    /// <summary>Asks whether to quit although the progress couldn't be saved.</summary>
    DeleteWindow closeWindow = null!;

    /// <summary>The studio's name below the title. It is hidden when a chapter opens.</summary>
    public Text txt_studio { get; private set; } = null!;

    /// <summary>Layer above every scene for the pause menu, the saves and the list of chapters.</summary>
    public SceneObject panels { get; private set; } = null!;

    /// <summary>The settings, a layer above every scene.</summary>
    public SceneObject setting { get; private set; } = null!;

    public static Text Version() =>
        Label("Vorla · " + typeof(GameManager).Assembly.GetName().Version!.ToString(2), Theme.Small, Theme.Soft, wrap: false);

    SceneObject Look()
    {
        panels = Group("panels").Fill();
        setting = Templates.Create("Dialog/setting", null)!;
        setting.Active = false;
        txt_studio = Label("Vorla", Theme.Small, Theme.Soft, TextAlign.BottomLeft, wrap: false).FromBottomLeft(LoginCanvas.TextLeft, 40, 400, 24).Hide();
        curtain = new Panel { Color = SKColors.Black }.Name("floatBox").Fill().Hide();
        curtain.Object.With(new KeyBlocker());
        curtain.Object.Alpha = 0;
        errorWindow = Confirm(yes: "^btn_ok", no: null);
        closeWindow = Confirm(yes: "^menu_quit", no: "^btn_cancel");
        closeWindow.confirmCallback = Stage.Current.Quit;
        var saving = SavingSign.Look();
        saveManager.Saving += saving.Show;
        Object.Name = "GameManager";
        Object.With(dataManager).With(player).With(saveManager).With(soundManager).With(musicManager);
        return Object.Fill().WithChildren(txt_studio, panels, setting, errorWindow, closeWindow, curtain, saving);
    }
}
