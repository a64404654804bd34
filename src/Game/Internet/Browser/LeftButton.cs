using Engine;

namespace Game;

/// <summary>
/// A search begins as soon as a note is dropped, and many a hand is on its way to its button all the same. For a moment the place of the button is still
/// the button's, whatever has come up there: a press only shows that it has been done.
/// </summary>
sealed class LeftButton : Area, IClick
{
    const float Stays = 2 * Input.ReactionTime;     // the pointer has just dropped the note

    SceneObject page = null!;

    internal static void Of(Button button)
    {
        if (button.Object.GetAbove<NewBrowserDialog>() is not { content: var page } || !button.Object.ActiveInTree) return;
        var left = new LeftButton { page = page };
        var (size, place) = (button.Object.Size, button.Object.WorldPosition);
        page.Add(left.At(0, 0, size.X, size.Y).Object.With(new LayoutIgnored()));
        left.Object.WorldPosition = place;
        left.Delay(Stays, left.Object.Destroy);
    }

    void IClick.Click(PointerEvent e) => page.Nod(1.01f);
}
