using System.Diagnostics;
using System.Globalization;

namespace Harness.Roguelike;

/// <summary>What frames took on the wall clock and what their pictures held, over as many of them as one likes.</summary>
internal sealed class FrameMeter
{
    private readonly List<float> wall = [], main = [], drawing = [], garbage = [];
    private readonly long started = Stopwatch.GetTimestamp();
    private long last = Stopwatch.GetTimestamp(), allocated = GC.GetTotalAllocatedBytes();
    private readonly TimeSpan processor = Environment.CpuUsage.TotalTime, thread = OwnTime;
    private double draws, triangles, casters, bodies;

    public int Frames => wall.Count;

    public double Seconds => Stopwatch.GetElapsedTime(started).TotalSeconds;

    /// <summary>Between frames.</summary>
    public IReadOnlyList<float> Wall => wall;

    /// <summary>All that a frame did on the main thread but draw.</summary>
    public IReadOnlyList<float> Main => main;

    /// <summary>Empty without graphics.</summary>
    public IReadOnlyList<float> Drawing => drawing;

    /// <summary>Kilobytes that a frame left behind.</summary>
    public IReadOnlyList<float> Garbage => garbage;

    /// <summary>Milliseconds that all cores together worked for a frame: on a busy machine the one figure to compare.</summary>
    public double Work => (Environment.CpuUsage.TotalTime - processor).TotalMilliseconds / Divisor;

    /// <summary>
    /// What of it the main thread did itself. Where processors draw, all corners are its work, and a quiet machine's frames take at
    /// least as long.
    /// </summary>
    public double OwnWork => (OwnTime - thread).TotalMilliseconds / Divisor;

    /// <summary>A frame's picture on average.</summary>
    public string Picture =>
        $"Draw {draws / Divisor:0}, Triangles {triangles / Divisor:0}, ShadowCasters {casters / Divisor:0}, SkinnedMeshes {bodies / Divisor:0}";

    /// <summary>How long the calling thread has worked, by the system's own count in nanoseconds.</summary>
    private static TimeSpan OwnTime =>
        TimeSpan.FromMicroseconds(double.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture) / 1000);

    private int Divisor => Math.Max(Frames, 1);

    /// <summary>The middle, the mean and what 95 of 100 frames keep to.</summary>
    public static string Brief(IReadOnlyList<float> values) => values.Count == 0
        ? "n/a"
        : $"{At(values.Order().ToArray(), .5):0.00}/{values.Average():0.00}/{At(values.Order().ToArray(), .95):0.00}";

    /// <summary>Mean, middle, 95th and 99th of a hundred, and the worst.</summary>
    public static string Full(IReadOnlyList<float> values)
    {
        if (values.Count == 0) return "n/a";
        var sorted = values.Order().ToArray();
        return $"{sorted.Average():0.00}/{At(sorted, .5):0.00}/{At(sorted, .95):0.00}/{At(sorted, .99):0.00}/{sorted[^1]:0.00}";
    }

    /// <summary>Takes in the frame that has just ended.</summary>
    public void Take()
    {
        var (now, total) = (Stopwatch.GetTimestamp(), GC.GetTotalAllocatedBytes());
        wall.Add((float)Stopwatch.GetElapsedTime(last, now).TotalMilliseconds);
        garbage.Add((total - allocated) / 1024f);
        (last, allocated) = (now, total);
        main.Add(Clock.FrameMilliseconds - Clock.DrawMilliseconds);
        if (Platform.Current.HasGraphics) drawing.Add(Clock.DrawMilliseconds);
        var work = PictureWork.LastFrame;
        draws += work.Draws;
        triangles += work.Triangles;
        casters += work.Casters;
        bodies += work.Bodies;
    }

    /// <summary>What so many of all sorted values keep to.</summary>
    public static float At(float[] sorted, double share) => sorted[Math.Min(sorted.Length - 1, (int)(sorted.Length * share))];
}
