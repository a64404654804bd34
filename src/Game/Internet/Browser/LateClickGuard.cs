namespace Game;

/// <summary>
/// An invisible button in the place of a search button that has just gone. A search begins as soon as a note is
/// dropped, but many players still click the button: that click must not open a result which has appeared there.
/// </summary>
/// <param name="page">Pulses when the guard is clicked.</param>
sealed class LateClickGuard(SceneObject page) : Area, IClick
{
    const float Duration = 2 * Input.ReactionTime;     // longer than usual, because the pointer has just dropped the note

    /// <summary>Searches as soon as the field is filled. For a moment, clicks on the search button are then ignored.</summary>
    internal static void SearchWhenFilled(DragInputField field, Button searchButton, Action search)
    {
        field.Filled += _ =>
        {
            IgnoreClicksOn(searchButton);
            search();
        };
    }

    static void IgnoreClicksOn(Button button)
    {
        var browser = button.Object.GetAbove<NewBrowserDialog>();
        if (browser is null || !button.Object.ActiveInTree) return;
        var size = button.Object.Size;
        var place = button.Object.WorldPosition;
        var guard = new LateClickGuard(browser.content);
        guard.Object.With(new LayoutIgnored());
        browser.content.Add(guard.At(0, 0, size.X, size.Y));
        guard.Object.WorldPosition = place;
        guard.Delay(Duration, guard.Object.Destroy);
    }

    void IClick.Click(PointerEvent e) => page.Pulse(1.01f);
}
