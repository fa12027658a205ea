using System.Numerics;
using Engine;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Skills;
using Roguelike.Tests.Fights;
using Varrow.EngineRuntime;
using static Roguelike.Skills.SkillTargeting;

namespace Roguelike.Tests.Boons;

public sealed class SkillTests
{
    /// <summary>What happens in a fight, and what only a hero with the boon then sees.</summary>
    private static readonly Dictionary<string, (Action<Field> Happens, Func<Field, bool> Follows)> Answers = new()
    {
        ["stone_hurl"] = (
            static field =>
            {
                // The blow that tears up the boulder also deflects those of giants.
                field.Buttons.Press(new() { HeavyAttack = true });
                field.Buttons.Hold(true);
                field.Pass(2);
                field.Buttons.Hold(false);
                field.Pass(2);
            },
            static _ => Foes.Any(static foe => foe.Transform.Position.Z > -10 && foe.CurrentHealth < foe.MaxHealth)),
        ["salt_in_the_wound"] = (
            static field =>
            {
                HeroEvents.For(field.Hero.Owner).RaisePerfectDodged();
                HeroEvents.For(field.Hero.Owner).RaiseHitLanded(Foes[0].Get<CombatTargetComponent>()!, 1, crit: false);
            },
            static _ => BleedEffect.PerSecondOn(Foes[0].Owner) > 0),
        ["belkhi"] = (
            static field =>
            {
                foreach (var foe in Foes) HeroEvents.For(field.Hero.Owner).RaiseStoodDown(foe.Get<ThrallWarrior>()!);
            },
            static field => Foes.Count(foe => !foe.Get<CombatTargetComponent>()!.IsHostileTo(field.Hero.Targetable!.Team)) == 2),
        ["bread_and_salt"] = (
            static _ =>
            {
                Kinsman.SetCurrentAndMaxHealth(1, Kinsman.MaxHealth);
                HeroEvents.BroadcastGateTraveled();
            },
            static _ => Kinsman.CurrentHealth == Kinsman.MaxHealth),
        ["brand"] = (
            static field =>
            {
                HeroEvents.For(field.Hero.Owner).RaiseHeavyLanded(Foes[0].Transform.Position, charge: 1);
                field.Hero.Transform.Position = Foes[0].Transform.Position - Vector3.UnitZ;
                field.Pass(2);
            },
            static field => Foes[0].CurrentHealth < Foes[0].MaxHealth && field.Hero.Health!.CurrentHealth == 100),
        ["whole_meadow"] = (Reap, static _ => Foes.Where(static foe => foe.CurrentHealth < 1000).DistinctBy(static foe => foe.CurrentHealth).Count() == 1),
        ["mountain_falls"] = (Reap, static _ => Foes.Where(static foe => foe.CurrentHealth < 1000).DistinctBy(static foe => foe.CurrentHealth).Count() == 1),
        ["fire_arrows"] = (HitByArrow, static _ => Burning.PerSecondOn(Foes[0].Owner) > 0),
        ["broadhead"] = (HitByArrow, static _ => BleedEffect.PerSecondOn(Foes[0].Owner) > 0),
        ["smiths_temper"] = (
            static field =>
            {
                field.Hero.Health!.SetCurrentAndMaxHealth(50, 100);
                HazardPatch.Spawn(field.Hero.Transform.Position, 2, 5, 3);
                field.Pass(2);
            },
            static field => field.Hero.Health!.CurrentHealth > 50),
        ["tower_stones"] = (
            static field => HeroEvents.For(field.Hero.Owner).RaiseHitLanded(Slain(), 1, crit: false),
            static field => field.Hero.Get<TowerStonesSkill>() is { Gathered: 1 }),
    };

    private static HealthComponent[] Foes => [.. Find.All<ThrallWarrior>().Select(static thrall => thrall.Get<HealthComponent>()!)];

    private static HealthComponent Kinsman => Find.First<AllyFollower>()!.Get<HealthComponent>()!;

    public static TheoryData<string> AnsweringSkills => [.. Answers.Keys];

    [Theory]
    [MemberData(nameof(AnsweringSkills))]
    public void A_skill_answers_what_its_card_names(string id)
    {
        foreach (var has in (bool[])[false, true])
        {
            using Field field = new();
            foreach (var at in (Vector3[])[new(0, 0, 4), new(4, 0, 8), new(-8, 0, 14)]) field.Dummy(at, 1000);
            FighterTemplates.Kinsman.Spawn(field.Home + 9 * Vector3.UnitX, Quaternion.Identity).Get<AllyFollower>()!.Enabled = false;
            Game.Step();
            if (has) RewardChoice.From(BoonCatalog.ById(id)!).Grant(field.Hero);
            Answers[id].Happens(field);
            Assert.Equal(has, Answers[id].Follows(field));
        }
    }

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

    /// <summary>Strikes a dozen foes at once. A heavy blow usually gets weaker with each of them.</summary>
    private static void Reap(Field field)
    {
        for (var i = 0; i < 12; i++) field.Dummy(1.8f * Ground.Toward(10 * i - 55), 1000);
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Pass(1.5f);
    }

    private static void HitByArrow(Field field)
    {
        field.Hero.SetClass(HeroClass.Bowman);
        HeroEvents.For(field.Hero.Owner).RaiseHitLanded(Foes[0].Get<CombatTargetComponent>()!, 1, crit: false);
    }

    private static CombatTargetComponent Slain()
    {
        var victim = Foes[0].Get<CombatTargetComponent>()!;
        victim.Receiver.ForceKillAdministrative();
        return victim;
    }
}
