using System.Numerics;

namespace Harness.Replay;

/// <summary>The warriors and the health of a tower or camp, and what the ring on the ground around it shows of them.</summary>
public sealed record ReplayStronghold
{
    /// <summary>The object's path.</summary>
    public string Name { get; init; } = "";

    public bool Selected { get; init; }

    /// <summary>Number of builders, archers and swordsmen for whom there is room. <see cref="Accepted"/> are inside.</summary>
    public Vector3 Required { get; init; }

    public Vector3 Accepted { get; init; }

    public float Health { get; init; }

    public float MaxHealth { get; init; }

    public Drawn Ring { get; init; } = new(false, false, default, 0);

    /// <param name="Progress">Share of each trade that is complete, or negative for one that isn't wanted.</param>
    public sealed record Drawn(bool Garrison, bool Health, Vector3 Progress, float HealthFraction);
}
