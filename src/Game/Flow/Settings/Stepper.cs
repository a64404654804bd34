/*
 * Lays out a text between two arrow buttons that only report a direction, -1 or 1, to the step
 * callback. Stepping leaves Value as it is, so the owner must write the new text and decide
 * through ShowArrows whether the arrows are there.
 */
using static Game.Theme;

namespace Game;

/// <summary>A value between two arrows, which step to the previous and the next one.</summary>
sealed class Stepper : Component
{
    readonly SceneObject leftArrow, rightArrow;

    internal Text Value { get; } = new() { Style = new() { Size = Body, Color = Ink, Align = TextAlign.Center, Wrap = false } };

    internal Stepper(string name, Action<int> step)
    {
        leftArrow = IconButton("chevron-left", () => step(-1), 48).Name(name + "LeftBtn");
        rightArrow = IconButton("chevron-right", () => step(1), 48).Name(name + "RightBtn");
        this.WithChildren(
            Value.Fill(left: 56, right: 56),
            leftArrow.Pin(0, 0.5f),
            rightArrow.Pin(1, 0.5f));
    }

    internal void ShowArrows(bool on)
    {
        leftArrow.Active = on;
        rightArrow.Active = on;
    }
}
