using Engine;

namespace Game;

/// <summary>
/// A small lamp that glows in the dock while progress is saved. Nothing else uses this place, even while a board covers the dock.
/// </summary>
public sealed class SavingSign : Component
{
    const float GlowSeconds = 1.2f;

    public void Show()
    {
        Object.KillTweens();
        Object.Active = true;
        Object.Alpha = 1;
        Object.FadeTo(0, 0.4f).After(GlowSeconds).Then(() => Object.Active = false);
    }

    internal static SavingSign Look()
    {
        var sign = new SavingSign();
        sign.Object.Name = "img_saving";
        sign.Object.TakesPointer = false;
        sign.FromBottomLeft(HomeScene.Dock / 2 - 13, 340, 26, 26).WithChildren(Icon("lamp", 22, Theme.Lamp)).Hide();
        return sign;
    }
}
