using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Targeting;

/// <summary>
/// Finds the nearest foe among candidates that are offered one by one, in any order. Of two at the same distance, the one with the
/// lower id wins.
/// </summary>
public struct NearestTargetSelection
{
    private readonly TargetSearch search;
    private double nearest = double.PositiveInfinity;

    public NearestTargetSelection(RuntimeEntityId attacker, TeamId team, GroundTargetPoint origin, double range) =>
        search = new(attacker, team, origin, range);

    public RuntimeEntityId Selected { get; private set; }

    /// <summary>Offers a candidate. Returns whether it is the nearest foe so far.</summary>
    public bool Consider(
        RuntimeEntityId id, TeamId candidateTeam, GroundTargetPoint aimPosition, bool isAlive, bool canReceiveDamage)
    {
        if (!search.Accepts(id, candidateTeam, aimPosition, isAlive, canReceiveDamage, out var squaredDistance)) return false;
        if (!Selected.IsEmpty && (squaredDistance, id.Value).CompareTo((nearest, Selected.Value)) >= 0) return false;
        (Selected, nearest) = (id, squaredDistance);
        return true;
    }
}
