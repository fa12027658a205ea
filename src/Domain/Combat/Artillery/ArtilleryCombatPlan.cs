using SharedKernel.Geometry;
using SharedKernel.Random;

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

/// <summary>When and where one shell appears, falls and strikes.</summary>
public readonly record struct ArtilleryGroundShotPlan(
    int Index, double ExecuteAfterSeconds, GroundTargetPoint ImpactPoint, GroundTargetPoint SpawnPoint, double Damage);

/// <summary>Scatters a barrage over its disc.</summary>
public static class ArtilleryCombatPlanProducer
{
    /// <summary>Draws two numbers for each shell: its direction from the centre, then its distance.</summary>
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
        return new(center, schedule.Shots.Select(Plan), schedule.CleanupAfterSeconds);

        ArtilleryGroundShotPlan Plan(ArtilleryShotSchedule shot)
        {
            var angle = 2 * Math.PI * Draw();
            // The root spreads the shells evenly over the disc, not along its radius.
            var distance = Math.Sqrt(Draw()) * profile.SpreadRadius;
            var impact = center with { X = center.X + Math.Cos(angle) * distance, Z = center.Z + Math.Sin(angle) * distance };
            var spawn = impact with { Y = impact.Y + profile.SpawnHeight };
            return new(shot.Index, shot.ExecuteAfterSeconds, impact, spawn, profile.Damage);
        }

        double Draw() => Math.Clamp(random.NextUnit(), 0, 1);
    }
}

/// <summary>How hard a barrage hits, and how widely it scatters.</summary>
public sealed class ArtilleryCombatProfile
{
    public ArtilleryCombatProfile(double damage, double spreadRadius, double spawnHeight)
    {
        Require.Positive(damage);
        Require.NotNegative(spreadRadius);
        Require.NotNegative(spawnHeight);
        (Damage, SpreadRadius, SpawnHeight) = (damage, spreadRadius, spawnHeight);
    }

    public static ArtilleryCombatProfile Final { get; } = new(100000, 12, 260);

    public double Damage { get; }

    public double SpreadRadius { get; }

    /// <summary>How high above its target a shell appears.</summary>
    public double SpawnHeight { get; }
}

/// <summary>What players see and hear of an attack. The numbers are shared with what presents it.</summary>
public enum CombatFeedback
{
    ArcherAttack = 10,
    ArtilleryStrike = 12,
    ProjectileImpact = 13,
}
