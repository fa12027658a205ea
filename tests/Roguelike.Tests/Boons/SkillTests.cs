using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Skills;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;
using static Roguelike.Skills.SkillTargeting;

namespace Roguelike.Tests.Boons;

public sealed class SkillTests
{
    [Fact]
    public void A_skill_chooses_an_abrek_before_the_strongest_giant_and_him_before_thralls()
    {
        PreyTraits thrall = new(2, 0, 0), drummer = new(8, 0, 5), nearer = new(7, 0, 5), slinger = new(3, 0, 3),
            giant = new(4, 500, 0), warlord = new(9, 900, 0), abrek = new(9.5f, 0, 7), hidden = new(12, 0, 7);
        Assert.Equal(3, PreyIndex([thrall, giant, warlord, abrek, hidden], reach: 10));
        Assert.Equal(2, PreyIndex([thrall, giant, warlord, drummer, hidden], reach: 10));
        Assert.Equal(2, PreyIndex([slinger, drummer, nearer, thrall], reach: 10));
        Assert.Equal(1, PreyIndex([thrall with { Distance = 3 }, thrall], reach: 10));
        Assert.Equal(-1, PreyIndex([hidden], reach: 10));
    }

    [Fact]
    public void Each_further_copy_of_an_edge_wounds_more_deeply()
    {
        for (var copies = 1; copies < 10; copies++)
        {
            Assert.True(SwordEdgeSkill.DotShare(copies) > SwordEdgeSkill.DotShare(copies - 1));
            Assert.True(SwordEdgeSkill.Seconds(copies) >= SwordEdgeSkill.Seconds(copies - 1));
            Assert.InRange(SwordEdgeSkill.BladeScale(copies), .5f, SwordEdgeSkill.BladeScale(copies - 1));
        }
    }

    /// <summary>A hero who is weak already keeps his health, and has to wait for the ability.</summary>
    [Theory]
    [InlineData(100, 90, true)]
    [InlineData(45, 45, false)]
    public void A_hero_can_pay_with_health_for_an_ability_that_is_not_ready(float health, float left, bool strikes)
    {
        using Field field = new();
        foreach (var id in (string[])["whirlwind", "blood_price"]) RewardChoice.From(BoonCatalog.ById(id)!).Grant(field.Hero);
        var foe = field.Dummy(new(0, 0, 1.8f), 1e6f).Get<HealthComponent>()!;
        Use();
        field.Pass(3);
        field.Hero.Health!.SetCurrentAndMaxHealth(health, 100);
        foe.ResetToFull();
        Use();
        Assert.Equal((left, strikes), (field.Hero.Health.CurrentHealth, foe.CurrentHealth < foe.MaxHealth));

        void Use()
        {
            PlayerCommands first = default;
            first.PressAbility(0);
            field.Buttons.Press(first);
            field.Pass(1);
        }
    }
}
