using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// A native window. Frames are drawn with OpenGL, or in memory if the system has none, onto a surface
/// of its own: the last picture is still there when the window is uncovered or only a part has changed.
/// </summary>
public sealed unsafe class WindowHost : Host
{
    static readonly SKPaint replacingPaint = new() { BlendMode = SKBlendMode.Src };

    SDL_Window* window;
    SDL_GLContextState* gl;
    GRContext? graphics;
    GRBackendRenderTarget? screenTarget;
    SKSurface? screen;
    SKSurface? surface;
    (int Width, int Height) surfaceSize;

    /// <param name="width">In pixels, as for <see cref="SetWindow"/>; 0 takes a size that suits the display.</param>
    /// <param name="openGl">True uses OpenGL even without a graphics card, null only with one, false never.</param>
    public WindowHost(
        string title, int width = 0, int height = 0, bool fullScreen = false, bool maximised = false, bool? openGl = null)
    {
        SDL_SetHint(SDL_HINT_APP_NAME, title);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"); // fields draw the unfinished text, the system its suggestions
        // The click that brings the window to the front also counts inside it.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException("No window can be opened: " + SDL_GetError());
        XClickFilter.DropDuplicateClicks();
        var defaultSize = DefaultSize();
        // A window of a size that no display has wouldn't open.
        var isTooLarge = width > 4 * defaultSize.Width || height > 4 * defaultSize.Height;
        var isSizeChosen = width > 0 && height > 0 && !isTooLarge;
        if (!isSizeChosen) (width, height) = defaultSize;
        Open(title, width, height, openGl);
        // The window was created in points, but the chosen size is in pixels; only a window knows its density.
        if (isSizeChosen && Density != 1) SetSizeInPixels(width, height);
        SDL_SetWindowMinimumSize(window, 800, 600);
        if (maximised) SDL_MaximizeWindow(window);
        if (fullScreen) SDL_SetWindowFullscreen(window, true);
        SDL_ShowWindow(window);
        SDL_SyncWindow(window);
        if (!maximised && !fullScreen) MoveIntoDisplay();
        SDL_StopTextInput(window);
    }

