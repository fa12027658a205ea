using System.Diagnostics;

namespace Engine;

/// <summary>
/// All clocks, constant within a frame. Game time is scaled and can stand still; what is called real never does. With a
/// fixed frame both advance by the same step whatever a frame took, so that a seed plays the same run on every machine.
/// </summary>
public static class Clock
{
    /// <summary>A frame that took longer than this moves the game on by no more.</summary>
    private const double LongestFrame = .1;

    private static long last = Stopwatch.GetTimestamp();
    private static double physics;

    /// <summary>Game seconds since the start.</summary>
    public static float Now => (float)NowPrecise;

    public static double NowPrecise { get; private set; }

    /// <summary>Game seconds since the last frame; 0 while time stands still.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds on the wall clock since the start.</summary>
    public static float RealNow => (float)RealNowPrecise;

    public static double RealNowPrecise { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>Game seconds since the active scene was loaded.</summary>
    public static float SceneNow => (float)(NowPrecise - SceneStart);

    public static int Frame { get; private set; } = 1;

    /// <summary>How fast game time runs; 0 stops it.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>The length of a step of physics, in game seconds.</summary>
    public static float FixedDelta { get; set; } = .02f;

    /// <summary>When above 0, every frame is this long on all clocks.</summary>
    public static float FixedFrame { get; set; }

    /// <summary>What the last frame's update and drawing took on the wall clock.</summary>
    public static float UpdateMilliseconds { get; internal set; }

    public static float DrawMilliseconds { get; internal set; }

    /// <summary>The same for all that the last frame did on the main thread.</summary>
    public static float FrameMilliseconds { get; internal set; }

    /// <summary>How far the frame is between two steps of physics, from 0 up to 1.</summary>
    internal static float FixedShare => (float)Math.Clamp(physics / FixedDelta, 0, 1);

    internal static double SceneStart { get; set; }

    /// <summary>Begins a frame.</summary>
    internal static void Advance()
    {
        var now = Stopwatch.GetTimestamp();
        var passed = FixedFrame > 0 ? FixedFrame : Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        last = now;
        Frame++;
        RealNowPrecise += passed;
        RealDelta = (float)passed;
        var step = (FixedFrame > 0 ? passed : Math.Min(passed, LongestFrame)) * Scale;
        NowPrecise += step;
        Delta = (float)step;
        physics += step;
    }

    /// <summary>True while a step of physics is due in this frame.</summary>
    internal static bool TakeFixedStep()
    {
        if (physics < FixedDelta - 1e-7) return false;
        physics -= FixedDelta;
        return true;
    }
}
