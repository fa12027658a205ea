using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The console that Windows opens for a program which wasn't started from one. It closes when the program ends.</summary>
internal static class OwnConsole
{
    /// <summary>Whether this program has such a console.</summary>
    public static bool IsOpen => OperatingSystem.IsWindows() && !Console.IsOutputRedirected && CountPrograms(new uint[1], 1) == 1;

    /// <summary>
    /// Closes the console. A player could end the game by closing it, and halt the game by clicking into it, since Windows then stops
    /// whatever writes there.
    /// </summary>
    public static void Close()
    {
        if (!IsOpen) return;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        Leave();
    }

    /// <summary>Returns the number of programs that use this program's console, even if the list is too short for them.</summary>
    [DllImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static extern uint CountPrograms([Out] uint[] programs, uint capacity);

    [DllImport("kernel32", EntryPoint = "FreeConsole")]
    private static extern int Leave();
}
