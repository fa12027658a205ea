using System.Numerics;

namespace Harness.Replay;

/// <summary>A tower's or a camp's people and health, and what its ring on the ground shows of them.</summary>
public sealed record ReplayStronghold
{
    /// <summary>The object's path.</summary>
    public string Name { get; init; } = "";

    public bool Selected { get; init; }

    /// <summary>Builders, archers and swordsmen.</summary>
    public Vector3 Required { get; init; }

    public Vector3 Accepted { get; init; }

    public float Health { get; init; }

    public float MaxHealth { get; init; }

    public Drawn Ring { get; init; } = new(false, false, default, 0);

    /// <param name="Progress">How far each trade is complete; below 0 for one that isn't wanted.</param>
    public sealed record Drawn(bool Garrison, bool Health, Vector3 Progress, float HealthFraction);
}
