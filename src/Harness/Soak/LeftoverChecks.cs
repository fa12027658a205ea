namespace Harness.Soak;

/// <summary>Checks that nothing of a battle or a run lives on after its scene was closed.</summary>
internal static class LeftoverChecks
{
    /// <summary>Rounds after which a new scene has let go of what its forerunner left in its hands, such as the last button pressed.</summary>
    private const int Settled = 5;

    /// <summary>
    /// Closed scenes that may stay in memory. Lists for what is near somebody keep what they found last until they are used again, and each
    /// may still hold another scene.
    /// </summary>
    private const int Tolerated = 3;

    private static readonly List<WeakReference<Scene>> Closed = [];
    private static WeakReference<Scene>? current;
    private static int rounds;

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("leftovers", ClosedScenes),
    ];

    /// <summary>
    /// A closed scene can be collected. Whatever still refers to one of its objects, such as a listener of a static event, a routine or
    /// a list, keeps all of it in memory.
    /// </summary>
    private static void ClosedScenes(Findings findings)
    {
        if (current is null || !current.TryGetTarget(out var scene) || scene != Game.Scene)
        {
            if (current is not null) Closed.Add(current);
            (current, rounds) = (new(Game.Scene), 0);
        }
        if (++rounds != Settled) return;
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Closed.RemoveAll(static one => !one.TryGetTarget(out _));
        // Only what gathers is a fault.
        foreach (var one in Closed.SkipLast(Tolerated))
            if (one.TryGetTarget(out var left)) findings.Add($"{left.Name} was closed, but is still held by {Held.By(left)}");
    }
}
