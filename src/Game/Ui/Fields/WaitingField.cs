using Engine;

namespace Game;

/// <summary>Whatever is typed goes into its field without a click, while no other wants the keys and nothing lies over it.</summary>
sealed class WaitingField(InputField field) : Component
{
    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (!input.On || input.Focus is not null || field.ReadOnly) return;
        var place = Object.ScreenRect;
        if (input.Hit(new(place.MidX, place.MidY))?.IsIn(Object) == true) field.Focus();
    }
}
