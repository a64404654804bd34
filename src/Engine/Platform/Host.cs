using SkiaSharp;

namespace Engine;

public enum InputKind { Move, Down, Up, Wheel, Key, KeyUp, Text, Composition, FocusLost, FocusGained, Resize }

public enum Key
{
    None, Enter, Escape, Backspace, Delete, Tab, Space, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>
/// One thing the player did. X and Y are pixels from the top left; for a Resize they are the new size.
/// Button 0 is the left one, 1 the right one, 2 the middle one. Amount is the wheel's turn, up is positive.
/// Control is the command key on a Mac. Repeated is a key that is held and comes again. A Composition with an empty text ends the composing.
/// </summary>
public readonly record struct InputEvent(
    InputKind Kind, float X = 0, float Y = 0, int Button = 0, float Amount = 0,
    Key Key = Key.None, bool Shift = false, bool Control = false, string? Text = null, bool Repeated = false);

/// <summary>What the game runs in: a real window, or memory when there is nobody to look.</summary>
public abstract class Host : IDisposable
{
    protected Host() => Memory.Configure();

    /// <summary>Size of the drawing surface in pixels.</summary>
    public abstract int Width { get; }
    public abstract int Height { get; }

    /// <summary>Pixels for each point of the display; more than 1 on fine ones.</summary>
    public virtual float Density => 1;

    /// <summary>Adds what happened since the last call; false when the player has closed the window, once each time.</summary>
    public abstract bool Pump(List<InputEvent> events);

    /// <summary>Time passes by itself. Otherwise whoever steps the game gives it its time, far faster than real work is done.</summary>
    public virtual bool IsLive => true;

    /// <summary>Sleeps, more exactly than a thread does on some systems.</summary>
    public abstract void Wait(double seconds);

    /// <summary>Draw here, then call <see cref="Present"/>. Keeps its picture until the size changes; ask for it anew every frame.</summary>
    public abstract SKSurface Surface { get; }

    /// <param name="changed">The part that is new; all of it if none is given.</param>
    public abstract void Present(SKRectI? changed = null);

    /// <summary>False while the window is minimised or covered: then nothing needs to be drawn.</summary>
    public virtual bool IsSeen => true;

    /// <summary>Pictures are made before they are needed. Where hardly any is looked at that would be work for nobody.</summary>
    public bool Prerenders { get; set; } = true;

    public abstract string Clipboard { get; set; }

    /// <summary>Starts text entry, or moves its caret: input methods show their candidates beside it.</summary>
    public abstract void StartTextInput(SKRect caret);
    public abstract void StopTextInput();

    /// <summary>Full screen takes the display's own size; width and height then hold for the window that comes back.</summary>
    public abstract void SetWindow(int width, int height, bool fullScreen);

    public abstract bool FullScreen { get; }

    /// <summary>The window fills the desktop, and has a smaller size to return to.</summary>
    public virtual bool Maximised => false;

    /// <summary>Window sizes that the display can show, smallest first.</summary>
    public abstract IReadOnlyList<(int Width, int Height)> Resolutions { get; }

    public abstract void OpenUrl(string url);

    /// <summary>Language of the system: "zh-Hans", "zh-Hant", "en", ...</summary>
    public abstract string Language { get; }

    public abstract void Dispose();
}
