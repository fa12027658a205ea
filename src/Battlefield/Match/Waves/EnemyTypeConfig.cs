using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>A group of identical foes in a wave.</summary>
public sealed record EnemyTypeConfig
{
    public RaiderKind Foe { get; init; }

    public int Count { get; init; }

    public float Health { get; init; }

    public float DamageToWarriors { get; init; }

    public float DamageToTowers { get; init; }

    public float DamageToVillage { get; init; }

    /// <summary>Metres per second.</summary>
    public float Speed { get; init; }

    /// <summary>Seconds between two attacks.</summary>
    public float AttackSpeed { get; init; }

    /// <summary>Share of all damage that is absorbed.</summary>
    public float Armor { get; init; }

    /// <summary>Chance that an attack does no damage.</summary>
    public float Evasion { get; init; }

    /// <summary>At least 1 if a boss of this group is worth points.</summary>
    public int PointsReward { get; init; }

    public ForceStats ToForceStats(float authoredAttackDamage) => new(
        maximumHealth: Health,
        attackDamage: authoredAttackDamage,
        unitDamage: DamageToWarriors,
        structureDamage: DamageToTowers,
        villageDamage: DamageToVillage,
        movementSpeed: Speed,
        attackPeriod: AttackSpeed,
        armor: Math.Clamp(Armor, 0, 1),
        evasion: Math.Clamp(Evasion, 0, 1));
}

/// <summary>The kinds of foes that can come out of a camp.</summary>
public enum RaiderKind
{
    Thrall,
    Slinger,
    Reaper,
    Boss,
    Cannon,
}
