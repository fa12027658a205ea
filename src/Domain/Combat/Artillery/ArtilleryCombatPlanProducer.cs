using SharedKernel.Geometry;
using SharedKernel.Random;

namespace Domain.Combat.Artillery;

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
