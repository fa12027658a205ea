using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Targeting;

/// <summary>Chooses an attacker's targets: foes within range, the nearest first.</summary>
public static class TargetSelectionPolicy
{
    /// <summary>Returns the nearest foe, or an empty id when there is none.</summary>
    public static RuntimeEntityId SelectNearest(
        RuntimeEntityId attackerId,
        TeamId attackerTeam,
        GroundTargetPoint origin,
        double maximumRange,
        IEnumerable<CombatTargetSnapshot?> candidates)
    {
        var selection = new NearestTargetSelection(attackerId, attackerTeam, origin, maximumRange);
        ArgumentNullException.ThrowIfNull(candidates);
        if (candidates is IReadOnlyList<CombatTargetSnapshot?> list)
            for (var index = 0; index < list.Count; index++) Offer(ref selection, list[index]);
        else
            foreach (var candidate in candidates) Offer(ref selection, candidate);
        return selection.Selected;
    }

    /// <summary>Returns all foes within range, the nearest first.</summary>
    public static IReadOnlyList<RuntimeEntityId> OrderEligible(
        RuntimeEntityId attackerId,
        TeamId attackerTeam,
        GroundTargetPoint origin,
        double maximumRange,
        IEnumerable<CombatTargetSnapshot?> candidates)
    {
        var search = new TargetSearch(attackerId, attackerTeam, origin, maximumRange);
        ArgumentNullException.ThrowIfNull(candidates);
        var eligible = new List<(double SquaredDistance, ulong Number, RuntimeEntityId Id)>();
        foreach (var candidate in candidates)
            if (candidate is not null && search.Accepts(
                candidate.Id, candidate.Team, candidate.AimPosition, candidate.IsAlive, candidate.CanReceiveDamage,
                out var squaredDistance))
                eligible.Add((squaredDistance, candidate.Id.Value, candidate.Id));
        return [.. eligible.OrderBy(entry => entry.SquaredDistance).ThenBy(entry => entry.Number).Select(entry => entry.Id)];
    }

    private static void Offer(ref NearestTargetSelection selection, CombatTargetSnapshot? candidate)
    {
        if (candidate is null) return;
        selection.Consider(
            candidate.Id, candidate.Team, candidate.AimPosition, candidate.IsAlive, candidate.CanReceiveDamage);
    }
}
