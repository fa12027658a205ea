namespace Roguelike.Tests;

internal static class Heap
{
    /// <summary>
    /// What something takes from the heap whenever it runs: the least of a few rounds, since sounds that are made beside the tests
    /// may arrive in one of them.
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
