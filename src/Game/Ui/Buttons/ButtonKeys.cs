using Engine;

namespace Game;

/// <summary>Keys press this button while its window is in front.</summary>
sealed class ButtonKeys(params Key[] keys) : Component, IKey
{
    public bool Costs { get; init; }

    bool IKey.Takes(Key key) => keys.Contains(key) && (Object.GetAbove<CustomDialog>() is not { } window || window == Windows.Front);
    bool IKey.Costs => Costs;
    void IKey.KeyDown(Key key) => Object.Get<Button>()!.Press();
}

partial class Kit
{
    /// <summary>Sends a form whose fields are filled by notes: they don't hear the key.</summary>
    public static Button OnReturn(this Button button) => button.On(new(Key.Enter));

    /// <summary>There is nothing else to press: the keys that go on in a talk press this, too.</summary>
    /// <param name="costs">What it does can't be taken back.</param>
    public static Button GoesOn(this Button button, bool costs = false) => button.On(new(Key.Enter, Key.Space) { Costs = costs });

    static Button On(this Button button, ButtonKeys keys)
    {
        button.Object.With(keys);
        return button;
    }
}
