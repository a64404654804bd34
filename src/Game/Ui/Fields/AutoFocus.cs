using Engine;

namespace Game;

/// <summary>
/// Gives its text field the keyboard focus without a click, while nothing else has the focus and
/// nothing covers the field. A field on the desktop itself also waits until all windows are closed,
/// since they use keys of their own. It is a note target only to say that notes are refused.
/// </summary>
sealed class AutoFocus(InputField field) : Component, INoteTarget
{
    string INoteTarget.RefusalReason(ClueRow clue) => field.ReadOnly ? "" : "^field_typed";
    bool INoteTarget.Accepts(ClueRow clue) => false;
    void INoteTarget.Drop(ClueRow clue) { }     // never called, because no note is accepted

    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (input.IsLocked || input.Focus is not null || field.ReadOnly) return;
        if (gameManager.homeScene is { IsCallOpen: true }) return;
        var isOnDesktop = gameManager.homeScene is { } home && Object.IsIn(home.contestLayer);
        // What is played on the desktop counts as its lowest window, and is the last one only if no other is open.
        var isBehindWindow = isOnDesktop && !Object.IsIn(Windows.All.Last());
        if (isBehindWindow) return;
        var place = Object.ScreenRect;
        var isUncovered = input.Hit(new(place.MidX, place.MidY))?.IsIn(Object) == true;
        if (isUncovered) field.Focus();
    }
}
