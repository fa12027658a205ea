using System.Diagnostics;

namespace Engine;

/// <summary>
/// The game's clocks, whose values are constant within a frame. Game time can be scaled and stopped, real time can't. With
/// <see cref="FixedFrameSeconds"/> both advance by the same step however long a frame took, so that a seed plays the same run on slow and fast
/// machines.
/// </summary>
public static class Clock
{
    /// <summary>The longest time that one frame adds to game time, in seconds.</summary>
    private const double LongestFrame = .1;

    /// <summary>Seconds after which the time of shaders begins anew. Clouds drift a whole number of times over their textures by then.</summary>
    private const double ShaderRound = 20000;

    private static long lastTimestamp = Stopwatch.GetTimestamp();

    /// <summary>Game seconds for which physics has yet to take its steps.</summary>
    private static double pendingPhysics;

    /// <summary>Game seconds since the start.</summary>
    public static double Now { get; internal set; }

    /// <summary>Game seconds since the last frame; 0 while time stands still.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds on the wall clock since the start.</summary>
    public static double RealNow { get; internal set; }

    public static float RealDelta { get; private set; }

    /// <summary>Game seconds since the active scene was loaded.</summary>
    public static double SceneNow => Now - SceneStart;

    /// <summary>
    /// Converts a point in game time to the time of shaders. They have single precision only, which is too coarse after some days, so their
    /// time begins anew with each scene and every few hours. "since" in head.glsl returns how long ago such a point in time was.
    /// </summary>
    public static float ToShaderTime(double time) => (float)((time - SceneStart) % ShaderRound);

    public static int Frame { get; private set; } = 1;

    /// <summary>Speed of game time; 0 stops it.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Length of one physics step, in game seconds.</summary>
    public static float FixedDelta { get; set; } = .02f;

    /// <summary>Seconds that every frame lasts on all clocks, whatever it really took; 0 measures the real time.</summary>
    public static float FixedFrameSeconds { get; set; }

    /// <summary>Wall-clock milliseconds that the updates of the last frame took.</summary>
    public static float UpdateMilliseconds { get; internal set; }

    public static float DrawMilliseconds { get; internal set; }

    /// <summary>Wall-clock milliseconds that the main thread spent on the whole last frame.</summary>
    public static float FrameMilliseconds { get; internal set; }

    /// <summary>Share of the way from the last physics step to the next at which the frame lies, from 0 up to 1.</summary>
    internal static float FixedStepShare => (float)Math.Clamp(pendingPhysics / FixedDelta, 0, 1);

    internal static double SceneStart { get; private set; }

    /// <summary>Begins the time of a new scene. Its physics steps fall into the same frames whatever was played before.</summary>
    internal static void BeginScene() => (SceneStart, pendingPhysics) = (Now, 0);

    /// <summary>Begins a frame and advances all clocks.</summary>
    internal static void Advance()
    {
        var now = Stopwatch.GetTimestamp();
        var passed = FixedFrameSeconds > 0 ? FixedFrameSeconds : Stopwatch.GetElapsedTime(lastTimestamp, now).TotalSeconds;
        lastTimestamp = now;
        Frame++;
        RealNow += passed;
        RealDelta = (float)passed;
        var step = (FixedFrameSeconds > 0 ? passed : Math.Min(passed, LongestFrame)) * Scale;
        Now += step;
        Delta = (float)step;
        pendingPhysics += step;
    }

    /// <summary>Takes one physics step that is due in this frame; false when none is left.</summary>
    internal static bool TakeFixedStep()
    {
        if (pendingPhysics < FixedDelta - 1e-7) return false;
        pendingPhysics -= FixedDelta;
        return true;
    }
}
