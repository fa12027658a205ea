using Domain.Forces;

namespace Battlefield.Forces;

/// <summary>Sets a boss apart from its kind. Mutations add to one another.</summary>
[OnlyOne]
[Requires(typeof(FoeStrength))]
public sealed class ForceMutationComponent : Component
{
    public ForceStats Apply(BossMutationDefinition definition)
    {
        ArgumentNullException.ThrowIfNull(definition);
        var stats = Get<FoeStrength>();
        if (stats == null) throw new InvalidOperationException("Force mutation requires ForceStatsBindingComponent.");
        if (!stats.IsConfigured) throw new InvalidOperationException("Force mutation requires configured force statistics.");
        var mutated = BossMutationPolicy.Apply(stats.Current, definition);
        stats.Configure(mutated);
        return mutated;
    }
}
