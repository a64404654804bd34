/*
 * Lays out one button for each entry of a fixed table, and each button hands its tool's number to
 * the dock when clicked. No button keeps an open state of its own: it asks the dock again in
 * Frame, so the highlight also follows tools opened or closed elsewhere.
 */
using static Game.ComputerButtonBox;
using static Game.Theme;

namespace Game;

/// <summary>The bar of tools that came before the dock: four, with their names. Open ones are highlighted.</summary>
sealed class ButtonBox : Component
{
    static readonly (int Id, string Icon, string Name)[] tools =
    [
        (Persons, "persons", "^btntool01"),
        (Chat, "chat", "^btntool07"),
        (Scan, "picture", "^btntool05"),
        (Password, "password", "^btntool06"),
    ];

    [Template("Dialog/buttonBox")]
    ButtonBox()
    {
        // The sizes depend on each other: four buttons of 258 and three gaps of 8 make 1056, which
        // is 1080 less the margin of 12 on both sides.
        this.At(140, -440, 1080, 76).WithChildren(
            Card(shadow: 24).Fill(),
            Row(8, tools.Select(tool => new ToolButton(tool.Id, tool.Icon, tool.Name).Object)).Fill(margin: 12));
    }
}

sealed class ToolButton : Component
{
    static ComputerButtonBox Dock => Home.Dock;

    readonly int tool;
    readonly Panel ground = new() { Radius = 8 };
    readonly Image icon;
    readonly Text label;

    public ToolButton(int tool, string icon, string name)
    {
        this.tool = tool;
        this.icon = Icon("tool-" + icon, 28);
        label = OneLine(name, Body);
        Object.With(ground).OnClick(() => Dock.FrontTool(tool));
        this.Name("btn" + tool).At(0, 0, 258, 52).WithChildren(
            this.icon.FromLeft(16),
            label.Fill(left: 56, right: 8));
    }

    protected override void Frame()
    {
        var isOpen = Dock.IsOpen(tool);
        var ink = isOpen ? Ground : Ink;
        ground.Color = isOpen ? Accent : Raised;
        icon.Color = ink;
        label.Color = ink;
    }
}
