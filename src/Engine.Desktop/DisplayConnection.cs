using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>
/// The connection to an X11 desktop. It breaks when the player logs out, and the X11 library then ends the program before another frame.
/// </summary>
internal static unsafe class DisplayConnection
{
    /// <summary>Lets the game quit properly when the connection breaks, so that it keeps what a run has won.</summary>
    public static void Watch() => SetBreakHandler(&QuitGame);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int QuitGame(nint display)
    {
        Game.Quit();
        return 0;
    }

    /// <summary>Sets the handler that the X11 library calls last, and returns the one before.</summary>
    [DllImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static extern nint SetBreakHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
