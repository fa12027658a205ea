using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The connection to the desktop, which breaks when the player logs out.</summary>
internal static unsafe class DisplayConnection
{
    /// <summary>
    /// Lets the game quit properly when the connection to an X11 desktop breaks, so that it keeps what a run has won. The X11 library then
    /// ends the program before another frame.
    /// </summary>
    public static void Watch() => SetBreakHandler(&QuitGame);

    /// <summary>Whether the connection to a Wayland desktop has broken.</summary>
    /// <param name="display">The connection; 0 on any other desktop, where the Wayland library may be missing.</param>
    public static bool HasBroken(nint display) => display != 0 && GetError(display) != 0;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int QuitGame(nint display)
    {
        Game.Quit();
        return 0;
    }

    /// <summary>Sets the handler that the X11 library calls last, and returns the one before.</summary>
    [DllImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static extern nint SetBreakHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    /// <summary>Returns the fault that has broken the connection to a Wayland desktop, or 0.</summary>
    [DllImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static extern int GetError(nint display);
}
