using Engine;

namespace Game;

/// <summary>
/// An invisible button in the place of a search button that has just gone. A search begins as soon as a note is
/// dropped, but many players still click the button: that click must not open a result which has appeared there.
/// </summary>
sealed class LateClickGuard : Area, IClick
{
    const float Duration = 2 * Input.ReactionTime;     // longer than usual, because the pointer has just dropped the note

    SceneObject page = null!;

    /// <summary>Swallows clicks on a search button for a moment, because its search has just started by itself.</summary>
    internal static void Cover(Button button)
    {
        if (button.Object.GetAbove<NewBrowserDialog>() is not { content: var page } || !button.Object.ActiveInTree) return;
        var guard = new LateClickGuard { page = page };
        var (size, place) = (button.Object.Size, button.Object.WorldPosition);
        page.Add(guard.At(0, 0, size.X, size.Y).Object.With(new LayoutIgnored()));
        guard.Object.WorldPosition = place;
        guard.Delay(Duration, guard.Object.Destroy);
    }

    void IClick.Click(PointerEvent e) => page.Pulse(1.01f);
}
