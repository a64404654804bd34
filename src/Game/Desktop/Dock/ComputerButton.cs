using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The button of a tool in the dock.</summary>
public sealed class ComputerButton : Component
{
    public const float Size = 56;

    /// <summary>Id of the tool, one of the constants in <see cref="ComputerButtonBox"/>.</summary>
    public int tool { get; private set; }

    ComputerButtonBox buttonbox = null!;
    SceneObject img_red = null!;
    Panel open = null!;

    internal static ComputerButton Look(ComputerButtonBox box, int tool, string icon, string name)
    {
        var button = new ComputerButton { buttonbox = box, tool = tool };
        var face = IconButton("tool-" + icon, button.SelectTool, Size);
        face.Object.With(button).Name = "tool" + tool;
        if (tool != ComputerButtonBox.Evidence) face.Object.With(new MenuSounds());     // the evidence box has a sound of its own

        button.img_red = Badge("").Name("mark").FromTopRight(6, 6, 12, 12);
        button.img_red.Active = false;
        button.open = new Panel { Color = Accent, Radius = 1.5f, TakesPointer = false, Visible = false }.FromLeft(-12, 3, 24);
        face.ExtendPointerArea((HomeScene.Dock - Size) / 2, ComputerButtonBox.Gap / 2).Tooltip(name, Side.Right).WithChildren(button.open, button.img_red);
        face.Object.Scale = default;       // grows when the dock appears
        return button;
    }

    protected override void Started() => Object.ScaleTo(1, 0.3f);
    protected override void Frame() => open.Visible = buttonbox.IsOpen(tool);

    public void SelectTool() => SelectTool(tool);

    /// <summary>Opens any tool, not only that of this button.</summary>
    public void SelectTool(int tool)
    {
        var isOwnTool = tool == this.tool;
        if (isOwnTool && tool == ComputerButtonBox.Evidence) ShowNoteDialog();       // shrinks this button
        buttonbox.Choose(tool);
    }

    /// <summary>Shows or hides the red mark for something new.</summary>
    public void ShowRed(bool show) => img_red.Active = show;

    /// <summary>Shrinks the button while the evidence box is open.</summary>
    public void ShowNoteDialog() => Object.ScaleTo(0, 0.2f);

    /// <summary>Brings the button back when the evidence box closes.</summary>
    public void HideNoteDialog() => Object.ScaleTo(1, 0.3f);
}
