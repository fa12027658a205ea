using Domain.Combat.Identity;
using Domain.Combat.Targeting;

namespace Varrow.EngineRuntime;

/// <summary>What kind of thing a fighter is.</summary>
[OnlyOne]
public sealed class CombatTraitsComponent : Component
{
    private HashSet<CombatTraitId>? traits;
    private CombatTraitSet? snapshot;

    /// <summary>The keys to start with; templates set them.</summary>
    public IReadOnlyList<string> AuthoredTraits { get; set; } = [];

    public IReadOnlyCollection<CombatTraitId> Traits => Known;

    public CombatTraitSet Snapshot => snapshot ??= new(Known);

    private HashSet<CombatTraitId> Known =>
        traits ??= [.. AuthoredTraits.Where(static key => !string.IsNullOrWhiteSpace(key)).Select(CombatTraitId.Parse)];

    public bool Has(CombatTraitId trait) => Known.Contains(trait);

    public void Add(CombatTraitId trait)
    {
        if (Known.Add(trait)) snapshot = null;
    }
}
