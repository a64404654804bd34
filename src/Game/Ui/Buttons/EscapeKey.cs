using Engine;

namespace Game;

/// <summary>Marks the button that puts away what lies over the rest of its window: Escape presses it first. See <see cref="Windows.DismissFront"/>.</summary>
sealed class EscapeKey : Component;

partial class Kit
{
    public static Button OnEscape(this Button button)
    {
        button.Object.With(new EscapeKey());
        return button;
    }
}
