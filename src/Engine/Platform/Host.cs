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
/// One input of the player. X and Y are pixels from the top left; for a Resize they are the new size. Button 0 is the left one,
/// 1 the right one, 2 the middle one. Amount is the turn of the wheel, up is positive. Control is the command key on a Mac.
/// Repeated is true when a held key repeats. A Composition is text that an input method hasn't finished; an empty one ends it.
/// </summary>
public readonly record struct InputEvent(
    InputKind Kind, float X = 0, float Y = 0, int Button = 0, float Amount = 0,
    Key Key = Key.None, bool Shift = false, bool Control = false, string? Text = null, bool Repeated = false);

/// <summary>What the game runs in: a real window, or memory in tests and for single pictures.</summary>
public abstract class Host : IDisposable
{
    protected Host() => Memory.Configure();

    /// <summary>Size of the drawing surface in pixels.</summary>
    public abstract int Width { get; }
    public abstract int Height { get; }

    /// <summary>Pixels per point of the display; more than 1 on high-resolution ones.</summary>
    public virtual float Density => 1;

    /// <summary>Adds the input since the last call. Returns false once each time the player closes the window.</summary>
    public abstract bool Pump(List<InputEvent> events);

    /// <summary>True if time passes by itself. In tests the caller advances it, faster than background tasks finish.</summary>
    public virtual bool RunsInRealTime => true;

    /// <summary>Sleeps for this time, more precisely than Thread.Sleep on some systems.</summary>
    public abstract void Wait(double seconds);

    /// <summary>
    /// The surface to draw on before calling <see cref="Present"/>. It keeps
    /// its picture until the size changes; ask for it anew every frame.
    /// </summary>
    public abstract SKSurface Surface { get; }

    /// <param name="changed">The part that has changed; null for everything.</param>
    public abstract void Present(SKRectI? changed = null);

    /// <summary>False while the window is minimised or covered: nothing needs to be drawn then.</summary>
    public virtual bool IsSeen => true;

    /// <summary>Renders pictures before they are needed. Tests that hardly look at any switch it off.</summary>
    public bool Prerenders { get; set; } = true;

    public abstract string Clipboard { get; set; }

    /// <summary>Starts text input, or moves the caret of a running one: input methods show their suggestions beside it.</summary>
    public abstract void StartTextInput(SKRect caret);
    public abstract void StopTextInput();

    /// <summary>
    /// Resizes the window. Full screen takes the display's own size; width and height are then the window's size afterwards.
    /// </summary>
    public abstract void SetWindow(int width, int height, bool fullScreen);

    public abstract bool FullScreen { get; }

    /// <summary>True if the window fills the desktop and has a smaller size to return to.</summary>
    public virtual bool Maximised => false;

    /// <summary>Window sizes that fit on the display, smallest first.</summary>
    public abstract IReadOnlyList<(int Width, int Height)> Resolutions { get; }

    public abstract void OpenUrl(string url);

    /// <summary>Language of the system, such as "zh-Hans", "zh-Hant" or "en".</summary>
    public abstract string Language { get; }

    public abstract void Dispose();
}
