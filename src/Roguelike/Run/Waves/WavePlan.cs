namespace Roguelike.Run;

/// <summary>Everything that is settled about one wave before its first foe comes.</summary>
internal sealed class WavePlan
{
    public required int Wave { get; init; }

    public required int Heroes { get; init; }

    public required bool Camp { get; init; }

    public bool BossWave => WaveManager.IsBossWave(Wave);

    public bool FinalWave => WaveManager.IsMapEnd(Wave);

    /// <summary>The great boss at the map's end, if the party has found his trail.</summary>
    public UltimateBoss? Ultimate { get; set; }

    public Vector3 Center { get; init; }

    public IReadOnlyList<int> Regions { get; init; } = [];

    /// <summary>The whole wave in the order in which it comes, or null when it follows the older fixed numbers.</summary>
    public List<List<FoeKind>>? Surges { get; init; }

    /// <summary>An ambusher hides somewhere.</summary>
    public bool HasAbrek { get; init; }

    /// <summary>Giants that open the wave.</summary>
    public int Count { get; set; }

    public List<FoeKind>? GiantPicks { get; init; }

    public float HealthValue { get; init; }

    public float DamageValue { get; init; }

    public float SpeedValue { get; init; }

    public bool ForcedAffixPlaced { get; set; }

    /// <summary>Thralls of the first group; without surges also how many may stand on the field.</summary>
    public int ThrallCount { get; set; }

    public int PackCap { get; init; }

    public float ThrallHealth { get; init; }

    public float ThrallDamage { get; init; }

    public float ThrallSpeed { get; init; }

    public int SlingerCount { get; set; }

    public int SlingerCap { get; set; }

    /// <summary>What the thralls of a composed wave are, one after the other.</summary>
    public Queue<FoeKind>? Dresses { get; set; }

    public int PackSpawned { get; set; }

    /// <summary>How many of each kind have come.</summary>
    public Dictionary<FoeKind, int> Come { get; } = [];
}
