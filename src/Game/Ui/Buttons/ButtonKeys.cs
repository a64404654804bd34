using Engine;

namespace Game;

/// <summary>Keys press this button while its window is in front.</summary>
sealed class ButtonKeys(params Key[] keys) : Component, IKey
{
    bool IKey.Takes(Key key) => keys.Contains(key) && (Object.GetAbove<CustomDialog>() is not { } window || window == Windows.Front);
    void IKey.KeyDown(Key key) => Object.Get<Button>()!.Press();
}

partial class Kit
{
    /// <summary>Sends a form whose fields are filled by notes: they don't hear the key.</summary>
    public static Button OnReturn(this Button button) => button.On(Key.Enter);

    /// <summary>There is nothing else to press: the keys that go on in a talk press this, too.</summary>
    public static Button GoesOn(this Button button) => button.On(Key.Enter, Key.Space);

    static Button On(this Button button, params Key[] keys)
    {
        button.Object.With(new ButtonKeys(keys));
        return button;
    }
}
