using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Notices on X11 desktops that another program has taken the keyboard, as a locked screen does. The window keeps the focus then, and SDL says
/// nothing, since shortcuts take the keyboard as well, though only for a moment.
/// </summary>
internal static unsafe class TakenKeyboard
{
    /// <summary>The X11 library's numbers for events.</summary>
    internal const int KeyPress = 2, FocusIn = 9, FocusOut = 10;

    /// <summary>Its numbers for a focus that changed because a program took the keyboard, gave it back, or still has it.</summary>
    internal const int Grabbed = 1, Returned = 2, WhileGrabbed = 3;

    /// <summary>Seconds for which a shortcut may have the keyboard, such as a held key that turns up the volume.</summary>
    private const int ShortcutSeconds = 2;

    private static long? takenAt;
    private static bool isTold;

    public static void Watch() => SDL_SetX11EventHook(&Look, 0);

    /// <summary>Lets the window lose the focus for as long as another program has the keyboard.</summary>
    public static void Tell(SDL_Window* window)
    {
        // If the last frame took seconds, a shortcut that began before it may long be over.
        if (takenAt is not null) SDL_PumpEvents();
        var isTaken = takenAt is { } moment && Stopwatch.GetTimestamp() - moment > ShortcutSeconds * Stopwatch.Frequency;
        if (isTaken == isTold) return;
        isTold = isTaken;
        // Without the focus, the window has lost it in the usual way, and SDL also tells when it comes back.
        if (SDL_GetKeyboardFocus() != window) return;
        SDL_Event message = new()
        {
            window = { type = isTaken ? SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST : SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED },
        };
        SDL_PushEvent(&message);
    }

    /// <param name="how">How the focus changed. Has no meaning for other events.</param>
    internal static void Note(int type, int how, long now)
    {
        if (type is FocusIn or FocusOut) takenAt = how is Grabbed or WhileGrabbed ? now : null;
        // Whoever gets a key has the keyboard.
        else if (type == KeyPress) takenAt = null;
    }

    /// <summary>Looks at an event of the X11 library before SDL does.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Look(nint data, nint message)
    {
        // How the focus changed follows five fields, each of which takes as much room as a pointer.
        Note(*(int*)message, *(int*)((nint*)message + 5), Stopwatch.GetTimestamp());
        return true;
    }
}
