using Engine;

namespace Game;

/// <summary>A small lamp that glows while progress is written: in the dock, between the tools and the caller's face, where nothing else ever stands, nor on a board that covers it.</summary>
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
        sign.Pin(0, 0).At(HomeScene.Dock / 2 - 13, 340, 26, 26).Holds(Icon("lamp", 22, Theme.Lamp)).Hide();
        return sign;
    }
}
