using Domain.Combat.Identity;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Targeting;

/// <summary>Someone who might be attacked, as seen at one moment.</summary>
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
