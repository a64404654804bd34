using Engine;

namespace Game;

/// <summary>
/// Whatever is typed goes into its field without a click, while no other wants the keys and nothing lies over it.
/// A field on a screen below all windows waits until they are closed: they have keys of their own. Notes are not for it, and while the game
/// fills it nor are keys.
/// </summary>
sealed class WaitingField(InputField field) : Component, ITakesNotes
{
    string ITakesNotes.WhyNot(ClueRow clue) => field.ReadOnly ? "" : "^field_typed";
    bool ITakesNotes.Takes(ClueRow clue) => false;
    void ITakesNotes.Drop(ClueRow clue) { }

    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (!input.On || input.Focus is not null || field.ReadOnly) return;
        if (gameManager.homeScene is { isshowvideo: true }) return;
        if (gameManager.homeScene is { } home && Object.IsIn(home.ground) && !Object.IsIn(Windows.All.Last())) return;
        var place = Object.ScreenRect;
        if (input.Hit(new(place.MidX, place.MidY))?.IsIn(Object) == true) field.Focus();
    }
}
