using Domain.Combat.Artillery;
using SharedKernel.Geometry;
using SharedKernel.Random;

namespace Domain.Tests.Combat;

public class ArtilleryTests
{
    private static readonly GroundTargetPoint Center = new(100, 5, -50);

    [Theory]
    [InlineData(6, 5, 2, "0 1 2 3 4 5", 7)]
    [InlineData(1, 5, 0, "0", 5)]
    [InlineData(3, 1, 1, "0 0.5 1", 2)]
    public void Shells_fall_at_even_distances(int count, double duration, double delay, string times, double cleanup)
    {
        var schedule = ArtilleryBarrageSchedule.Create(count, duration, delay);

        Assert.Equal(times, string.Join(' ', schedule.Shots.Select(shot => shot.ExecuteAfterSeconds)));
        Assert.Equal(cleanup, schedule.CleanupAfterSeconds);
    }

    /// <summary>If this fails, all shells can fall around foes who stand still in the middle, and miss them.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(.3f)]
    [InlineData(7)] // a random number that is out of bounds
    public void The_first_shell_falls_in_the_middle_and_the_others_apart_from_each_other_within_the_disc(float drawn)
    {
        var random = new Draws(drawn);

        var plan = ArtilleryCombatPlanProducer.Produce(Center, ArtilleryBarrageSchedule.Create(6, 5, 1), random);

        var impacts = plan.Shots.Select(shot => shot.ImpactPoint).ToArray();
        Assert.Equal(Center, impacts[0]);
        Assert.All(impacts, impact => Assert.InRange(Metres(impact, Center), 0, 12));
        Assert.All(
            impacts.SelectMany((impact, i) => impacts.Skip(i + 1).Select(other => Metres(impact, other))), metres => Assert.InRange(metres, 4.8, 24));
        Assert.All(plan.Shots, shot => Assert.Equal(shot.ImpactPoint with { Y = 265 }, shot.SpawnPoint));
        Assert.Equal(
            [(0, 0, 100000), (1, 1, 100000), (2, 2, 100000), (3, 3, 100000), (4, 4, 100000), (5, 5, 100000)],
            plan.Shots.Select(shot => (shot.Index, shot.ExecuteAfterSeconds, shot.Damage)));
        Assert.Equal((6, Center), (plan.CleanupAfterSeconds, plan.Center));
        Assert.Equal(0, random.Left);

        static double Metres(GroundTargetPoint one, GroundTargetPoint other) => double.Hypot(one.X - other.X, one.Z - other.Z);
    }

    [Fact]
    public void Barrages_that_make_no_sense_are_refused()
    {
        var schedule = ArtilleryBarrageSchedule.Create(1, 0, 0);
        Refused.For("projectileCount", () => ArtilleryBarrageSchedule.Create(0, -1, 0));
        Refused.For("barrageDurationSeconds", () => ArtilleryBarrageSchedule.Create(1, -1, -1));
        Refused.For("cleanupDelaySeconds", () => ArtilleryBarrageSchedule.Create(1, 0, double.NaN));
        Refused.For("damage", () => new ArtilleryCombatProfile(0, -1, 0));
        Refused.For("spreadRadius", () => new ArtilleryCombatProfile(1, -1, -1));
        Refused.For("spawnHeight", () => new ArtilleryCombatProfile(1, 0, -1));
        Refused.For("center", () => ArtilleryCombatPlanProducer.Produce(new(double.NaN, 0, 0), null!, null!));
        Refused.For("schedule", () => ArtilleryCombatPlanProducer.Produce(Center, null!, null!));
        Refused.For("random", () => ArtilleryCombatPlanProducer.Produce(Center, schedule, null!));
        Refused.For("shots", () => new ArtilleryCombatPlan(Center, null!, 0));
    }

    private sealed class Draws(params float[] numbers) : IRandomSource
    {
        private readonly Queue<float> numbers = new(numbers);

        public int Left => numbers.Count;

        public float NextUnit() => numbers.Dequeue();
    }
}
