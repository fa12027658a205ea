using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Hero;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Feel;

public sealed class CleaveTests : FeelScene
{
    [Theory]
    [InlineData(4.9f, 1)]
    [InlineData(5, .5f)]
    [InlineData(10, .25f)]
    public void A_blow_loses_strength_each_time_its_budget_is_spent(float cut, float left) =>
        Assert.Equal(left, Cleave.Multiplier(cut, 5, .5f));

    [Theory]
    [InlineData(0, HeroClass.Swordsman, 6)]
    [InlineData(2, HeroClass.Axeman, 7)]
    [InlineData(4, HeroClass.Bowman, 3)]
    public void A_blow_cleaves_through_fewer_foes_in_harder_runs(int level, HeroClass hero, float budget) =>
        Assert.Equal(budget, Cleave.BudgetFor(level, hero));

    [Fact]
    public void A_wound_or_a_long_pause_ends_a_combo()
    {
        var hero = Body(CombatTeam.Team1);
        var (combo, events) = (ComboCounter.For(hero.Owner), HeroEvents.For(hero.Owner));
        events.RaiseHitLanded(hero, 1, crit: false);
        Pass(2.49f);
        events.RaiseHitLanded(hero, 1, crit: false);
        Assert.Equal(2, combo.Count);
        Pass(2.53f);
        Assert.Equal(0, combo.Count);
        events.RaiseHitLanded(hero, 1, crit: false);
        events.RaiseWounded(1);
        Assert.Equal(0, combo.Count);
    }
}
