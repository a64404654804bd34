using Engine;

namespace Game;

/// <summary>The return key presses this button while its window is in front: a form whose fields are filled by notes has no field that would hear the key.</summary>
sealed class ReturnKey : Component, IKey
{
    bool IKey.KeyDown(Key key)
    {
        if (key != Key.Enter || Object.GetAbove<CustomDialog>() is not { } window || window != Windows.Front) return false;
        Object.Get<Button>()!.Press();
        return true;
    }
}

partial class Kit
{
    public static Button OnReturn(this Button button)
    {
        button.Object.With(new ReturnKey());
        return button;
    }
}
