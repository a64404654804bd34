/*
 * Stands in for a window by recording what it is asked to do: frames are counted, and the last
 * opened address and the state of text input are kept for the caller to look at. Injected events
 * wait in a list until Pump hands them over in order. SetWindow replaces the surface and queues a
 * Resize in that list, so the new size already applies when the event arrives.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A host without a display: draws into memory and takes its input from <see cref="Inject"/>.</summary>
public class HeadlessHost : Host
{
    readonly List<InputEvent> pending = [];
    SKSurface surface;
    /// <summary>
    /// Set only in CreateSurface, so that they match the current surface.
    /// </summary>
    int width, height;
    bool fullScreen;

    public HeadlessHost(int width = 1920, int height = 1080) => surface = CreateSurface(width, height);

    public override int Width => width;
    public override int Height => height;
    public override SKSurface Surface => surface;

    public int FramesDrawn { get; private set; }

    /// <summary>Closes the window at the next <see cref="Pump"/>, as the player would.</summary>
    public bool CloseRequested { private get; set; }

    public bool TextInput { get; private set; }
    public string? OpenedUrl { get; private set; }
    public override string Clipboard { get; set; } = "";
    public override bool RunsInRealTime => false;
    public override bool FullScreen => fullScreen;
    public override string Language => "en";
    /// <summary>
    /// Acts as a display of 2880 x 1800: 3440 x 1440 is too wide and left out.
    /// </summary>
    public override IReadOnlyList<(int Width, int Height)> Resolutions => Displays.SizesUpTo(2880, 1800);

    public void Inject(InputEvent input) => pending.Add(input);

    public override bool Pump(List<InputEvent> events)
    {
        events.AddRange(pending);
        pending.Clear();
        var closes = CloseRequested;
        // One request makes a single call return false; the next returns true again.
        CloseRequested = false;
        return !closes;
    }

    public override void Wait(double seconds) { }
    public override void Present(SKRectI? changed = null) => FramesDrawn++;
    public override void StartTextInput(SKRect caret) => TextInput = true;
    public override void StopTextInput() => TextInput = false;
    public override void OpenUrl(string url) => OpenedUrl = url;

    public override void SetWindow(int width, int height, bool fullScreen)
    {
        // Noted before the size is compared, so that a switch at the same size counts too.
        this.fullScreen = fullScreen;
        if (width == Width && height == Height) return;
        surface.Dispose();
        surface = CreateSurface(width, height);
        Inject(new(InputKind.Resize, width, height));
    }

    public override void Dispose() => surface.Dispose();

    /// <summary>Creates a surface, and keeps its size for <see cref="Width"/> and <see cref="Height"/>.</summary>
    SKSurface CreateSurface(int width, int height)
    {
        this.width = width;
        this.height = height;
        return SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
    }
}
