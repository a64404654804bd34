using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Describes a pointer event to its handlers. Set <see cref="Bubbles"/> to pass it on to the next one above.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels of the window, from the top left.</summary>
    public Vector2 Pixel { get; set; }

    /// <summary>Distance in units since the last drag event, y up.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Position in units from the middle of the screen, y up.</summary>
    public Vector2 World => Stage.Current.ToWorld(Pixel);

    public int Button { get; set; }
    public int Clicks { get; set; } = 1;
    public float Wheel { get; set; }

    /// <summary>The object that was pressed.</summary>
    public SceneObject? PressTarget { get; set; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? Dragged { get; set; }

    public bool Bubbles { get; set; }

    /// <summary>
    /// True if the player hasn't released the button: something interrupted
    /// the drag or press, and the object should return to its place.
    /// </summary>
    public bool IsCancelled { get; set; }
}

public interface IPointerDown { void PointerDown(PointerEvent e); }
public interface IPointerUp { void PointerUp(PointerEvent e); }
public interface IRightClick { void RightClick(PointerEvent e); }
public interface IClick { void Click(PointerEvent e); }

/// <summary>Called for every click on the object or anything below it, before the handler of the click.</summary>
public interface IClickWithin { void ClickWithin(); }
public interface IEnter { void PointerEnter(); }
public interface IExit { void PointerExit(); }
public interface IBeginDrag { void BeginDrag(PointerEvent e); }
public interface IDrag { void Drag(PointerEvent e); }
public interface IEndDrag { void EndDrag(PointerEvent e); }
public interface IWheel { void Wheel(PointerEvent e); }

/// <summary>Reacts to keys, such as a question or enlarged picture. A key goes to the frontmost object that takes it.</summary>
public interface IKey
{
    /// <summary>
    /// True if it would take this key now, so that nothing behind it gets the key. <see cref="Key.None"/> stands for typed text.
    /// </summary>
    bool Takes(Key key);

    /// <summary>Does nothing by default: it may be enough to keep the key from objects behind it.</summary>
    void KeyDown(Key key) { }

    /// <summary>
    /// True if the player can't undo what a key or a press does here. Then the
    /// presses of a player who is only clicking through a call are ignored.
    /// </summary>
    bool IsIrreversible => false;
}

/// <summary>Takes typed text and keys while it has the focus.</summary>
public interface ITyping
{
    void Type(string text);
    void Compose(string unfinished);

    /// <summary>True while the input method gets all keys, including Escape.</summary>
    bool IsComposing => false;

    void Press(InputEvent key);
    void FocusChanged(bool focused);
    SKRect Caret { get; }
}
