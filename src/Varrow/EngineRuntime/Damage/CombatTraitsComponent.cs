using Domain.Combat.Identity;
using Domain.Combat.Targeting;
using SharedKernel.Identifiers;

namespace Varrow.EngineRuntime;

/// <summary>The kinds that a fighter belongs to, such as structures or bosses.</summary>
[OnlyOne]
public sealed class CombatTraitsComponent : Component
{
    private readonly HashSet<CombatTraitId> traits = [];
    private CombatTraitSet? snapshot;

    /// <summary>
    /// Keys of the traits to start with, set by templates. A wrong key is logged here, so that the fighter's death can't fail because
    /// of it later.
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
