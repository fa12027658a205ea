using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Graphics;

namespace Orvane;

/// <summary>Runs the game without a picture: in real time for whoever plays here, or as fast as it goes when time is made up.</summary>
internal static class Undrawn
{
    private const int FrameRate = 60;

    public static int Run()
    {
        if (OperatingSystem.IsWindows() && NativeLibrary.TryLoad("winmm", out _)) RefineWaits(1);
        var due = Stopwatch.GetTimestamp();
        while (Game.ExitCode is null)
        {
            Game.Step();
            if (Clock.FixedFrame > 0) continue;
            // Who is late starts a new beat instead of hurrying after the old.
            due = Math.Max(due + Stopwatch.Frequency / (Screen.FrameRate > 0 ? Screen.FrameRate : FrameRate), Stopwatch.GetTimestamp());
            if (Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due) is { Ticks: > 0 } left) Thread.Sleep(left);
        }
        return Game.ExitCode.Value;
    }

    /// <summary>Sets how exactly this process can wait on Windows, where 15.6 ms are usual.</summary>
    [DllImport("winmm", EntryPoint = "timeBeginPeriod")]
    private static extern uint RefineWaits(uint milliseconds);
}
