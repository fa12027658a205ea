namespace Varrow.EngineRuntime;

/// <summary>
/// A scene's own clock: several battles can stand side by side, each at its own pace. Whoever lives in a scene without one
/// goes by the game's time.
/// </summary>
[Order(-10000)]
public sealed class SceneSimulation : Component
{
    private static readonly Dictionary<long, SceneSimulation> Owners = [];

    private Scene? scene;
    // In single precision the clock would stand still after some days.
    private double elapsed;

    /// <summary>How fast the scene runs. A new simulation stands still until it is given a pace.</summary>
    public float Scale { get; private set; }

    /// <summary>Whether another machine decides what happens in the scene.</summary>
    public bool Follows { get; private set; }

    public static SceneSimulation? Find(Component? owner) =>
        Owners.Count == 0 || owner == null ? null : Owners.GetValueOrDefault(owner.Owner.Scene.Handle);

    public static double Time(Component? owner)
    {
        var simulation = Find(owner);
        return simulation != null ? simulation.elapsed : Clock.Now;
    }

    public static float DeltaTime(Component? owner) => Clock.Delta * PaceOf(owner);

    public static float TimeScale(Component? owner) => Clock.Scale * PaceOf(owner);

    /// <summary>How fast the owner's scene runs beside game time.</summary>
    public static float PaceOf(Component? owner)
    {
        var simulation = Find(owner);
        return simulation != null ? simulation.Scale : 1;
    }

    public static bool IsPaused(Component? owner) => PaceOf(owner) == 0;

    public static bool IsIsolated(Component? owner) => Find(owner) != null;

    /// <summary>Whether somebody lives in a scene that only shows what another machine decides.</summary>
    public static bool IsFollowing(Component? owner) => Find(owner).OrNull() is { Follows: true };

    /// <summary>Rests for so many seconds of the owner's scene, and for as long as that scene is paused.</summary>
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

    /// <summary>Leaves all decisions to another machine. Who comes into the scene later asks whether he may decide anything.</summary>
    public void Follow()
    {
        Follows = true;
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

/// <summary>Marks what decides outcomes: it runs only where the simulation has the last word.</summary>
public interface ISimulationBehaviour;
