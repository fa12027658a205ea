using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Targeting;

/// <summary>An attacker's search for targets, which accepts only foes within range that can be damaged.</summary>
internal readonly struct TargetSearch
{
    private readonly RuntimeEntityId attacker;
    private readonly TeamId team;
    private readonly GroundTargetPoint origin;
    private readonly double maximumSquared;

    public TargetSearch(RuntimeEntityId attackerId, TeamId attackerTeam, GroundTargetPoint origin, double maximumRange)
    {
        if (attackerId.IsEmpty) throw new ArgumentException("An attacker ID is required.", nameof(attackerId));
        if (attackerTeam.IsEmpty) throw new ArgumentException("An attacker team is required.", nameof(attackerTeam));
        if (!origin.IsFinite) throw new ArgumentOutOfRangeException(nameof(origin));
        if (!double.IsFinite(maximumRange) || maximumRange < 0) throw new ArgumentOutOfRangeException(nameof(maximumRange));
        (attacker, team, this.origin, maximumSquared) = (attackerId, attackerTeam, origin, maximumRange * maximumRange);
    }

    public bool Accepts(
        RuntimeEntityId id, TeamId candidateTeam, GroundTargetPoint aimPosition, bool isAlive, bool canReceiveDamage,
        out double squaredDistance)
    {
        double x = aimPosition.X - origin.X, y = aimPosition.Y - origin.Y, z = aimPosition.Z - origin.Z;
        squaredDistance = x * x + y * y + z * z;
        return squaredDistance <= maximumSquared
            && isAlive
            && canReceiveDamage
            && !id.IsEmpty
            && id != attacker
            && TeamHostilityPolicy.IsHostile(team, candidateTeam);
    }
}
