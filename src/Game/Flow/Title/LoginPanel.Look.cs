using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class LoginPanel
{
    Button btn_continue = null!;
    Text whose = null!, damage = null!;
    DeleteWindow quitWindow = null!;

    internal SceneObject Look()
    {
        btn_continue = Entry("^menu_continue", AutoLoginSystem);
        whose = Label("", Small, Soft, wrap: false);
        damage = Paragraph("", Small, Warning);
        quitWindow = Confirm(yes: "^menu_quit", no: "^btn_cancel");
        var menu = Column(4,
            damage.Hide(), btn_continue.Hide(), whose.At(0, 0, 0, 36).Hide(),
            Entry("^menu_new", CreateUser),
            Entry("^menu_settings", () => saveManager.ShowSettingPanel()),
            Entry("^menu_notice", () => loginCanvas.ShowNotice()),
            Entry("^menu_quit", QuitGame));
        return Object.Fill().Holds(menu.Pin(0, 1).At(104, -424, 520, 0), quitWindow);
    }

    /// <summary>A line of the menu: under the pointer, a window lights up beside it.</summary>
    static Button Entry(string text, Action action)
    {
        var light = new Panel { Color = Lamp, Radius = 2, TakesPointer = false };
        var words = Label(text, 30, Ink, wrap: false).Fill(32);
        var button = new Button();
        button.Look = state =>
        {
            var lit = state is ButtonState.Over or ButtonState.Pressed;
            words.Color = lit ? Lamp : Ink;
            light.Object.Alpha = lit ? 1 : 0;
            words.Object.X = lit ? 40 : 32;
        };
        button.Clicked += () => gameManager.soundManager.PlaySound(16);
        button.Clicked += action;
        return new SceneObject(text).With(new Area()).With(button).Holds(light.Pin(0, 0.5f).At(4, 0, 12, 16), words).At(0, 0, 0, 56).Get<Button>()!;
    }

    /// <summary>Offers to continue, if there is something to continue, and says whose game it is.</summary>
    void ShowSave()
    {
        var hasSave = saveManager.IsHasAutoSave();
        btn_continue.Object.Active = whose.Object.Active = hasSave;
        damage.Object.Active = saveManager.DamagedSave != "";
        damage.Say("^error_save_damaged");
        if (!hasSave) return;
        var chapter = gameManager.dataManager.dic11[gameManager.player.GetEventId()];
        whose.Content = $"{TextLayout.Literal(gameManager.player.playerdata.nickname)} · {I18N.instance.getValue(chapter.event_title)}";
    }
}
