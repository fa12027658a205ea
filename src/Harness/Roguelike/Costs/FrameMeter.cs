using System.Diagnostics;
using System.Globalization;

namespace Harness.Roguelike;

/// <summary>Measures how long frames take in real time, and what is drawn in them.</summary>
internal sealed class FrameMeter
{
    private readonly List<float> wall = [], mainThread = [], drawing = [], garbage = [];
    private readonly long started = Stopwatch.GetTimestamp();
    private long lastTimestamp = Stopwatch.GetTimestamp(), allocated = GC.GetTotalAllocatedBytes();
    private readonly TimeSpan processorTimeBefore = Environment.CpuUsage.TotalTime;
    private readonly TimeSpan? threadTimeBefore = ThreadTime;
    private double shaderChanges, draws, instancedDraws, triangles, casters, bodies;

    public int Frames => wall.Count;

    public double Seconds => Stopwatch.GetElapsedTime(started).TotalSeconds;

    /// <summary>Milliseconds from each frame to the next.</summary>
    public IReadOnlyList<float> Wall => wall;

    /// <summary>Milliseconds that each frame took on the main thread, without drawing.</summary>
    public IReadOnlyList<float> MainThreadTimes => mainThread;

    /// <summary>Milliseconds that drawing took in each frame. Empty without graphics.</summary>
    public IReadOnlyList<float> Drawing => drawing;

    /// <summary>Kilobytes that were allocated in each frame.</summary>
    public IReadOnlyList<float> Garbage => garbage;

    /// <summary>Milliseconds that all cores together worked for a frame. On a busy machine only this figure can be compared.</summary>
    public double Work => (Environment.CpuUsage.TotalTime - processorTimeBefore).TotalMilliseconds / Divisor;

    /// <summary>
    /// Milliseconds that the main thread itself worked for a frame, or "n/a" on systems that don't tell. Even on a quiet machine, frames
    /// take at least as long. In software rendering this includes the work on all vertices.
    /// </summary>
    public string OwnWork => ThreadTime - threadTimeBefore is { } time ? $"{time.TotalMilliseconds / Divisor:0.0}" : "n/a";

    /// <summary>Describes the picture of an average frame.</summary>
    public string Picture =>
        $"SetPass {shaderChanges / Divisor:0}, Draw {draws / Divisor:0}, InstancedBDC {instancedDraws / Divisor:0}, "
        + $"Triangles {triangles / Divisor:0}, ShadowCasters {casters / Divisor:0}, VisibleSkinnedMeshes {bodies / Divisor:0}";

    /// <summary>Describes the picture of an average frame more briefly.</summary>
    public string ShortPicture =>
        $"SetPass {shaderChanges / Divisor:0}, tris {triangles / Divisor:0}, casters {casters / Divisor:0}, skinned {bodies / Divisor:0.0}";

    /// <summary>Processor time of the calling thread. Only Linux tells it; elsewhere this is null.</summary>
    private static TimeSpan? ThreadTime
    {
        get
        {
            const string times = "/proc/thread-self/schedstat";
            return File.Exists(times)
                ? TimeSpan.FromMicroseconds(double.Parse(File.ReadAllText(times).Split(' ')[0], CultureInfo.InvariantCulture) / 1000)
                : null;
        }
    }

    private int Divisor => Math.Max(Frames, 1);

    /// <summary>Returns the median, the mean and the 95th percentile as text.</summary>
    public static string Summarize(IReadOnlyList<float> values) => values.Count == 0
        ? "n/a"
        : $"{At(values.Order().ToArray(), .5):0.00}/{values.Average():0.00}/{At(values.Order().ToArray(), .95):0.00}";

    /// <summary>Returns the median and the 90th percentile as text.</summary>
    public static string SummarizeBriefly(IReadOnlyList<float> values) =>
        values.Count == 0 ? "n/a" : $"{Median(values):0.0}/{At([.. values.Order()], .9):0.0}";

    /// <summary>Returns the median, or 0 if there are no values.</summary>
    public static float Median(IReadOnlyList<float> values) => values.Count == 0 ? 0 : At([.. values.Order()], .5);

    /// <summary>Returns the mean, the median, the 95th and the 99th percentile, and the maximum as text.</summary>
    public static string Full(IReadOnlyList<float> values)
    {
        if (values.Count == 0) return "n/a";
        var sorted = values.Order().ToArray();
        return $"{sorted.Average():0.00}/{At(sorted, .5):0.00}/{At(sorted, .95):0.00}/{At(sorted, .99):0.00}/{sorted[^1]:0.00}";
    }

    /// <summary>Adds the frame that has just ended.</summary>
    public void Take()
    {
        var (timestamp, totalAllocated) = (Stopwatch.GetTimestamp(), GC.GetTotalAllocatedBytes());
        wall.Add((float)Stopwatch.GetElapsedTime(lastTimestamp, timestamp).TotalMilliseconds);
        garbage.Add((totalAllocated - allocated) / 1024f);
        (lastTimestamp, allocated) = (timestamp, totalAllocated);
        mainThread.Add(Clock.FrameMilliseconds - Clock.DrawMilliseconds);
        if (Platform.Current.HasGraphics) drawing.Add(Clock.DrawMilliseconds);
        var statistics = RenderStatistics.LastFrame;
        shaderChanges += statistics.ShaderChanges;
        draws += statistics.Draws;
        instancedDraws += statistics.InstancedDraws;
        triangles += statistics.Triangles;
        casters += statistics.ShadowCasters;
        bodies += statistics.Bodies;
    }

    /// <summary>Returns the value that this share of all sorted values doesn't exceed.</summary>
    public static float At(float[] sorted, double share) => sorted[Math.Min(sorted.Length - 1, (int)(sorted.Length * share))];
}
