namespace Game;

/// <summary>
/// A small lamp that glows in the dock while progress is saved. Nothing else uses this place, even while a board covers the dock.
/// </summary>
public sealed class SavingSign : Component
{
    internal const float Size = 26;
    const float GlowSeconds = 1.2f;

    internal SavingSign()
    {
        Object.TakesPointer = false;
        this.Name("img_saving").WithChildren(Icon("lamp", 22, Theme.Lamp));
    }

    public void Show()
    {
        Object.KillTweens();
        Object.Active = true;
        Object.Alpha = 1;
        Object.FadeTo(0, 0.4f).After(GlowSeconds).Then(() => Object.Active = false);
    }
}
