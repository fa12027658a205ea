namespace Harness.Soak;

/// <summary>Checks that nothing of a battle or a run stays in memory after its scene was closed.</summary>
internal static class LeftoverChecks
{
    /// <summary>Rounds after which a new scene no longer holds what was left by the one before, such as the last button pressed.</summary>
    private const int SettleRounds = 5;

    /// <summary>
    /// Closed scenes that may stay in memory. Lists of nearby objects keep what they found last until they are used again, and each may
    /// still hold another scene.
    /// </summary>
    private const int MaxLeftScenes = 3;

    private static readonly List<WeakReference<Scene>> Closed = [];
    private static WeakReference<Scene>? currentScene;
    private static int roundsInScene;

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("leftovers", ClosedScenes),
    ];

    /// <summary>
    /// Checks that closed scenes can be collected. A single reference to an object, such as by a listener of a static event, a routine
    /// or a list, keeps its whole scene in memory.
    /// </summary>
    private static void ClosedScenes(Findings findings)
    {
        if (currentScene is null || !currentScene.TryGetTarget(out var scene) || scene != Game.Scene)
        {
            if (currentScene is not null) Closed.Add(currentScene);
            (currentScene, roundsInScene) = (new(Game.Scene), 0);
        }
        if (++roundsInScene != SettleRounds) return;
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Closed.RemoveAll(static reference => !reference.TryGetTarget(out _));
        // A few such scenes are no fault, but a growing number is.
        foreach (var reference in Closed.SkipLast(MaxLeftScenes))
            if (reference.TryGetTarget(out var leftScene))
                findings.Add($"{leftScene.Name} was closed, but is still held by {ReferenceTracer.FindPath(leftScene)}");
    }
}
