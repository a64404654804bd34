using Engine;

namespace Game;

/// <summary>Keys press this button while its window is in front.</summary>
sealed class ButtonKeys(params Key[] keys) : Component, IKey
{
    static readonly List<ButtonKeys> enabledKeys = [];

    Key[] keys = keys;
    bool isMainButton, costs;

    /// <summary>Return presses the lit button of a window, if it can be seen, is the only one, and nothing else there wants the key.</summary>
    public static ButtonKeys ForMainButton() => new(Key.Enter) { isMainButton = true };

    /// <summary>Lets space press the button, too, unless that costs something: players press space by habit.</summary>
    public void UseContinueKeys(bool costs)
    {
        keys = costs ? [Key.Enter] : [Key.Enter, Key.Space];
        isMainButton = false;
        this.costs = costs;
    }

    CustomDialog? Window => Object.GetAbove<CustomDialog>();
    bool IsOnlyEnterTarget => enabledKeys.TrueForAll(other => other == this || other.Window != Window) && Object.Parent!.GetAbove<IKey>()?.Takes(Key.Enter) != true && !IsTyping;

    /// <summary>True while the player types in the same window: the field itself knows what return does.</summary>
    bool IsTyping => Stage.Current.Input.Focus is (InputField or Keypad) and Component focused && focused.Object.GetAbove<CustomDialog>() == Window;

    protected override void Enabled() => enabledKeys.Add(this);
    protected override void Disabled() => enabledKeys.Remove(this);

    bool IKey.Takes(Key key)
    {
        if (isMainButton) return keys.Contains(key) && Window is { } lit && lit == Windows.Front && IsOnlyEnterTarget && Spots.IsInView(Object);
        return (keys.Contains(key) || key == Key.None) && (Window is not { } window || window == Windows.Front);
    }

    bool IKey.Costs => costs;
    void IKey.KeyDown(Key key) => Object.Get<Button>()!.Press();
}

partial class Kit
{
    /// <summary>Return and space press this button: there is nothing else to press.</summary>
    /// <param name="costs">What it does can't be taken back.</param>
    public static Button GoesOn(this Button button, bool costs = false)
    {
        button.Object.Get<ButtonKeys>()!.UseContinueKeys(costs);
        return button;
    }
}
