namespace Game;

/// <summary>
/// Gives its text field the keyboard focus without a click, while nothing else has the focus and
/// nothing covers the field. It is a note target only to say that notes are refused.
/// </summary>
sealed class AutoFocus(InputField field) : Component, INoteTarget
{
    string INoteTarget.RefusalReason(ClueRow clue) => field.ReadOnly ? "" : "^field_typed";
    bool INoteTarget.Accepts(ClueRow clue) => false;
    void INoteTarget.Drop(ClueRow clue) { }     // never called, because no note is accepted

    /// <summary>Focuses the field as soon as the player could click it and nothing else needs the keyboard.</summary>
    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (input.IsLocked || input.Focus is not null || field.ReadOnly) return;
        if (gameManager.homeScene is { IsCallOpen: true }) return;
        var place = Object.ScreenRect;
        var frontObject = input.Hit(new(place.MidX, place.MidY));
        var isUncovered = frontObject?.IsIn(Object) == true;
        if (isUncovered) field.Focus();
    }
}
