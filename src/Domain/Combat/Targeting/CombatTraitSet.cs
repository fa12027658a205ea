using System.Collections;
using Domain.Combat.Identity;

namespace Domain.Combat.Targeting;

/// <summary>The traits of a fighter, each once and in the order of their keys.</summary>
public sealed class CombatTraitSet : IReadOnlyList<CombatTraitId>
{
    private readonly CombatTraitId[] values;

    public CombatTraitSet(IEnumerable<CombatTraitId> traits)
    {
        ArgumentNullException.ThrowIfNull(traits);
        values = [.. traits.Distinct().Order()];
    }

    public static CombatTraitSet Empty { get; } = new([]);

    public int Count => values.Length;

    public CombatTraitId this[int index] => values[index];

    public bool Contains(CombatTraitId trait) => Array.BinarySearch(values, trait) >= 0;

    public IEnumerator<CombatTraitId> GetEnumerator() => values.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
