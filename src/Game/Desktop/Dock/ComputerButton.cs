using static Game.Theme;

namespace Game;

/// <summary>The button of a tool in the dock.</summary>
public sealed class ComputerButton : Component
{
    public const float Size = 56;

    readonly ComputerButtonBox dock;
    readonly SceneObject newsMark = Badge("");

    /// <summary>The line beside the button of an open tool.</summary>
    readonly Panel openMark = new() { Color = Accent, Radius = 1.5f, TakesPointer = false, Visible = false };

    /// <summary>Id of the tool, one of the constants in <see cref="ComputerButtonBox"/>.</summary>
    public int tool { get; }

    internal ComputerButton(ComputerButtonBox dock, int tool, string icon, string name)
    {
        this.dock = dock;
        this.tool = tool;
        var button = IconButton("tool-" + icon, SelectTool, Size);
        button.Name("tool" + tool).Object.With(this);       // from here on, Object is the button's
        var hasOwnSound = tool == ComputerButtonBox.Evidence;
        if (!hasOwnSound) button.Object.With(new MenuSounds());
        button.ExtendPointerArea(beside: (HomeScene.DockWidth - Size) / 2, above: ComputerButtonBox.Gap / 2);
        button.Tooltip(name, Side.Right);
        button.WithChildren(
            openMark.FromLeft(-12, 3, 24),
            newsMark.Name("mark").FromTopRight(6, 6, 12, 12).Hide());
        Object.Scale = System.Numerics.Vector2.Zero;      // grows when the dock appears, see Started
    }

    protected override void Started() => Object.ScaleTo(1, 0.3f);
    protected override void Frame() => openMark.Visible = dock.IsOpen(tool);

    public void SelectTool() => SelectTool(tool);

    /// <summary>Opens the tool with this id. A click on the button passes the id of its own tool.</summary>
    public void SelectTool(int tool) => dock.Choose(tool);

    /// <summary>Shows or hides the red mark for something new.</summary>
    public void ShowRed(bool show) => newsMark.Active = show;

    /// <summary>Hides the button when the evidence box opens.</summary>
    internal void Shrink() => Object.ScaleTo(0, 0.2f);
    public void ShowNoteDialog() => Shrink();

    /// <summary>Brings the button back when the evidence box closes.</summary>
    internal void Grow() => Object.ScaleTo(1, 0.3f);
    public void HideNoteDialog() => Grow();
}
