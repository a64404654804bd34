using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What a handler is told about the pointer. Set <see cref="Passes"/> to let the event go on to the next handler above.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels of the window, from the top left.</summary>
    public Vector2 Pixel { get; set; }

    /// <summary>Way in units since the last event of a drag, y up.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Units from the middle of the screen, y up.</summary>
    public Vector2 World => Stage.Current.ToWorld(Pixel);

    public int Button { get; set; }
    public int Clicks { get; set; } = 1;
    public float Wheel { get; set; }

    /// <summary>The object that was pressed.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? Dragged { get; set; }

    public bool Passes { get; set; }

    /// <summary>The player hasn't let go: it was taken out of the hand, and goes back to where it came from.</summary>
    public bool IsTaken { get; set; }
}

public interface IPointerDown { void PointerDown(PointerEvent e); }
public interface IPointerUp { void PointerUp(PointerEvent e); }
/// <summary>A click with the right button.</summary>
public interface IRightClick { void RightClick(PointerEvent e); }
public interface IClick { void Click(PointerEvent e); }

/// <summary>Told of every click on it or on anything below, before whoever takes the click.</summary>
public interface IClickWithin { void ClickWithin(); }
public interface IEnter { void PointerEnter(); }
public interface IExit { void PointerExit(); }
public interface IBeginDrag { void BeginDrag(PointerEvent e); }
public interface IDrag { void Drag(PointerEvent e); }
public interface IEndDrag { void EndDrag(PointerEvent e); }
public interface IWheel { void Wheel(PointerEvent e); }

/// <summary>Takes keys while it is the frontmost that does, such as a question or a picture.</summary>
public interface IKey
{
    /// <summary>True if it would take this key now, so that nothing behind it gets the key. <see cref="Key.None"/> stands for typed text.</summary>
    bool Takes(Key key);

    /// <summary>Does nothing, unless it says what: it may only keep the key from what lies behind.</summary>
    void KeyDown(Key key) { }

    /// <summary>True if what it does can't be taken back. Then it ignores the presses of a player who is only clicking through a call.</summary>
    bool Costs => false;
}

/// <summary>Takes typed text and keys while it has the focus.</summary>
public interface ITyping
{
    void Type(string text);
    void Compose(string unfinished);

    /// <summary>The input method has the keys, also Escape.</summary>
    bool IsComposing => false;

    void Press(InputEvent key);
    void FocusChanged(bool focused);
    SKRect Caret { get; }
}
