namespace Engine.Graphics;

/// <summary>Spreads the pieces of one task over all cores, the calling thread included, without allocating memory.</summary>
internal static class Workers
{
    private static readonly SemaphoreSlim Calls = new(0);
    private static readonly int Helpers = Math.Clamp(Environment.ProcessorCount - 1, 0, 7);
    private static Action<int>? task;
    private static int pieces, nextPiece, busyHelpers;
    private static bool started;

    /// <summary>Runs all pieces and returns when the last is done. For the main thread only.</summary>
    /// <param name="piecesPerHelper">Number of pieces for which it is worth waking one more thread.</param>
    public static void Run(int count, Action<int> piece, int piecesPerHelper = 1)
    {
        var helpers = Math.Min(Helpers, (count - 1) / piecesPerHelper);
        if (helpers <= 0)
        {
            for (var i = 0; i < count; i++) piece(i);
            return;
        }
        if (!started) Start();
        (task, pieces, nextPiece) = (piece, count, 0);
        Volatile.Write(ref busyHelpers, helpers);
        Calls.Release(helpers);
        Work();
        SpinWait wait = default;
        while (Volatile.Read(ref busyHelpers) > 0)
        {
            // A busy system may wake a helper many milliseconds late. By now nothing is left to do for it, so its call is taken back.
            if (Calls.Wait(0)) Interlocked.Decrement(ref busyHelpers);
            else wait.SpinOnce(sleep1Threshold: -1);
        }
        // The pieces may be the last ones for long, and what they hold large.
        task = null;
    }

    private static void Work()
    {
        for (int piece; (piece = Interlocked.Increment(ref nextPiece) - 1) < pieces;) task!(piece);
    }

    private static void Start()
    {
        started = true;
        for (var i = 0; i < Helpers; i++)
            new Thread(Help) { IsBackground = true, Name = $"Worker {i + 1}" }.Start();
    }

    private static void Help()
    {
        while (true)
        {
            Calls.Wait();
            Work();
            Interlocked.Decrement(ref busyHelpers);
        }
    }
}
