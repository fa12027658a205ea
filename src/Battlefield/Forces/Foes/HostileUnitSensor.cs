using Domain.Combat.Identity;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>Finds the nearest enemy on foot, and keeps to him until he falls or gets away.</summary>
public sealed class HostileUnitSensor(Component owner)
{
    private static readonly List<CombatTargetComponent> Near = [];

    private CombatTargetComponent? engaged;
    private TeamId lastTeam;
    private float lastRadius;
    private double nextSearch;
    private bool hadFoe;

    /// <param name="idleScanInterval">Seconds to wait after a search that found no enemy, before the next search.</param>
    public CombatTargetComponent? Find(Vector3 position, float radius, TeamId team, double now, double idleScanInterval = 0)
    {
        if (IsEligible(engaged, position, radius, team)) return engaged;
        var asksTheSame = !hadFoe && radius == lastRadius && team == lastTeam;
        if (asksTheSame && now < nextSearch) return null;
        (engaged, hadFoe) = (null, false);
        (lastRadius, lastTeam, nextSearch) = (radius, team, now + idleScanInterval);
        var arena = BattleArena.Of(owner);
        if (arena == null) return null;
        arena.FindUnits(position, radius, Near);
        var nearest = float.PositiveInfinity;
        foreach (var unit in Near)
        {
            var distance = Ground.DistanceSquared(position, unit.Position);
            // Of two enemies at the same distance, the one that the field lists first is chosen.
            if (distance < nearest && IsEligible(unit, position, radius, team)) (engaged, nearest) = (unit, distance);
        }
        Near.Clear();
        hadFoe = engaged != null;
        return engaged;
    }

    private static bool IsEligible(CombatTargetComponent? unit, Vector3 position, float radius, TeamId team) =>
        unit != null && Ground.DistanceSquared(position, unit.Position) <= radius * radius
        && unit.IsHostileTo(team) && unit.HasTrait(CombatTraitId.Unit) && unit.IsAlive && unit.Owner.Active;
}
