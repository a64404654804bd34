using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A search begins as soon as a note is dropped, and many a hand goes on to press the button all the same.
/// What stands there by then isn't what it means: this lies over the place of the button for as long as that takes.
/// </summary>
sealed class LatePress(SceneObject button) : Area, IClick
{
    const float Comes = 2.5f;

    internal static void Expect(SceneObject button)
    {
        if (button.GetAbove<NewBrowserDialog>() is not { content: var page } || !button.ActiveInTree) return;
        var (place, late) = (button.ScreenRect, new LatePress(button));
        var middle = page.FromScreen(new(place.MidX, place.MidY));
        page.Add(late.Name("late").At(middle.X, middle.Y, button.Width, button.Height));
        late.Delay(Comes, late.Object.Destroy);
    }

    // The button itself can be pressed as long as it is there.
    public override bool Meets(SKPoint point, SKRect rect) => !button.ActiveInTree;

    void IClick.Click(PointerEvent e) => Object.Destroy();
}
