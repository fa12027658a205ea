using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>What a bot sees of a match.</summary>
public sealed record HarnessBotSnapshot
{
    public long Resources { get; init; }

    /// <summary>The share that is left.</summary>
    public float VillageHealth { get; init; } = 1;

    public IReadOnlyList<HarnessDestinationOption> Destinations { get; init; } = [];

    public IReadOnlyList<HarnessUnitOption> Units { get; init; } = [];

    public IReadOnlyList<HarnessBuffOption> Buffs { get; init; } = [];

    public IReadOnlyList<HarnessAbilityOption> Abilities { get; init; } = [];

    public IReadOnlyList<HarnessEnemyTarget> Enemies { get; init; } = [];

    public IReadOnlyList<RuntimeEntityId> Loot { get; init; } = [];
}
