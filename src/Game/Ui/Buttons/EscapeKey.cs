namespace Game;

/// <summary>
/// Marks the button that Escape presses first, such as one that closes
/// a page within the window. See <see cref="Windows.DismissFront"/>.
/// </summary>
sealed class EscapeKey : Component;

partial class Kit
{
    public static Button OnEscape(this Button button)
    {
        button.Object.With(new EscapeKey());
        return button;
    }
}
