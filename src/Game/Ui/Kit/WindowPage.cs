/*
 * Returns a single sample window by itself, without the wallpaper and start action that
 * WidgetPages gives its windows, so no code here calls Show on the dialog.
 */
using Engine;
using static Game.Kit;
using static Game.Theme;

namespace Game;

/// <summary>Windows of the kit, to look at.</summary>
static class WindowPage
{
    sealed class SampleDialog : CustomDialog;

    [Template("kit-window")]
    static SceneObject Look() => Window(new SampleDialog { width = 760, height = 460 }, "^menu_settings", icon: "settings", content:
    [
        Label("^notice_text", Body, Soft).Fill(40, 32, 40, 120),
        MainButton("^btn_yes").Pin(1, 0).At(-40, 32),
        Button("^btn_no").Pin(1, 0).At(-280, 32),
    ]);
}
