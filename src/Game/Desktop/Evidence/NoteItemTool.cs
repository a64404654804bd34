/*
 * Builds an icon button for a tool id, with the tool's name in a tip that fades in while the
 * pointer is over it. Make attaches the component to the button's object, which also holds the
 * tip, so pointer events there end in Tip. Clicks go to Open instead, which asks the home scene.
 */
using Engine;
using static Game.Kit;
using static Game.Theme;

namespace Game;

/// <summary>A small icon on a note: this tool can do something with the clue. A click opens the tool.</summary>
public sealed class NoteItemTool : Component, IEnter, IExit
{
    const float TipTime = 0.05f;

    SceneObject img_tip = null!;

    static (string Icon, string Name) Of(int tool) => tool switch
    {
        0 => ("tool-disguise", "^btntool03"),
        2 => ("tool-browser", "^btntool09"),
        4 => ("tool-picture", "^btntool05"),
        5 => ("tool-password", "^btntool06"),
        9 => ("tool-persons", "^btntool01"),
        12 => ("tool-phishing", "^btntool11"),
        13 => ("tool-tracking", "^btntool04"),
        15 => ("tool-phone", "^btntool12"),
        _ => ("window", ""),
    };

    internal static NoteItemTool Make(int toolid)
    {
        var (icon, name) = Of(toolid);
        var tool = new NoteItemTool();
        var label = Label(name, Small, wrap: false, align: TextAlign.Center);
        var tip = new Panel { Color = Ground, Radius = 6, Border = Line, TakesPointer = false };
        // The width follows the text: a name 80 units wide gets a tip of 104.
        tool.img_tip = tip.Name("img_tip").Pin(0, 0).At(0, 38, TextLayout.Advance(label.Content, label.Style) + 24, 32).Holds(label.Fill());
        (tool.img_tip.Alpha, tool.img_tip.Active) = (0, false);
        var button = IconButton(icon, () => Open(toolid), 36);
        button.Name("noteitemtool(Clone)").Holds(tool.img_tip).Object.With(tool);
        return tool;
    }

    static void Open(int toolid)
    {
        var home = GameManager.Instance.homeScene;
        // Without a home scene the comparison is null == false, so the click does nothing.
        if (home?.Iscanopentool() == false) home.computerButtonBox.FrontTool(toolid);
    }

    public void PointerEnter() => Tip(1);
    public void PointerExit() => Tip(0);

    void Tip(float alpha)
    {
        // Otherwise an unfinished fade-out could still deactivate the tip after the pointer has
        // returned.
        img_tip.KillTweens();
        img_tip.Active = true;
        // Deactivates only after the fade, so that fading out stays visible.
        img_tip.FadeTo(alpha, TipTime).Then(() => img_tip.Active = alpha > 0);
    }
}
