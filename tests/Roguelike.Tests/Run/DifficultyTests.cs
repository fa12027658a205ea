using Engine;
using Roguelike.Developer;
using Roguelike.Foes;
using Roguelike.Run;
using Varrow.EngineRuntime;
using static Roguelike.Run.SpawnDirector;

namespace Roguelike.Tests.Run;

public sealed class DifficultyTests
{
    [Fact]
    public void Difficulty_tiers_wrap_around()
    {
        var (first, last) = (RunDifficulty.Min, RunDifficulty.Max);
        Assert.Equal((first, last, first), (RunDifficulty.Step(last, 1), RunDifficulty.Step(first, -1), RunDifficulty.Step(last + 5, 1)));
    }

    [Theory]
    [InlineData(5, 1, 1)]
    [InlineData(25, 2, 12)]
    [InlineData(7, 2, 4)]
    public void Easy_tiers_carry_less_stone_home(int haul, int tier, int expected) => Assert.Equal(expected, RunDifficulty.Stone(haul, tier));

    [Theory]
    [InlineData(16, 250)]
    [InlineData(1, 70)]
    public void Foes_grow_from_a_weak_start(int wave, float expected) => Assert.Equal(expected, RunDifficulty.Scale(100, .1f, wave, 3), .01f);

    [Fact]
    public void Foes_are_the_stronger_the_higher_the_difficulty_that_a_player_has_chosen()
    {
        var usual = RunDifficulty.Selected;
        DeveloperSettings.Wave.Set("2");
        try
        {
            float[] health = [.. Enumerable.Range(RunDifficulty.Min, RunDifficulty.Max).Select(OfPlainThrall)];
            Assert.Equal(health.Distinct().Order(), health);
        }
        finally
        {
            RunDifficulty.Selected = usual;
            DeveloperSettings.Wave.Set(null);
        }

        static float OfPlainThrall(int tier)
        {
            using Valley valley = new();
            RunDifficulty.Selected = tier;
            Valley.Run.StartRun();
            // Those of other kinds have more health, or less.
            ThrallWarrior? plain = null;
            Valley.Until(() => (plain = Find.All<ThrallWarrior>().FirstOrDefault(static thrall => thrall.Kind == FoeKind.Thrall)) != null);
            return plain!.Health!.MaxHealth;
        }
    }

    [Fact]
    public void The_first_wave_is_thralls_and_at_most_one_giant()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var units = Muster(1, 3, new(seed), camp: false, heroes: 1, packSize: 7, out var budget);
            Assert.Equal(30, budget);
            Assert.All(units, static kind => Assert.True(kind == FoeKind.Thrall || kind == FoeKind.Giant));
            Assert.InRange(units.Count(static kind => kind == FoeKind.Giant), 0, 1);
            Assert.True(units.Sum(static kind => kind.Cost) <= budget);
            Assert.Equal(FoeKind.EliteGiant, Muster(1, 3, new(seed), camp: true, heroes: 1, packSize: 7, out _)[0]);
        }
    }

    [Fact]
    public void Giants_are_spread_evenly_over_the_surges_of_a_wave()
    {
        List<FoeKind> units = [.. Enumerable.Repeat(FoeKind.Thrall, 12), FoeKind.Giant, FoeKind.Giant];
        Assert.Equal([(1, 3), (0, 4), (1, 5)],
            Surges(units, 6).Select(static surge => (surge.Count(static kind => kind.IsGiant), surge.Count(static kind => kind.IsMelee))));
    }
}
