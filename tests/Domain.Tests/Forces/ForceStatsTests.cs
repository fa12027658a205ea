using Domain.Forces;

namespace Domain.Tests.Forces;

public class ForceStatsTests
{
    private static readonly ForceStats Giant = new(100, 10, 20, 30, 40, 4, 2, .5f, 1);
    private static readonly ForceArchetypeId Id = ForceArchetypeId.Parse("boss.giant");

    [Fact]
    public void A_mutation_changes_what_it_names_and_no_boss_gets_more_than_twice_as_fast()
    {
        Assert.Equal(new(150, 20, 40, 60, 40, 8, 6, .5f, 1), BossMutationPolicy.Apply(Giant, Mutation(1.5f, 2, 3, 3)));
        Assert.Equal(
            new(100, 10, 0, 0, 40, 2, 2, .5f, 1),
            BossMutationPolicy.Apply(Giant, Mutation(speed: .5f, ignoreUnits: true, ignoreStructures: true)));
        Refused.For("maximumHealth", () => BossMutationPolicy.Apply(Giant, Mutation(float.MaxValue)));
    }

    [Fact]
    public void Strength_that_makes_no_sense_is_refused_by_name()
    {
        const string Stat = "A force stat must be finite and non-negative.";
        const string Probability = "A defensive probability must be between zero and one.";
        const string Multiplier = "A mutation multiplier must be finite and positive.";

        Refused.For("maximumHealth", Stat, () => new ForceStats(-1, -1, 0, 0, 0, 0, 0, 0, 0));
        Refused.For("attackPeriod", Stat, () => new ForceStats(0, 0, 0, 0, 0, 0, float.NaN, 2, 0));
        Refused.For("armor", Stat, () => new ForceStats(0, 0, 0, 0, 0, 0, 0, -.1f, 0));
        Refused.For("armor", Probability, () => new ForceStats(0, 0, 0, 0, 0, 0, 0, 1.01f, 0));
        Refused.For("evasion", Probability, () => new ForceStats(0, 0, 0, 0, 0, 0, 0, 1, 1.01f));
        Refused.For("healthMultiplier", Multiplier, () => Mutation(0));
        Refused.For("attackPeriodMultiplier", Multiplier, () => Mutation(period: float.PositiveInfinity));
        Refused.For("name", "A mutation name is required.", () => Mutation(0, name: " "));
        Refused.For(
            "id", "A mutation ID cannot be empty.", () => new BossMutationDefinition(default, "", "", 0, 0, 0, 0, true, true));
        Refused.For("value", "A force archetype ID cannot be empty.", () => new ForceArchetypeId(default));
        Assert.Empty(Mutation().Description);
        Assert.Throws<FormatException>(() => ForceArchetypeId.Parse(" boss"));
    }

    private static BossMutationDefinition Mutation(
        float health = 1, float damage = 1, float speed = 1, float period = 1,
        bool ignoreUnits = false, bool ignoreStructures = false, string name = "Swift") =>
        new(Id, name, null, health, damage, speed, period, ignoreUnits, ignoreStructures);
}
