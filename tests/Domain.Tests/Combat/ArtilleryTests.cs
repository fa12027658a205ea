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

    [Fact]
    public void Shells_fall_within_the_disc_and_from_straight_above()
    {
        // Two random numbers for each shell put them at the eastern edge, at the centre, and at the northern edge. The last number is
        // out of bounds.
        var random = new Draws(0, 1, .3f, 0, .25f, 7);

        var plan = ArtilleryCombatPlanProducer.Produce(Center, ArtilleryBarrageSchedule.Create(3, 4, 1), random);

        Assert.Equal([new(112, 5, -50), Center, new(100, 5, -38)], plan.Shots.Select(shot => shot.ImpactPoint));
        Assert.All(plan.Shots, shot => Assert.Equal(shot.ImpactPoint with { Y = 265 }, shot.SpawnPoint));
        Assert.Equal(
            [(0, 0, 100000), (1, 2, 100000), (2, 4, 100000)],
            plan.Shots.Select(shot => (shot.Index, shot.ExecuteAfterSeconds, shot.Damage)));
        Assert.Equal((5, Center), (plan.CleanupAfterSeconds, plan.Center));
        Assert.Equal(0, random.Left);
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
