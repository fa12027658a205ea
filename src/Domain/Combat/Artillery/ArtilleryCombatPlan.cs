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

/// <summary>Scatters the shells of a barrage over a disc.</summary>
public static class ArtilleryCombatPlanProducer
{
    /// <summary>Draws two random numbers for each shell: for its direction from the centre, then for its distance.</summary>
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
            // The square root spreads the shells evenly over the disc, not along its radius.
            var distance = Math.Sqrt(Draw()) * profile.SpreadRadius;
            var impact = center with { X = center.X + Math.Cos(angle) * distance, Z = center.Z + Math.Sin(angle) * distance };
            var spawn = impact with { Y = impact.Y + profile.SpawnHeight };
            return new(shot.Index, shot.ExecuteAfterSeconds, impact, spawn, profile.Damage);
        }

        double Draw() => Math.Clamp(random.NextUnit(), 0, 1);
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
