using System.Diagnostics;

namespace Bench;

/// <summary>Runs an action many times, since a single run says little on a shared machine.</summary>
internal static class Measure
{
    /// <summary>Returns the shortest and the median time of many runs, in milliseconds.</summary>
    public static (double Best, double Middle) Times(int runs, Action run)
    {
        var times = new double[runs];
        for (var i = 0; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            run();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return (times[0], times[runs / 2]);
    }

    /// <summary>Returns the bytes that each run takes on the heap, on average.</summary>
    public static long Bytes(int runs, Action run)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < runs; i++) run();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / runs;
    }

    public static void Print(string what, (double Best, double Middle) times) =>
        Console.WriteLine($"  {what,-40} best {times.Best,7:0.00} ms, middle {times.Middle,7:0.00} ms");
}
