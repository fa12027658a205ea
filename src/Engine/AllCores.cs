using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// Spreads work over all cores. The calling thread takes part, and waits only for pieces that other threads have begun. With
/// <see cref="Parallel"/> it would also wait for threads that are still busy with something else, such as things that are made in advance.
/// </summary>
public static class AllCores
{
    /// <summary>Number of portions above which pieces are handed out several at a time.</summary>
    private const int MostPortions = 1024;

    /// <summary>Runs a piece of work for each number from the first up to, but not including, the end.</summary>
    public static void For(int first, int end, Action<int> piece)
    {
        if (first >= end) return;
        Job job = new(first, end, piece);
        for (var i = Math.Min(Environment.ProcessorCount, end - first); i > 1; i--) ThreadPool.UnsafeQueueUserWorkItem(job, preferLocal: false);
        job.Finish();
    }

    /// <summary>Does something with each item. Others follow as cores become free, so the longest work should come first.</summary>
    public static void ForEach<T>(IEnumerable<T> items, Action<T> work)
    {
        T[] all = [.. items];
        For(0, all.Length, i => work(all[i]));
    }

    public static void Invoke(params Action[] actions) => ForEach(actions, static action => action());

    /// <summary>Lets another thread make a value in advance. If the value is needed before that has begun, the thread that needs it makes it.</summary>
    public static Lazy<T> Begin<T>(Func<T> make)
    {
        Lazy<T> made = new(make);
        ThreadPool.UnsafeQueueUserWorkItem(static made =>
        {
            // A value that can't be made throws again for the thread that needs it.
            try { _ = made.Value; }
            catch { }
        }, made, preferLocal: false);
        return made;
    }

    private sealed class Job(int first, int end, Action<int> piece) : IThreadPoolWorkItem
    {
        private readonly int portion = 1 + (end - first) / MostPortions;
        private readonly ManualResetEventSlim done = new();
        private int next = first, left = end - first;
        private ExceptionDispatchInfo? fault;

        /// <summary>Takes part in the work until nothing is left to begin.</summary>
        public void Execute()
        {
            for (int from; (from = Interlocked.Add(ref next, portion) - portion) < end;)
            {
                var to = Math.Min(from + portion, end);
                try
                {
                    for (var i = from; i < to; i++) piece(i);
                }
                catch (Exception error)
                {
                    fault ??= ExceptionDispatchInfo.Capture(error);
                }
                if (Interlocked.Add(ref left, from - to) == 0) done.Set();
            }
        }

        public void Finish()
        {
            Execute();
            done.Wait();
            fault?.Throw();
        }
    }
}
