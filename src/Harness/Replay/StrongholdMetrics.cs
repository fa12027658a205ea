using System.Numerics;

namespace Harness.Replay;

/// <summary>The people inside a tower or camp.</summary>
public sealed record GarrisonMetric
{
    /// <summary>The stronghold's path.</summary>
    public string Name { get; init; } = "";

    public bool Selected { get; init; }

    /// <summary>Whether the interface shows how many are missing.</summary>
    public bool QuantitiesVisible { get; init; }

    /// <summary>Number of builders, archers and swordsmen for whom there is room. <see cref="Accepted"/> are inside.</summary>
    public Vector3 Required { get; init; }

    public Vector3 Accepted { get; init; }
}

/// <summary>The health of a tower or camp.</summary>
public sealed record HealthBarMetric
{
    /// <summary>The stronghold's path.</summary>
    public string Name { get; init; } = "";

    public float Current { get; init; }

    public float Maximum { get; init; }

    /// <summary>Whether the player sees it.</summary>
    public bool Visible { get; init; }

    public bool Selected { get; init; }
}

/// <summary>What the ring on the ground around a tower or camp shows.</summary>
public sealed record FoundationMetric
{
    /// <summary>The stronghold's path.</summary>
    public string Name { get; init; } = "";

    public bool Garrison { get; init; }

    public bool Health { get; init; }

    /// <summary>Share of each trade that is complete, or negative for one that isn't wanted.</summary>
    public Vector3 Progress { get; init; }

    public float HealthFraction { get; init; }
}
