namespace Roguelike.Tests;

internal static class Heap
{
    /// <summary>
    /// Returns the bytes that an action takes from the heap each time it runs. This is the least of several rounds, since sounds that
    /// other threads make may arrive in one of them.
    /// </summary>
    public static long Taken(Action round)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 4; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            round();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
