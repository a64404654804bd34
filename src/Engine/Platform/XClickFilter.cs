using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Drops duplicate mouse clicks on X11. SDL hears of every press twice, from the mouse
/// and from the pointer, and some window managers delay the second until a light tap is
/// over: it then looks like another tap. Raw events of X11 report each real press once.
/// </summary>
static unsafe class XClickFilter
{
    const int GenericEvent = 35, RawButtonPress = 15, EventTypeOffset = 36;

    static bool reportsRawPresses;      // stays false without X11
    static bool hasRawPress;            // since the last press that SDL reported
    static byte duplicateButton;        // of the last press, if that was a duplicate; otherwise 0

    /// <summary>Call this before a window exists: events that are already waiting get lost.</summary>
    public static void DropDuplicateClicks()
    {
        SDL_SetX11EventHook(&OnXEvent, 0);
        SDL_SetEventFilter(&KeepEvent, 0);
    }

    /// <summary>Notes the raw presses among the events of X11. Returns true to keep all events.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool OnXEvent(nint _, nint e)
    {
        var isGeneric = *(int*)e == GenericEvent;       // only these have a type of their own at the offset
        var isRawPress = isGeneric && *(int*)(e + EventTypeOffset) == RawButtonPress;
        if (isRawPress) reportsRawPresses = hasRawPress = true;
        return true;
    }

    /// <summary>
    /// Returns false for a duplicate press, and for its release: SDL then drops them. Every
    /// real press follows a raw event, see <see cref="OnXEvent"/>; a duplicate one doesn't.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool KeepEvent(nint _, SDL_Event* e)
    {
        var isRelease = e->Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
        if (isRelease) return e->button.button != duplicateButton;
        if (e->Type != SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN) return true;
        // Fingers and pens aren't buttons, and are reported once.
        var isButton = e->button.which is not (SDL_TOUCH_MOUSEID or SDL_PEN_MOUSEID);
        var followsRawPress = hasRawPress;
        hasRawPress = false;
        var isDuplicate = reportsRawPresses && !followsRawPress && isButton;
        duplicateButton = isDuplicate ? e->button.button : (byte)0;
        return !isDuplicate;
    }
}
