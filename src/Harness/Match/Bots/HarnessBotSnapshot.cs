using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>The state of a match, as far as a bot sees it.</summary>
public sealed record HarnessBotSnapshot
{
    public long Resources { get; init; }

    /// <summary>Share of its health that the village has left.</summary>
    public float VillageHealth { get; init; } = 1;

    public IReadOnlyList<HarnessDestinationOption> Destinations { get; init; } = [];

    public IReadOnlyList<HarnessUnitOption> Units { get; init; } = [];

    public IReadOnlyList<HarnessBuffOption> Buffs { get; init; } = [];

    public IReadOnlyList<HarnessAbilityOption> Abilities { get; init; } = [];

    public IReadOnlyList<HarnessEnemyTarget> Enemies { get; init; } = [];

    public IReadOnlyList<RuntimeEntityId> Loot { get; init; } = [];
}
