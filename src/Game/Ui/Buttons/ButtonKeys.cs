namespace Game;

/// <summary>Lets keys press the button on this object while its window is in front.</summary>
sealed class ButtonKeys(params Key[] keys) : Component, IKey
{
    static readonly List<ButtonKeys> enabledKeys = [];

    Key[] keys = keys;
    bool isMainButton, isIrreversible;

    /// <summary>
    /// For main buttons: Enter presses the button if it is visible, the only
    /// such button in its window, and no other part of the window uses Enter.
    /// </summary>
    public static ButtonKeys ForMainButton() => new(Key.Enter) { isMainButton = true };

    /// <summary>
    /// Lets Enter press the button even if it isn't the only one or belongs to no window,
    /// and space, too, unless the action can't be undone: players press space by habit.
    /// </summary>
    public void UseContinueKeys(bool isIrreversible)
    {
        keys = isIrreversible ? [Key.Enter] : [Key.Enter, Key.Space];
        isMainButton = false;
        this.isIrreversible = isIrreversible;
    }

    CustomDialog? Window => Object.GetAbove<CustomDialog>();

    /// <summary>True if something else in the window uses Enter: a button, an object around this one, or a text field.</summary>
    bool IsEnterUsedElsewhere
    {
        get
        {
            var hasOtherButton = enabledKeys.Exists(other => other != this && other.Window == Window);
            if (hasOtherButton) return true;
            var isTakenAbove = Object.Parent!.GetAbove<IKey>()?.Takes(Key.Enter) == true;
            return isTakenAbove || IsTyping;
        }
    }

    /// <summary>True while the player types in a field of the same window, which handles Enter itself.</summary>
    bool IsTyping
    {
        get
        {
            var focus = Stage.Current.Input.Focus;
            var isTextField = focus is InputField or Keypad;
            return isTextField && ((Component)focus!).Object.GetAbove<CustomDialog>() == Window;
        }
    }

    protected override void Enabled() => enabledKeys.Add(this);
    protected override void Disabled() => enabledKeys.Remove(this);

    bool IKey.Takes(Key key) => isMainButton ? TakesAsMainButton(key) : TakesAsOnlyButton(key);

    /// <summary>A main button takes Enter only in the front window, while it is visible and nothing else uses Enter.</summary>
    bool TakesAsMainButton(Key key)
    {
        var isInFrontWindow = Window is not null && Window == Windows.Front;
        if (key != Key.Enter || !isInFrontWindow) return false;
        return !IsEnterUsedElsewhere && Spots.IsInView(Object);
    }

    /// <summary>
    /// A button that is the only thing to press takes its keys also on a screen without
    /// windows. It takes typed text, too, so that no text field behind the button gets any.
    /// </summary>
    bool TakesAsOnlyButton(Key key)
    {
        var isBehindOtherWindow = Window is not null && Window != Windows.Front;
        if (isBehindOtherWindow) return false;
        const Key typedText = Key.None;     // stands for all typed text
        return key == typedText || keys.Contains(key);
    }

    bool IKey.IsIrreversible => isIrreversible;
    void IKey.KeyDown(Key key) => Object.Get<Button>()!.Press();
}

partial class Kit
{
    /// <summary>Lets Enter and space press this button, for screens where it is the only thing to press.</summary>
    /// <param name="isIrreversible">True if the action can't be undone: space doesn't press it then.</param>
    public static Button PressedByKeys(this Button button, bool isIrreversible = false)
    {
        button.Object.Get<ButtonKeys>()!.UseContinueKeys(isIrreversible);
        return button;
    }
}
