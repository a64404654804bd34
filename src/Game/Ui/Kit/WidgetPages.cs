using Engine;
using static Game.Kit;
using static Game.Theme;

namespace Game;

/// <summary>Windows, notices, replies and fields of the toolkit, to look at them alone.</summary>
static class WidgetPages
{
    sealed class Sample : CustomDialog;

    sealed class At(Action started) : Component
    {
        protected override void Started() => started();
    }

    static SceneObject Page(SceneObject[] content, Action? started = null) =>
        new SceneObject().Fill().With(new At(started ?? (() => { }))).Holds(content);

    [Template("kit-windows")]
    static SceneObject Windows()
    {
        Sample settings = new() { width = 760, height = 460 }, letter = new() { width = 620, height = 520 };
        Window(letter, "^menu_notice", icon: "mail", content: [Label("^consent_short", Body, Soft, TextAlign.TopLeft).Fill(40, 32, 40, 40)]);
        Window(settings, "^menu_settings", icon: "settings", content:
        [
            Label("^notice_text", Body, Soft, TextAlign.TopLeft).Fill(40, 32, 40, 120),
            MainButton("^btn_yes").Pin(1, 0).At(-40, 32),
            Button("^btn_no").Pin(1, 0).At(-276, 32),
        ]);
        return Page([letter.At(-330, 110), settings.At(160, -60)], () => { letter.Show(); settings.Show(); });
    }

    [Template("kit-notices")]
    static SceneObject Notices()
    {
        var ask = Confirm("^home11", "^home07", "^btn_cancel", danger: true);
        return Page([ask], () => { ask.Show(); Tippanel.Tell("^error_save_failed"); });
    }

    [Template("kit-fields")]
    static SceneObject Fields()
    {
        DragInputField name = DropField(), password = DropField(password: true), empty = DropField(), entered = DropField();
        return Page([Card().At(0, 0, 600, 420).Holds(Column(24, [name, password, empty, entered]).Fill(60, 60, 60, 60))], () =>
        {
            name.SetContent("night@posthorn.example <b>", false);
            password.SetContent("lantern", false);
            Clipboard.Copy("tc191");
            empty.Object.Get<PasteInputField>()!.ShowButton();
            entered.SetEnter();
        });
    }

    [Template("kit-replies")]
    static SceneObject Replies()
    {
        var group = Kit.Replies().At(0, 120);
        return Page([group], () => group.SetSelect(["^warning01", "^prologue_door", "^consent_short"], _ => { }));
    }
}
