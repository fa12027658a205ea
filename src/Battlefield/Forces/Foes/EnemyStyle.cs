namespace Battlefield.Forces;

/// <summary>How a kind of foe fights. How strong he is comes from elsewhere and grows with the waves.</summary>
public sealed record EnemyStyle
{
    public float AttackRange { get; init; } = 2;

    /// <summary>Half of his width for others in a crowd.</summary>
    public float Radius { get; init; } = .45f;

    /// <summary>How near a shooter lets others come before he strikes by hand; 0 never does.</summary>
    public float MeleeRange { get; init; }

    /// <summary>Whether his blows sweep.</summary>
    public bool HasAoEAttack { get; init; }

    /// <summary>The degrees that a sweep covers.</summary>
    public float ArcAngle { get; init; } = 120;

    public int MaxTargetsInArc { get; init; } = 3;

    /// <summary>What steep slopes leave of his speed.</summary>
    public float UphillSpeedMultiplier { get; init; } = .65f;

    /// <summary>When in the course of an attack it lands, as a share of its period.</summary>
    public float AttackAnimationDelay { get; init; } = .3f;

    /// <summary>Seconds that the fallen lie.</summary>
    public float DeathAnimationDelay { get; init; } = 2.5f;
}
