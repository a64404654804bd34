using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// X11 tells SDL of every press twice, as the mouse's and as the pointer's. Some window managers hold the second back until a light tap
/// is over: then it looks like another tap. X11 also says when a button really went down, once.
/// </summary>
static unsafe class XClickFilter
{
    const int GenericEvent = 35, RawButtonPress = 15, EventTypeOffset = 36;

    static bool reportsRawPresses, hasRawPress;       // without X11 nobody tells
    static byte duplicateButton;           // the button, until it is let go

    /// <summary>Before there is a window: whatever waits to be read is lost.</summary>
    public static void Install()
    {
        SDL_SetX11EventHook(&OnXEvent, 0);
        SDL_SetEventFilter(&KeepEvent, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool OnXEvent(nint _, nint e)
    {
        if (*(int*)e == GenericEvent && *(int*)(e + EventTypeOffset) == RawButtonPress) reportsRawPresses = hasRawPress = true;
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool KeepEvent(nint _, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP) return e->button.button != duplicateButton;
        if (e->Type != SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN) return true;
        // A finger or a pen is no button, and comes once.
        var isButton = e->button.which is not (SDL_TOUCH_MOUSEID or SDL_PEN_MOUSEID);
        duplicateButton = reportsRawPresses && !hasRawPress && isButton ? e->button.button : (byte)0;
        hasRawPress = false;
        return duplicateButton == 0;
    }
}
