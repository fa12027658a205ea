namespace Roguelike.Run;

/// <summary>Everything that is decided about a wave before its first foe comes.</summary>
internal sealed class WavePlan
{
    public required int Wave { get; init; }

    public required int HeroCount { get; init; }

    public required bool IsCamp { get; init; }

    public bool IsBossWave => WaveManager.IsBossWave(Wave);

    public bool FinalWave => WaveManager.IsMapEnd(Wave);

    /// <summary>The great boss at the map's end, if the party has followed the trail that leads there.</summary>
    public UltimateBoss? Ultimate { get; set; }

    public Vector3 Center { get; init; }

    public IReadOnlyList<int> Regions { get; init; } = [];

    /// <summary>The whole wave in the order in which it comes. Null for a wave with fixed numbers, such as a boss's.</summary>
    public List<List<FoeKind>>? Surges { get; init; }

    /// <summary>Whether an abrek hides somewhere.</summary>
    public bool HasAbrek { get; init; }

    /// <summary>Number of giants that open the wave.</summary>
    public int GiantCount { get; set; }

    /// <summary>The kinds of all giants in a composed wave, in the order in which they come.</summary>
    public List<FoeKind>? GiantPicks { get; init; }

    /// <summary>Health of an ordinary giant in this wave, followed by his damage and his metres a second.</summary>
    public float GiantHealth { get; init; }

    public float GiantDamage { get; init; }

    public float GiantSpeed { get; init; }

    public bool ForcedAffixPlaced { get; set; }

    /// <summary>Number of thralls in the first group; without surges, also the most that stand on the field at once.</summary>
    public int ThrallCount { get; set; }

    /// <summary>Most thralls that stand on the field at once in a composed wave.</summary>
    public int PackCap { get; init; }

    public float ThrallHealth { get; init; }

    public float ThrallDamage { get; init; }

    public float ThrallSpeed { get; init; }

    public int SlingerCount { get; set; }

    public int SlingerCap { get; set; }

    /// <summary>The kinds of the thralls in a composed wave, in the order in which they come.</summary>
    public Queue<FoeKind>? ThrallKinds { get; set; }

    /// <summary>Number of thralls that have come so far.</summary>
    public int ThrallsSpawned { get; set; }

    /// <summary>Number of thralls of each kind that have come so far.</summary>
    public Dictionary<FoeKind, int> SpawnedCounts { get; } = [];
}
