using Domain.Combat.Identity;
using Domain.Combat.Targeting;
using SharedKernel.Identifiers;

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

    private HashSet<CombatTraitId> Known => traits ??= Read();

    public bool Has(CombatTraitId trait) => Known.Contains(trait);

    public void Add(CombatTraitId trait)
    {
        if (Known.Add(trait)) snapshot = null;
    }

    protected override void OnCreate() => _ = Known;

    /// <summary>A key that can't be read is told of now: nobody's death may fail over it later.</summary>
    private HashSet<CombatTraitId> Read()
    {
        HashSet<CombatTraitId> read = [];
        foreach (var key in AuthoredTraits)
        {
            if (string.IsNullOrWhiteSpace(key)) continue;
            if (CatalogId.TryParse(key, out var id)) read.Add(new(id));
            else Log.Error($"\"{key}\" names no kind of fighter.", this);
        }
        return read;
    }
}
