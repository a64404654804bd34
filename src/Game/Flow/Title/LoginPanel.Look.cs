using Engine;
using static Game.Theme;

namespace Game;

partial class LoginPanel
{
    Button btn_continue = null!;
    Text whose = null!, damage = null!;
    SceneObject links = null!;
    DeleteWindow quitWindow = null!;

    internal SceneObject Look()
    {
        btn_continue = Entry("^menu_continue", AutoLoginSystem);
        btn_continue.Object.Height = 88;
        btn_continue.Holds((whose = Label("", Small, Soft, wrap: false)).Top(28, 0, 50));
        damage = Paragraph("", Small, Warning);
        quitWindow = Confirm(yes: "^menu_quit", no: "^btn_cancel");
        var menu = Column(4,
            damage.Hide(), btn_continue.Hide(),
            Entry("^menu_new", CreateUser),
            Entry("^menu_settings", () => saveManager.ShowSettingPanel()),
            Entry("^menu_notice", () => loginCanvas.ShowNotice()),
            Entry("^menu_quit", QuitGame));
        var version = Label("Vorla · " + typeof(LoginPanel).Assembly.GetName().Version!.ToString(2), Small, Soft, wrap: false);
        links = Row(8).Pin(1, 0).At(-40, 32, 0, 48);
        return Object.Fill().Holds(links, version.Pin(0, 0).At(LoginCanvas.Left, 40, 400, 24), LoginCanvas.Words(menu.Pin(0, 1).At(LoginCanvas.Left, -416, 520, 0)), quitWindow);
    }

    /// <summary>A line of the menu: under the pointer, a window lights up beside it.</summary>
    static Button Entry(string text, Action action)
    {
        var light = new Panel { Color = Lamp, Radius = 2, TakesPointer = false };
        var words = Label(text, 30, Ink, wrap: false).Top(56);
        var button = new Button();
        button.Look = state =>
        {
            var lit = state is ButtonState.Over or ButtonState.Pressed;
            words.Color = lit ? Lamp : Ink;
            light.Object.Alpha = lit ? 1 : 0;
            words.Object.X = lit ? 8 : 0;
        };
        button.Clicked += action;
        return new SceneObject(text).With(new Area()).With(button).Holds(light.Pin(0, 1).At(-28, -20, 12, 16), words).At(0, 0, 0, 56).Get<Button>()!;
    }

    void ShowLinks()
    {
        links.DestroyChildren();
        foreach (var (icon, address) in Links.For(I18N.instance.gameLang))
            if (address != "") links.Add(IconButton(icon, () => Stage.Current.Host.OpenUrl(address), 48, Ink).Name("link-" + icon));
        links.Width = 56 * links.Children.Count(link => link.Alive);
    }

    /// <summary>Offers to continue, if there is something to continue, and says whose game it is.</summary>
    void ShowSave()
    {
        var hasSave = saveManager.IsHasAutoSave();
        btn_continue.Object.Active = hasSave;
        damage.Object.Active = saveManager.DamagedSave != "" || saveManager.UsedBackup || saveManager.IsNewerSave;
        damage.Say(saveManager.IsNewerSave ? "^error_save_newer" : hasSave ? "^error_save_backup" : "^error_save_damaged");
        if (!hasSave) return;
        var chapter = Chapter.Current.Row;
        whose.Content = $"{TextLayout.Literal(playerdata.nickname)} · {I18N.instance.getValue(chapter.event_title)}";
    }
}
