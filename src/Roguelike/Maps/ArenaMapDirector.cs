namespace Roguelike.Maps;

/// <summary>Builds the arenas of a run and carries the party from one to the next. Without one the fight stays where it is.</summary>
public sealed partial class ArenaMapDirector : Component
{
    /// <summary>A seed for the next run instead of a drawn one; int.MinValue when none is forced.</summary>
    public static int ForcedRunSeed { get; set; } = int.MinValue;

    public static string? ArenaOverride { get; set; }

    public static int RunSeed { get; private set; }

    public Vector3 HoardWorld => default;

    public (Vector3 Position, Quaternion Rotation) ArenaFrame => (default, Quaternion.Identity);

    public bool Staging => false;

    public bool Travelling => false;

    public int HandOverFrame => 0;

    public float LastHandOverMs => 0;

    public void SetRunSeed(int seed) => RunSeed = seed;

    public void BuildForWave(int wave, bool force = false) { }

    public void PullStraysInside() { }

    public IReadOnlyList<int> ActiveRegions() => [];

    public IReadOnlyList<ExitGate> OpenPassages(IReadOnlyList<RouteNode> offers, int nextWave) => [];

    public void TravelThrough(ExitGate gate, int wave) { }

    public bool TryGetRegionSpawn(int region, out Vector3 point)
    {
        point = default;
        return false;
    }

    public bool PartyArrived() => true;
}
