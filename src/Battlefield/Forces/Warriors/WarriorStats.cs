namespace Battlefield.Forces;

/// <summary>What a warrior can do. Distances are in metres.</summary>
public sealed record WarriorStats
{
    public float Health { get; init; } = 100;

    /// <summary>Metres a second.</summary>
    public float MovementSpeed { get; init; } = 5;

    /// <summary>What a blow or an arrow takes from other fighters.</summary>
    public float AttackDamage { get; init; } = 15;

    /// <summary>What it takes from buildings.</summary>
    public float TowerAttackDamage { get; init; } = 15;

    /// <summary>What a shooter does by hand.</summary>
    public float MeleeDamage { get; init; } = 15;

    public float AttackRange { get; init; } = 1;

    /// <summary>How near a shooter lets foes come before he strikes by hand; 0 never does.</summary>
    public float MeleeRange { get; init; }

    /// <summary>Seconds from one attack to the next.</summary>
    public float AttackSpeed { get; init; } = 1;

    public float DetectionRange { get; init; } = 10;

    /// <summary>The share of damage that he doesn't feel.</summary>
    public float Armor { get; init; } = .1f;

    /// <summary>The highest share that upgrades and buffs can raise <see cref="Armor"/> to.</summary>
    public float MostArmor { get; init; } = 1;

    /// <summary>He backs away from whoever is so near.</summary>
    public float RetreatDistance { get; init; } = .5f;

    /// <summary>The degrees that a sweep covers.</summary>
    public float ArcAngle { get; init; } = 120;

    public int MaxTargetsInArc { get; init; } = 4;

    /// <summary>When in the course of an attack it lands, as a share of its period.</summary>
    public float AttackAnimationDelay { get; init; } = .3f;

    /// <summary>Seconds that the fallen lie.</summary>
    public float DeathAnimationDelay { get; init; } = 2.5f;

    /// <summary>What he does to a stronghold that he gets into.</summary>
    public float DamageToVillage { get; init; } = 1;
}

/// <summary>Somebody whom a village can recruit.</summary>
/// <param name="Template">Makes one; it has a <see cref="Warrior"/>.</param>
/// <param name="ResourceCost">What the first one costs.</param>
public readonly record struct WarriorData(WarriorType Type, Template Template, int ResourceCost);
