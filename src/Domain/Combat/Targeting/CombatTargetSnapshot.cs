using System.Collections;
using Domain.Combat.Identity;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Targeting;

/// <summary>A possible target of attacks, as it was at one moment.</summary>
public sealed class CombatTargetSnapshot
{
    private readonly CombatTraitSet traits;

    public CombatTargetSnapshot(
        RuntimeEntityId id,
        TeamId team,
        GroundTargetPoint aimPosition,
        bool isAlive,
        bool canReceiveDamage,
        IEnumerable<CombatTraitId> traits)
    {
        if (id.IsEmpty) throw new ArgumentException("A runtime target ID is required.", nameof(id));
        if (team.IsEmpty) throw new ArgumentException("A target team is required.", nameof(team));
        if (!aimPosition.IsFinite) throw new ArgumentOutOfRangeException(nameof(aimPosition));
        this.traits = traits as CombatTraitSet ?? new(traits);
        (Id, Team, AimPosition, IsAlive, CanReceiveDamage) = (id, team, aimPosition, isAlive, canReceiveDamage);
    }

    public RuntimeEntityId Id { get; }

    public TeamId Team { get; }

    /// <summary>The point that attackers aim at.</summary>
    public GroundTargetPoint AimPosition { get; }

    public bool IsAlive { get; }

    public bool CanReceiveDamage { get; }

    public IReadOnlyList<CombatTraitId> Traits => traits;

    public bool HasTrait(CombatTraitId trait) => traits.Contains(trait);
}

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
