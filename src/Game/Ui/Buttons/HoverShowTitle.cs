using System.Numerics;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shows a hidden object, such as a tooltip, while the pointer is over its own object.</summary>
public sealed class HoverShowTitle : Component, IEnter, IExit, IPointerDown
{
    public required SceneObject dialog;

    /// <summary>
    /// The disabled button whose reason is shown. The tooltip then appears only while
    /// that button is disabled, and stays when it is pressed. Null for ordinary tooltips.
    /// </summary>
    public Button? ExplainedButton { get; init; }

    bool isPressed;

    public void PointerEnter()
    {
        // An ordinary tooltip always applies; the reason why a button is disabled only while it is.
        var applies = ExplainedButton is null or { Interactable: false };
        if (isPressed || !applies) return;
        dialog.Active = true;
        dialog.KillTweens();
        dialog.Alpha = 0;
        dialog.FadeTo(1, 0.15f);
    }

    public void PointerExit()
    {
        dialog.Active = false;
        // The pointer is still over the object if something has opened in front of it.
        var pointer = Stage.Current.Input.Pixel;
        var isStillOver = Object.ScreenRect.Contains(pointer.X, pointer.Y);
        if (!isStillOver) isPressed = false;
    }

    /// <summary>
    /// Hides the tooltip until the pointer has left: a player who presses the button doesn't need it and wants to see what opens.
    /// </summary>
    public void PointerDown(PointerEvent e)
    {
        var explainsDisabledButton = ExplainedButton is { Interactable: false };
        if (explainsDisabledButton) return;
        isPressed = true;
        dialog.Active = false;
    }

    protected override void Disabled() => dialog.Active = false;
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
        button.Refused += () =>
        {
            if (tooltip.Object.Active) return;
            tooltip.Object.Alpha = 1;
            tooltip.ShowUntilNextPress();
        };
        return button;
    }

    static Panel AddTooltip(Component component, string text, Side side, Button? explainedButton)
    {
        var tooltip = Bubble(text, side);
        component.Object.Add(tooltip);
        component.Object.With(new HoverShowTitle { dialog = tooltip, ExplainedButton = explainedButton });
        return tooltip;
    }

    /// <summary>A hidden tooltip, placed at one side of its parent.</summary>
    public static Panel Bubble(string text, Side side)
    {
        var words = new Text { Fit = Fit.Both, Style = new() { Size = Small, Color = Ink } };
        words.Object.With(new I18NText());
        words.SetText(text);
        var bubble = new Panel { Color = Raised, Radius = 6, Border = Line, Shadow = 10, TakesPointer = false };
        bubble.Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 12, Right = 12, Top = 7, Bottom = 7 });
        bubble.Object.Layer = ZOrder.Hint;
        bubble.Name("hint").WithChildren(words).Hide();
        PlaceOutside(bubble, side);
        return bubble;
    }

    /// <summary>Places a bubble outside of its parent, at the middle of this side.</summary>
    static void PlaceOutside(Panel bubble, Side side)
    {
        const float gap = 10;
        // The middle of the parent's edge: (0, 0) is its lower left corner, (1, 1) the upper right one.
        var anchor = side switch
        {
            Side.Above => new Vector2(0.5f, 1),
            Side.Right => new Vector2(1, 0.5f),
            Side.Below => new Vector2(0.5f, 0),
            _ => new Vector2(0, 0.5f),
        };
        var outwards = 2 * anchor - Vector2.One;
        bubble.Anchor(anchor.X, anchor.Y).At(outwards.X * gap, outwards.Y * gap);
        bubble.Object.Pivot = Vector2.One - anchor;        // the opposite edge: above the parent, the bubble's lower edge
    }
}
