using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shows something, such as a name, while the pointer rests on its object.</summary>
public sealed class HoverShowTitle : Component, IEnter, IExit, IPointerDown
{
    public required SceneObject dialog;

    /// <summary>What is shown says why this can't be pressed: only then, and also to whoever presses it all the same.</summary>
    public Button? ExplainedButton { get; init; }

    bool isPressed;

    public void PointerEnter()
    {
        if (isPressed || ExplainedButton is { Interactable: true }) return;
        dialog.Active = true;
        dialog.KillTweens();
        dialog.Alpha = 0;
        dialog.FadeTo(1, 0.15f);
    }

    public void PointerExit()
    {
        dialog.Active = false;
        var pointer = Stage.Current.Input.Pixel;
        isPressed &= Object.ScreenRect.Contains(pointer.X, pointer.Y);
    }

    /// <summary>Whoever presses it knows what it is, and wants to see what it opens: nothing more is said until the pointer has left.</summary>
    public void PointerDown(PointerEvent e)
    {
        if (ExplainedButton is { Interactable: false }) return;
        isPressed = true;
        dialog.Active = false;
    }
    protected override void Disabled() => dialog.Active = false;
}

public enum Side { Above, Right, Below, Left }

partial class Kit
{
    /// <summary>Names a thing when the pointer rests on it.</summary>
    public static T Hint<T>(this T component, string text, Side side = Side.Above) where T : Component => component.Hint(text, side, null);

    /// <summary>Says why a button can't be pressed yet.</summary>
    public static Button Why(this Button button, string text, Side side = Side.Above)
    {
        button.Hint(text, side, button);
        var hint = button.Object.Children[^1];
        button.Refused += () =>
        {
            if (hint.Active) return;
            hint.Alpha = 1;
            hint.Get<Panel>()!.ShowForNow();
        };
        return button;
    }

    static T Hint<T>(this T component, string text, Side side, Button? explainedButton) where T : Component
    {
        var o = Bubble(text, side).Object;
        component.Object.Add(o);
        component.Object.With(new HoverShowTitle { dialog = o, ExplainedButton = explainedButton });
        return component;
    }

    /// <summary>A few words beside a thing, hidden at first.</summary>
    public static Panel Bubble(string text, Side side)
    {
        var words = new Text { Fit = Fit.Both, Style = new() { Size = Small, Color = Ink } };
        words.Object.With(new I18NText());
        words.Say(text);
        var bubble = new Panel { Color = Raised, Radius = 6, Border = Line, Shadow = 10, TakesPointer = false };
        bubble.Object.With(new LayoutGroup { Flow = Flow.Right, Hugs = true, Left = 12, Right = 12, Top = 7, Bottom = 7 });
        var (x, y) = side switch { Side.Above => (0.5f, 1), Side.Right => (1f, 0.5f), Side.Below => (0.5f, 0), _ => (0f, 0.5f) };
        var o = bubble.Holds(words).Name("hint").Anchor(x, y).Hide().Object;
        o.Pivot = new(1 - x, 1 - y);
        o.Position = new((x - 0.5f) * 20, (y - 0.5f) * 20);
        o.Layer = Above.Hint;
        return bubble;
    }
}
