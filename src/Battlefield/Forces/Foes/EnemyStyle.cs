namespace Battlefield.Forces;

/// <summary>How a kind of foe fights. Its strength comes from the waves, and grows with them.</summary>
public sealed record EnemyStyle
{
    public float AttackRange { get; init; } = 2;

    /// <summary>Half of the foe's width, which keeps others in a crowd away from him.</summary>
    public float Radius { get; init; } = .45f;

    /// <summary>Metres within which a shooter strikes by hand instead; 0 if he never does.</summary>
    public float MeleeRange { get; init; }

    /// <summary>Whether a blow sweeps, and so can hit several targets.</summary>
    public bool HasAoEAttack { get; init; }

    /// <summary>Degrees that a sweep covers.</summary>
    public float ArcAngle { get; init; } = 120;

    public int MaxTargetsInArc { get; init; } = 3;

    /// <summary>Share of the speed that is left on a steep slope.</summary>
    public float UphillSpeedMultiplier { get; init; } = .65f;

    /// <summary>Share of an attack's period after which it lands.</summary>
    public float AttackAnimationDelay { get; init; } = .3f;

    /// <summary>Seconds for which a dead foe stays on the ground.</summary>
    public float DeathAnimationDelay { get; init; } = 2.5f;
}
