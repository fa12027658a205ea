namespace Varrow.EngineRuntime;

/// <summary>
/// The clock of one scene. Several battles can run side by side, each at its own pace. Objects in a scene without such a clock use game
/// time.
/// </summary>
[Order(-10000)]
public sealed class SceneSimulation : Component
{
    private static readonly Dictionary<long, SceneSimulation> Owners = [];

    private Scene? scene;
    // In single precision the clock would stand still after some days.
    private double elapsed;

    /// <summary>Pace of the scene, as a factor on game time. A new simulation stands still until it is given one.</summary>
    public float Scale { get; private set; }

    /// <summary>Whether another machine decides what happens in the scene.</summary>
    public bool IsReplica { get; private set; }

    public static SceneSimulation? Find(Component? owner) =>
        Owners.Count == 0 || owner == null ? null : Owners.GetValueOrDefault(owner.Owner.Scene.Handle);

    public static double Time(Component? owner)
    {
        var simulation = Find(owner);
        return simulation != null ? simulation.elapsed : Clock.Now;
    }

    public static float DeltaTime(Component? owner) => Clock.Delta * PaceOf(owner);

    public static float TimeScale(Component? owner) => Clock.Scale * PaceOf(owner);

    /// <summary>Returns the pace of the owner's scene, as a factor on game time.</summary>
    public static float PaceOf(Component? owner)
    {
        var simulation = Find(owner);
        return simulation != null ? simulation.Scale : 1;
    }

    public static bool IsPaused(Component? owner) => PaceOf(owner) == 0;

    public static bool IsIsolated(Component? owner) => Find(owner) != null;

    /// <summary>Whether the owner's scene only shows what another machine decides.</summary>
    public static bool IsInReplica(Component? owner) => Find(owner).OrNull() is { IsReplica: true };

    /// <summary>Waits for a number of seconds of the owner's scene, and for as long as that scene is paused.</summary>
    public static IEnumerator<Wait> Wait(Component owner, float seconds)
    {
        yield return Engine.Wait.Frame;
        for (seconds -= DeltaTime(owner); seconds > 0 || IsPaused(owner); seconds -= DeltaTime(owner))
            yield return Engine.Wait.Frame;
    }

    public static void DestroyAfter(Component owner, SceneObject target, float seconds)
    {
        if (IsIsolated(owner)) owner.Run(DestroyWhenElapsed(owner, target, seconds));
        else target.Destroy(seconds);
    }

    public static IEnumerator<Wait> DestroyWhenElapsed(Component owner, SceneObject target, float seconds)
    {
        yield return Engine.Wait.For(Wait(owner, seconds));
        if (target != null) target.Destroy();
    }

    public void Initialize(Scene ownedScene)
    {
        if (ownedScene is not { IsLoaded: true } || !Owners.TryAdd(ownedScene.Handle, this))
            throw new InvalidOperationException("Simulation scene must be valid and have one owner.");
        (scene, elapsed) = (ownedScene, Clock.Now);
    }

    /// <summary>
    /// Leaves all decisions to another machine. Objects that come into the scene later must ask <see cref="IsInReplica"/> themselves.
    /// </summary>
    public void Follow()
    {
        IsReplica = true;
        foreach (var root in scene!.Roots.ToArray()) ClientSimulation.DisableSimulationBehaviours(root.Owner);
    }

    public void SetScale(float value)
    {
        if (!float.IsFinite(value) || value < 0) throw new ArgumentOutOfRangeException(nameof(value));
        Scale = value;
    }

    protected override void OnUpdate() => elapsed += (double)Clock.Delta * Scale;

    protected override void OnDestroy()
    {
        if (scene is not null && ReferenceEquals(Owners.GetValueOrDefault(scene.Handle), this)) Owners.Remove(scene.Handle);
    }
}

/// <summary>Marks a component that decides outcomes, and so runs only on the machine that simulates the match.</summary>
public interface ISimulationBehaviour;
