using SharedKernel.Geometry;

namespace Domain.Combat.Artillery;

/// <summary>A whole barrage, shell by shell.</summary>
public sealed class ArtilleryCombatPlan
{
    public ArtilleryCombatPlan(
        GroundTargetPoint center, IEnumerable<ArtilleryGroundShotPlan> shots, double cleanupAfterSeconds)
    {
        ArgumentNullException.ThrowIfNull(shots);
        (Shots, Center, CleanupAfterSeconds) = ([.. shots], center, cleanupAfterSeconds);
    }

    public IReadOnlyList<ArtilleryGroundShotPlan> Shots { get; }

    public GroundTargetPoint Center { get; }

    public double CleanupAfterSeconds { get; }
}
