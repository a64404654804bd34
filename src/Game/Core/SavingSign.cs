using Engine;

namespace Game;

/// <summary>A small lamp that glows while progress is written: at the very edge of the screen, where neither the dock nor a board that covers it has anything.</summary>
public sealed class SavingSign : Component
{
    const float Glow = 1.2f;

    public void Show()
    {
        Object.KillTweens();
        Object.Active = true;
        Object.Alpha = 1;
        Object.FadeTo(0, 0.4f).After(Glow).Then(() => Object.Active = false);
    }

    internal static SavingSign Look()
    {
        var sign = new SavingSign();
        sign.Object.Name = "img_saving";
        sign.Object.TakesPointer = false;
        sign.Pin(0, 0).At(1, 84, 22, 22).Holds(Icon("lamp", 22, Theme.Lamp)).Hide();
        return sign;
    }
}
