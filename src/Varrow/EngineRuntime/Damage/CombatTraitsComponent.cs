using Domain.Combat.Identity;
using Domain.Combat.Targeting;
using SharedKernel.Identifiers;

namespace Varrow.EngineRuntime;

/// <summary>What kind of thing a fighter is.</summary>
[OnlyOne]
public sealed class CombatTraitsComponent : Component
{
    private readonly HashSet<CombatTraitId> traits = [];
    private CombatTraitSet? snapshot;

    /// <summary>
    /// The keys to start with; templates set them. One that can't be read is told of here, so that no death fails over it later.
    /// </summary>
    public IReadOnlyList<string> AuthoredTraits
    {
        set
        {
            foreach (var key in value)
            {
                if (CatalogId.TryParse(key, out var id)) Add(new(id));
                else if (!string.IsNullOrWhiteSpace(key)) Log.Error($"\"{key}\" names no kind of fighter.", this);
            }
        }
    }

    public IReadOnlyCollection<CombatTraitId> Traits => traits;

    public CombatTraitSet Snapshot => snapshot ??= new(traits);

    public bool Has(CombatTraitId trait) => traits.Contains(trait);

    public void Add(CombatTraitId trait)
    {
        if (traits.Add(trait)) snapshot = null;
    }
}
