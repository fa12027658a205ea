using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Graphics;

namespace Orvane;

/// <summary>Runs the game without drawing: in real time, or as fast as possible if each frame has a fixed length.</summary>
internal static class HeadlessLoop
{
    private const int FrameRate = 60;

    public static int Run()
    {
        if (OperatingSystem.IsWindows() && NativeLibrary.TryLoad("winmm", out _)) RefineWaits(1);
        var nextFrameAt = Stopwatch.GetTimestamp();
        while (Game.ExitCode is null)
        {
            Game.Step();
            if (Clock.FixedFrameSeconds > 0) continue;
            // After a late frame the following ones keep their usual distance, instead of hurrying to catch up.
            nextFrameAt = Math.Max(nextFrameAt + Stopwatch.Frequency / (Screen.FrameRate > 0 ? Screen.FrameRate : FrameRate),
                Stopwatch.GetTimestamp());
            if (Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), nextFrameAt) is { Ticks: > 0 } remaining) Thread.Sleep(remaining);
        }
        return Game.ExitCode.Value;
    }

    /// <summary>Sets how precisely this process can wait on Windows, where 15.6 ms are usual.</summary>
    [DllImport("winmm", EntryPoint = "timeBeginPeriod")]
    private static extern uint RefineWaits(uint milliseconds);
}
