using SharedKernel.Geometry;
using SharedKernel.Random;

namespace Domain.Combat.Artillery;

/// <summary>A complete barrage, shell by shell.</summary>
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

/// <summary>The time at which one shell falls, where it appears and strikes, and its damage.</summary>
public readonly record struct ArtilleryGroundShotPlan(
    int Index, double ExecuteAfterSeconds, GroundTargetPoint ImpactPoint, GroundTargetPoint SpawnPoint, double Damage);

/// <summary>Spreads the shells of a barrage evenly over a disc. The first one falls in its middle.</summary>
public static class ArtilleryCombatPlanProducer
{
    /// <summary>Radians between the directions of two shells in a row. As with the seeds of a sunflower, no two lie side by side.</summary>
    private static readonly double GoldenAngle = Math.PI * (3 - Math.Sqrt(5));

    /// <summary>Draws one random number, for the direction in which the pattern is turned.</summary>
    public static ArtilleryCombatPlan Produce(
        GroundTargetPoint center,
        ArtilleryBarrageSchedule schedule,
        IRandomSource random,
        ArtilleryCombatProfile? profile = null)
    {
        if (!center.IsFinite) throw new ArgumentOutOfRangeException(nameof(center), "A strike needs a place to fall on.");
        ArgumentNullException.ThrowIfNull(schedule);
        ArgumentNullException.ThrowIfNull(random);
        profile ??= ArtilleryCombatProfile.Final;
        var turn = 2 * Math.PI * Math.Clamp(random.NextUnit(), 0, 1);
        return new(center, schedule.Shots.Select(Plan), schedule.CleanupAfterSeconds);

        ArtilleryGroundShotPlan Plan(ArtilleryShotSchedule shot)
        {
            var angle = turn + shot.Index * GoldenAngle;
            // The square root spreads the shells evenly over the disc, not along its radius.
            var distance = Math.Sqrt((double)shot.Index / schedule.Shots.Count) * profile.SpreadRadius;
            var impact = center with { X = center.X + Math.Cos(angle) * distance, Z = center.Z + Math.Sin(angle) * distance };
            var spawn = impact with { Y = impact.Y + profile.SpawnHeight };
            return new(shot.Index, shot.ExecuteAfterSeconds, impact, spawn, profile.Damage);
        }
    }
}

/// <summary>The damage of a barrage's shells, and how widely they scatter.</summary>
public sealed class ArtilleryCombatProfile
{
    public ArtilleryCombatProfile(double damage, double spreadRadius, double spawnHeight)
    {
        Require.Positive(damage);
        Require.NotNegative(spreadRadius);
        Require.NotNegative(spawnHeight);
        (Damage, SpreadRadius, SpawnHeight) = (damage, spreadRadius, spawnHeight);
    }

    public static ArtilleryCombatProfile Final { get; } = new(damage: 100000, spreadRadius: 12, spawnHeight: 260);

    public double Damage { get; }

    /// <summary>Metres from the centre within which the shells fall.</summary>
    public double SpreadRadius { get; }

    /// <summary>Metres above its target at which a shell appears.</summary>
    public double SpawnHeight { get; }
}

/// <summary>The effect that players see and hear of an attack.</summary>
public enum CombatFeedback
{
    ArcherAttack = 10,
    ArtilleryStrike = 12,
    ProjectileImpact = 13,
}