    /// <summary>Shows an error in a window of the system, for when the game has none of its own.</summary>
    public static void ShowMessage(string title, string message)
    {
        try
        {
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);
        }
        catch (DllNotFoundException) when (OperatingSystem.IsWindows())
        {
            WindowsApi.ShowMessage(title, message);
        }
        catch (DllNotFoundException) { } // the log has the message
    }

    /// <summary>True if frames are drawn with OpenGL.</summary>
    public bool Accelerated => graphics is not null;

    public override float Density => Math.Max(0.1f, SDL_GetWindowPixelDensity(window));

    /// <summary>The largest 16:9 size that leaves some of the desktop visible.</summary>
    static (int Width, int Height) DefaultSize()
    {
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &usable)) return (1280, 720);
        var width = (int)(Math.Min(usable.w, usable.h * 16f / 9) * 0.9f);
        return (width, width * 9 / 16);
    }

    public override bool FullScreen => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;

    public override bool Maximised => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;

    /// <summary>Opens a hidden window that draws with OpenGL, or else in memory.</summary>
    /// <param name="openGl">True uses OpenGL even without a graphics card, null only with one, false never.</param>
    void Open(string title, int width, int height, bool? openGl)
    {
        var drawsWithGl = false;
        if (openGl != false) drawsWithGl = TryOpenWithGl(title, width, height, allowSoftware: openGl == true);
        if (drawsWithGl) return;
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        if (!TryCreateWindow(title, width, height, extraFlags: 0))
            throw new InvalidOperationException("No window can be opened: " + SDL_GetError());
    }

    bool TryCreateWindow(string title, int width, int height, SDL_WindowFlags extraFlags)
    {
        const SDL_WindowFlags usualFlags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        window = SDL_CreateWindow(title, width, height, usualFlags | extraFlags);
        if (window is null) return false;
        // The display may be smaller than last time. Must come before
        // OpenGL starts: later, a part of the window could stay outside.
        FitToDisplay(width, height);
        return true;
    }

    /// <summary>Opens a hidden window that draws with OpenGL. If that fails, logs it, and leaves no window open.</summary>
    /// <param name="allowSoftware">True if OpenGL may run without a graphics card.</param>
    bool TryOpenWithGl(string title, int width, int height, bool allowSoftware)
    {
        if (OperatingSystem.IsMacOS())      // which otherwise starts a much older version
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        }
        // Errors of X11 are ignored until this method ends: with a broken driver they would end the program.
        using var guard = SDL_GetCurrentVideoDriver() == "x11" ? new XErrorGuard() : null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        if (TryCreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL)) StartGl(allowSoftware);
        var hasStarted = graphics is not null;
        if (hasStarted) return true;
        Log.Write("No graphics card for OpenGL, drawing without it. " + SDL_GetError());
        CloseWindow();
        return false;
    }

    /// <summary>Starts OpenGL for the window. Without a graphics card, or if it fails, <see cref="graphics"/> is null.</summary>
    void StartGl(bool allowSoftware)
    {
        gl = SDL_GL_CreateContext(window);
        if (gl is null) return;
        SDL_GL_SetSwapInterval(1);
        if (!allowSoftware && IsSoftwareGl()) return;
        using var functions = GRGlInterface.Create(FindFunction);
        if (functions is not null) graphics = GRContext.CreateGl(functions);
        graphics?.SetResourceCacheLimit(192 << 20);

        // The loader crashes when asked for the functions of another windowing system.
        static nint FindFunction(string name) => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name);
    }

    /// <summary>True if OpenGL runs on the processor, without a graphics card: drawing in memory is many times faster.</summary>
    static bool IsSoftwareGl()
    {
        const uint rendererName = 0x1F01;       // GL_RENDERER
        var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        var renderer = getString is null ? "" : FromUtf8(getString(rendererName)) ?? "";
        return softwareRenderers.Any(renderer.Contains);
    }

    static readonly string[] softwareRenderers =
        ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic", "Basic Render"];

    public override int Width => Size.Width;
    public override int Height => Size.Height;

    (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    public override SKSurface Surface
    {
        get
        {
            if (surface is not null && surfaceSize == Size) return surface;
            DisposeSurfaces();
            surfaceSize = Size;
            var (width, height) = surfaceSize;
            var info = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
            if (graphics is null) return surface = SKSurface.Create(info);

            const uint rgba8 = 0x8058;
            var windowBuffer = new GRGlFramebufferInfo(fboId: 0, rgba8);
            screenTarget = new GRBackendRenderTarget(width, height, sampleCount: 0, stencilBits: 8, windowBuffer);
            screen = SKSurface.Create(graphics, screenTarget, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
            return surface = SKSurface.Create(graphics, budgeted: true, info.WithColorType(SKColorType.Rgba8888));
        }
    }

    public override bool IsSeen
    {
        get
        {
            const SDL_WindowFlags invisible = SDL_WindowFlags.SDL_WINDOW_MINIMIZED
                | SDL_WindowFlags.SDL_WINDOW_OCCLUDED
                | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
            return (SDL_GetWindowFlags(window) & invisible) == 0;
        }
    }

    public override void Present(SKRectI? changed = null)
    {
        var drawn = Surface;
        if (graphics is null)
        {
            PresentFromMemory(drawn, changed ?? new(0, 0, Width, Height));
            return;
        }
        screen!.Canvas.DrawSurface(drawn, 0, 0, replacingPaint);
        graphics.Flush();
        SDL_GL_SwapWindow(window);
    }

    /// <summary>Copies a part of the drawn picture to the pixels that SDL has for the window, and shows them.</summary>
    void PresentFromMemory(SKSurface drawn, SKRectI part)
    {
        var target = SDL_GetWindowSurface(window);
        if (target is null) return;
        // The window may just have become smaller.
        var width = Math.Min(part.Right, target->w) - part.Left;
        var height = Math.Min(part.Bottom, target->h) - part.Top;
        if (width <= 0 || height <= 0) return;
        const int bytesPerPixel = 4;
        // SDL's names begin with the highest byte, but memory begins with the lowest: the last colour of the name.
        var isRedFirst = target->format is SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888;
        var colorType = isRedFirst ? SKColorType.Rgba8888 : SKColorType.Bgra8888;
        var info = new SKImageInfo(width, height, colorType, SKAlphaType.Premul);
        var bytesPerRow = target->pitch;
        var firstPixel = target->pixels + part.Top * bytesPerRow + part.Left * bytesPerPixel;
        drawn.ReadPixels(info, firstPixel, bytesPerRow, part.Left, part.Top);
        var place = new SDL_Rect { x = part.Left, y = part.Top, w = width, h = height };
        SDL_UpdateWindowSurfaceRects(window, &place, 1);
    }

    public override void Wait(double seconds) => SDL_DelayNS((ulong)(Math.Max(0, seconds) * 1e9));

    /// <summary>Adds the input since the last call. Returns false if the player has closed the window.</summary>
    public override bool Pump(List<InputEvent> events)
    {
        var isClosing = false;
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (e.Type is SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED) isClosing = true;
            else if (Translate(e) is { } input) events.Add(input);
        }
        return !isClosing;
    }

    static bool IsAltReturn(in SDL_KeyboardEvent e) => ToKey(e.key) == Key.Enter && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    /// <summary>
    /// Translates an event of SDL for the game. Returns null for one that the game doesn't
    /// need, and for Alt+Return and an uncovered window, to which this method reacts itself.
    /// </summary>
    InputEvent? Translate(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return PointerInput(InputKind.Move, e.motion.x, e.motion.y);
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                var kind = e.button.down ? InputKind.Down : InputKind.Up;
                var button = e.button.button switch { 1 => 0, 3 => 1, 2 => 2, var other => other };     // left, right, middle
                return PointerInput(kind, e.button.x, e.button.y) with { Button = button };
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                return PointerInput(InputKind.Wheel, e.wheel.mouse_x, e.wheel.mouse_y) with { Amount = e.wheel.y };
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsAltReturn(e.key):
                if (!e.key.repeat) SDL_SetWindowFullscreen(window, !FullScreen);
                return null;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                return new InputEvent(InputKind.Key, Key: ToKey(e.key.key),
                    Shift: (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
                    Control: (e.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0,
                    Repeated: e.key.repeat);
            case SDL_EventType.SDL_EVENT_KEY_UP:
                return new InputEvent(InputKind.KeyUp, Key: ToKey(e.key.key));
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                return new InputEvent(InputKind.Text, Text: e.text.GetText());
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                return new InputEvent(InputKind.Composition, Text: e.edit.GetText() ?? "");
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                return new InputEvent(InputKind.FocusLost);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                return new InputEvent(InputKind.FocusGained);
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                return new InputEvent(InputKind.Resize, Width, Height);
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                var hasPicture = surface is not null && surfaceSize == Size;
                if (hasPicture) Present();
                return null;
            default:
                return null;
        }
    }

    /// <param name="x">In points, as SDL reports it; the game counts pixels.</param>
    InputEvent PointerInput(InputKind kind, float x, float y) => new(kind, x * Density, y * Density);

    static Key ToKey(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        _ => Key.None,
    };

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public override void StartTextInput(SKRect caret)
    {
        var pixelsPerPoint = Density;
        var area = new SDL_Rect
        {
            x = (int)(caret.Left / pixelsPerPoint),
            y = (int)(caret.Top / pixelsPerPoint),
            w = Math.Max(1, (int)(caret.Width / pixelsPerPoint)),
            h = Math.Max(1, (int)(caret.Height / pixelsPerPoint)),
        };
        SDL_SetTextInputArea(window, &area, cursor: 0);
        if (!SDL_TextInputActive(window)) SDL_StartTextInput(window);
    }

    public override void StopTextInput() => SDL_StopTextInput(window);

    public override void SetWindow(int width, int height, bool fullScreen)
    {
        if (!fullScreen) SDL_SetWindowFullscreen(window, false);
        if (Maximised) SDL_RestoreWindow(window);
        SDL_SyncWindow(window);     // waits until the window has its borders again, because they limit its size
        SetSizeInPixels(width, height);
        if (fullScreen) SDL_SetWindowFullscreen(window, true);
        SDL_SyncWindow(window);
    }

    void SetSizeInPixels(int width, int height) => FitToDisplay((int)(width / Density), (int)(height / Density));

    /// <summary>
    /// Moves the window so that its title bar, which it has only once it is visible, doesn't
    /// lie above the display: a window is also placed when it gets the same size again.
    /// </summary>
    void MoveIntoDisplay() => SetSizeInPixels(Width, Height);

    /// <summary>Resizes the window, at most to the free part of the display, and moves it there. Sizes are in points.</summary>
    void FitToDisplay(int width, int height)
    {
        SDL_Rect free;
        int topBorder, leftBorder, bottomBorder, rightBorder;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &free)) free = new() { w = width, h = height };
        var hasBorders = SDL_GetWindowBordersSize(window, &topBorder, &leftBorder, &bottomBorder, &rightBorder);
        if (!hasBorders) topBorder = leftBorder = bottomBorder = rightBorder = 0;
        // The part of the display in which the window can lie without its borders.
        int left = free.x + leftBorder, right = free.x + free.w - rightBorder;
        int top = free.y + topBorder, bottom = free.y + free.h - bottomBorder;
        width = Math.Min(width, right - left);
        height = Math.Min(height, bottom - top);
        Resize(width, height);
        int x, y;
        if (!SDL_GetWindowPosition(window, &x, &y)) return;
        x = Math.Clamp(x, left, right - width);
        y = Math.Clamp(y, top, bottom - height);
        MoveTo(x, y, hasTitleBar: topBorder > 0);
    }

    void MoveTo(int x, int y, bool hasTitleBar)
    {
        // Some window managers ignore a move that puts the title bar exactly
        // at the top of the display, unless the window was moved just before.
        if (hasTitleBar) SDL_SetWindowPosition(window, x, y + 1);
        SDL_SetWindowPosition(window, x, y);
    }

    /// <summary>Gives the window a size in points. A window in full screen takes it when it leaves full screen.</summary>
    void Resize(int width, int height)
    {
        int currentWidth = 0, currentHeight = 0;
        SDL_GetWindowSize(window, &currentWidth, &currentHeight);
        var hasSize = !FullScreen && (currentWidth, currentHeight) == (width, height);
        if (hasSize) return;        // waiting for the window takes a hundredth of a second even when nothing changes
        SDL_SetWindowSize(window, width, height);
        SDL_SyncWindow(window);
    }

    public override IReadOnlyList<(int Width, int Height)> Resolutions
    {
        get
        {
            var mode = SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(window));
            if (mode is null) return Displays.SizesUpTo(Width, Height);
            return Displays.SizesUpTo((int)(mode->w * mode->pixel_density), (int)(mode->h * mode->pixel_density));
        }
    }

    /// <summary>Opens only web addresses: a page must not start programs.</summary>
    public override void OpenUrl(string url)
    {
        var isWebAddress = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is ("https" or "http");
        var isOpened = false;
        if (isWebAddress) isOpened = SDL_OpenURL(address!.AbsoluteUri);
        if (isOpened) return;
        Log.Write("Could not open the address " + url);
    }

    public override string Language => SystemLanguage;

    /// <summary>Language of the system; works without a window, too.</summary>
    public static string SystemLanguage
    {
        get
        {
            try
            {
                using var locales = SDL_GetPreferredLocales();
                if (locales is not { Count: > 0 }) return "en";
                var first = locales[0];
                return LanguageTag(FromUtf8(first.language) ?? "en", FromUtf8(first.country));
            }
            catch (DllNotFoundException)
            {
                if (!OperatingSystem.IsWindows()) return "en";
                var parts = WindowsApi.Locale.Split('-', 2);
                return LanguageTag(parts[0], parts.ElementAtOrDefault(1));
            }
        }
    }

    /// <summary>Converts the parts of a locale to a language tag; for Chinese with the script that its readers expect.</summary>
    static string LanguageTag(string language, string? region)
    {
        if (!language.StartsWith("zh")) return language;
        var locale = language + "-" + region;
        string[] traditionalParts = ["Hant", "TW", "HK", "MO"];
        var isTraditional = traditionalParts.Any(locale.Contains);
        return isTraditional ? "zh-Hant" : "zh-Hans";
    }

    static string? FromUtf8(byte* text) => System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)text);

    public void SetIcon(SKPicture picture, int size = 256)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Scale(size / picture.CullRect.Width, size / picture.CullRect.Height);
            canvas.DrawPicture(picture);
        }
        const SDL_PixelFormat format = SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888;        // Bgra8888, named from the other end
        var icon = SDL_CreateSurfaceFrom(size, size, format, bitmap.GetPixels(), bitmap.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    void DisposeSurfaces()
    {
        surface?.Dispose();
        screen?.Dispose();
        screenTarget?.Dispose();
        surface = screen = null;
        screenTarget = null;
    }

    public override void Dispose()
    {
        if (window is null) return;
        DisposeSurfaces();
        graphics?.Dispose();
        CloseWindow();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    void CloseWindow()
    {
        if (gl is not null) SDL_GL_DestroyContext(gl);
        if (window is not null) SDL_DestroyWindow(window);
        gl = null;
        window = null;
    }
}
