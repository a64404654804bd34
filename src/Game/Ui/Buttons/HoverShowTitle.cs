using static Game.Theme;

namespace Game;

/// <summary>Shows a hidden object, such as a tooltip, while the pointer is over its own object.</summary>
public sealed class HoverShowTitle : Component, IEnter, IExit, IPointerDown
{
    public required SceneObject dialog;
    SceneObject Tooltip => dialog;

    /// <summary>
    /// The disabled button whose reason is shown. The tooltip then appears only while
    /// that button is disabled, and stays when it is pressed. Null for ordinary tooltips.
    /// </summary>
    public Button? ExplainedButton { get; init; }

    /// <summary>True after the player has pressed the object, until the pointer leaves it.</summary>
    bool isHiddenByPress;

    /// <summary>Fades the tooltip in.</summary>
    public void PointerEnter()
    {
        // The tooltip may say why a button is disabled. An enabled button needs no such reason.
        var isButtonEnabled = ExplainedButton is { Interactable: true };
        if (isHiddenByPress || isButtonEnabled) return;
        Tooltip.Active = true;
        Tooltip.KillTweens();
        Tooltip.Alpha = 0;
        Tooltip.FadeTo(1, 0.15f);
    }

    public void PointerExit()
    {
        Tooltip.Active = false;
        // If something has only opened in front of the object, the pointer is still over it.
        if (!Object.HasPointer()) isHiddenByPress = false;
    }

    /// <summary>
    /// Hides the tooltip until the pointer has left, because it may cover what the press opens.
    /// If the tooltip says why the pressed button is disabled, it stays.
    /// </summary>
    public void PointerDown(PointerEvent e)
    {
        var isButtonDisabled = ExplainedButton is { Interactable: false };
        if (isButtonDisabled) return;
        isHiddenByPress = true;
        Tooltip.Active = false;
    }

    protected override void Disabled() => Tooltip.Active = false;
}

public enum Side { Above, Right, Below, Left }

partial class Kit
{
    /// <summary>Adds a tooltip.</summary>
    public static T Tooltip<T>(this T component, string text, Side side = Side.Above) where T : Component
    {
        AddTooltip(component, text, side, explainedButton: null);
        return component;
    }

    /// <summary>
    /// Adds a tooltip that says why the button is disabled. It appears on hover, and when the disabled button is pressed.
    /// </summary>
    public static Button DisabledReason(this Button button, string text, Side side = Side.Above)
    {
        var tooltip = AddTooltip(button, text, side, explainedButton: button);
        button.Refused += ShowTooltip;      // raised when the disabled button is pressed
        return button;

        void ShowTooltip()
        {
            if (tooltip.Object.Active) return;      // the pointer is over the button
            tooltip.Object.Alpha = 1;
            tooltip.ShowUntilNextPress();
        }
    }

    /// <param name="explainedButton">The button whose disabling the tooltip explains; null for an ordinary tooltip.</param>
    static Panel AddTooltip(Component component, string text, Side side, Button? explainedButton)
    {
        var tooltip = Bubble(text, side);
        component.Object.Add(tooltip);
        component.Object.With(new HoverShowTitle { dialog = tooltip, ExplainedButton = explainedButton });
        return tooltip;
    }

    /// <summary>A hidden tooltip that fits its text, placed at one side of its parent.</summary>
    public static Panel Bubble(string text, Side side)
    {
        var words = new Text { Fit = Fit.Both, Style = new() { Size = Small, Color = Ink } };
        words.SetText(text);
        var bubble = new Panel { Color = Raised, Radius = 6, Border = Line, Shadow = 10, TakesPointer = false };
        bubble.Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 12, Right = 12, Top = 7, Bottom = 7 });
        bubble.Object.Layer = ZOrder.Hint;
        bubble.Name("hint").WithChildren(words).Hide();
        PlaceOutside(bubble, side);
        return bubble;
    }

    /// <summary>
    /// Places a bubble outside of its parent, at the middle of this side. The pivot is
    /// the point of the bubble that lies there: above the parent, the middle of its lower edge.
    /// </summary>
    static void PlaceOutside(Panel bubble, Side side)
    {
        const float gap = 10;
        switch (side)
        {
            case Side.Above: bubble.FromTop(-gap).Object.Pivot = new(0.5f, 0); break;
            case Side.Right: bubble.FromRight(-gap).Object.Pivot = new(0, 0.5f); break;
            case Side.Below: bubble.FromBottom(-gap).Object.Pivot = new(0.5f, 1); break;
            case Side.Left: bubble.FromLeft(-gap).Object.Pivot = new(1, 0.5f); break;
        }
    }
}
