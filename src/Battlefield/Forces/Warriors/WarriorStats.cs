namespace Battlefield.Forces;

/// <summary>A warrior's strengths. Distances are in metres.</summary>
public sealed record WarriorStats
{
    public float Health { get; init; } = 100;

    /// <summary>Metres per second.</summary>
    public float MovementSpeed { get; init; } = 5;

    /// <summary>Damage of a blow or a missile to other fighters.</summary>
    public float AttackDamage { get; init; } = 15;

    /// <summary>Damage of a blow or a missile to buildings.</summary>
    public float TowerAttackDamage { get; init; } = 15;

    /// <summary>Damage of a shooter who strikes by hand.</summary>
    public float MeleeDamage { get; init; } = 15;

    public float AttackRange { get; init; } = 1;

    /// <summary>Metres within which a shooter strikes by hand instead; 0 if he never does.</summary>
    public float MeleeRange { get; init; }

    /// <summary>Seconds from one attack to the next.</summary>
    public float AttackSpeed { get; init; } = 1;

    public float DetectionRange { get; init; } = 10;

    /// <summary>Share of the damage that armour keeps off.</summary>
    public float Armor { get; init; } = .1f;

    /// <summary>Highest share that upgrades and buffs can raise <see cref="Armor"/> to.</summary>
    public float MostArmor { get; init; } = 1;

    /// <summary>Metres to an enemy within which the warrior backs away.</summary>
    public float RetreatDistance { get; init; } = .5f;

    /// <summary>Degrees that a sweep covers.</summary>
    public float ArcAngle { get; init; } = 120;

    public int MaxTargetsInArc { get; init; } = 4;

    /// <summary>Share of an attack's period after which it lands.</summary>
    public float AttackAnimationDelay { get; init; } = .3f;

    /// <summary>Seconds for which a dead warrior stays on the ground.</summary>
    public float DeathAnimationDelay { get; init; } = 2.5f;

    /// <summary>Damage to a hostile stronghold that the warrior gets into.</summary>
    public float DamageToVillage { get; init; } = 1;
}

/// <summary>A kind of warrior that a village can recruit.</summary>
/// <param name="Template">Template of the object, which has a <see cref="Warrior"/>.</param>
/// <param name="ResourceCost">Price of the first one.</param>
public readonly record struct WarriorData(WarriorType Type, Template Template, int ResourceCost);
