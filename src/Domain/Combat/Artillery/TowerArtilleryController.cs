using Domain.Combat.Targeting;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Combat.Artillery;

/// <summary>Turns a tower's artillery towards the nearest foe and fires once it is aimed.</summary>
public static class TowerArtilleryController
{
    public static TowerArtilleryDecision Decide(
        RuntimeEntityId attackerId,
        TeamId team,
        GroundTargetPoint origin,
        double ownerDamage,
        double ownerRange,
        double ownerPeriod,
        TowerArtilleryProfile profile,
        double aimErrorDegrees,
        double deltaSeconds,
        bool cooldownReady,
        IEnumerable<CombatTargetSnapshot?> candidates,
        double rangeMultiplier = 1)
    {
        ArgumentNullException.ThrowIfNull(profile);
        var range = profile.EffectiveRange(ownerRange, rangeMultiplier);
        var target = TargetSelectionPolicy.SelectNearest(attackerId, team, origin, range, candidates);
        var error = Math.Abs(aimErrorDegrees);
        return new(
            target,
            profile.DamageMultiplier * ownerDamage,
            range,
            profile.PeriodMultiplier * ownerPeriod,
            Math.Min(error, profile.TurnDegreesPerSecond * Math.Max(0, deltaSeconds)),
            !target.IsEmpty && cooldownReady && error <= profile.AimToleranceDegrees);
    }
}

/// <summary>What one artillery mount does in this frame. The target is empty when there is none.</summary>
public readonly record struct TowerArtilleryDecision(
    RuntimeEntityId TargetId, double Damage, double Range, double Period, double TurnDegrees, bool ShouldFire);
