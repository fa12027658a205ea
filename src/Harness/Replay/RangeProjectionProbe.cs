using Content.Strongholds.Marks;

namespace Harness.Replay;

/// <summary>Measures how often the rings that show ranges are laid on the ground, and how long that takes.</summary>
public static class RangeProjectionProbe
{
    private const float Shortest = 1, Longest = 5;

    public static IEnumerator<Wait> Measure(float seconds, Action<Result> completed)
    {
        if (Profiler.TimesSections) throw new InvalidOperationException("Range projection profiler is unavailable.");
        Result result = new() { VisibleRings = Find.All<RangeRing>().Length };
        Profiler.TimesSections = true;
        try
        {
            _ = Profiler.Take();
            var startedAt = Clock.RealNow;
            for (; result.Seconds < Math.Clamp(seconds, Shortest, Longest); result.Seconds = (float)(Clock.RealNow - startedAt))
            {
                yield return Wait.Frame;
                result.Frames++;
                var milliseconds = Profiler.Take().Where(static part => part.Name == RangeRing.ProfilerSection).Sum(static part => part.Milliseconds);
                if (milliseconds > 0) result.ProjectionPasses++;
                result.ProjectionMilliseconds += milliseconds;
            }
        }
        finally
        {
            Profiler.TimesSections = false;
        }
        completed(result);
    }

    public sealed record Result
    {
        public int Frames { get; set; }

        /// <summary>Number of rings when the measurement began.</summary>
        public int VisibleRings { get; set; }

        public float Seconds { get; set; }

        public double ProjectionMilliseconds { get; set; }

        /// <summary>Number of frames in which rings were laid.</summary>
        public int ProjectionPasses { get; set; }
    }
}
