using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

/// <summary>What a hero's rolls, guard and smoke are worth at the right moment.</summary>
public sealed class DefenceTests
{
    [Theory]
    [InlineData(.3f, true)]
    [InlineData(.45f, false)]
    public void A_roll_just_before_a_blow_opens_a_counter_and_costs_nothing(float early, bool perfect)
    {
        using Field field = new();
        var thrall = FighterTemplates.Thrall.Spawn(field.Home + new Vector3(0, 0, 1.7f), Rotations.Look(-Vector3.UnitZ)).Get<ThrallWarrior>()!;
        thrall.Configure(1000, 12, 3.6f);
        field.Await(() => thrall.IsWindingUp && thrall.StrikeAt - Clock.Now <= early);
        field.Buttons.Press(new() { Dodge = true });
        Game.Step();
        Assert.Equal((perfect, perfect), (field.Hero.CounterWindowOpen, field.Hero.DodgeReady()));
        field.Pass(.25f);
        Assert.Equal(100, field.Hero.Health!.CurrentHealth);
    }

    [Theory]
    [InlineData(HeroClass.Swordsman, true)]
    [InlineData(HeroClass.Axeman, false)]
    public void Blows_push_a_hero_who_swings_unless_he_has_an_axe(HeroClass heroClass, bool pushed)
    {
        using Field field = new(heroClass);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.1f);
        Assert.Equal(pushed, Push() > .5f);
        field.Pass(2);
        Assert.True(Push() > .5f);

        float Push()
        {
            var before = field.Hero.Transform.Position.X;
            field.Hero.Get<KnockbackReceiver>()!.ApplyKnockback(Vector3.UnitX, 1);
            field.Pass(.2f);
            return field.Hero.Transform.Position.X - before;
        }
    }

    [Fact]
    public void A_guard_holds_until_the_stamina_is_used_up_and_then_only_softens_blows()
    {
        using Field field = new();
        var hero = field.Hero;
        var striker = field.Dummy(new(0, 0, 1.8f), 1000).Get<CombatTargetComponent>()!;
        field.Buttons.Guard(down: true);
        field.Pass(.3f);
        for (var blow = 0; blow < 10; blow++)
        {
            Assert.False(hero.GuardBroken);
            Land();
        }
        Assert.Equal((true, 100), (hero.GuardBroken, hero.Health!.CurrentHealth));
        Land();
        Assert.Equal(97, hero.Health.CurrentHealth, .01f);
        field.Buttons.Guard(down: false);
        Assert.InRange(field.Until(() => !hero.GuardBroken), 1, 3);

        void Land() => MeleeStrike.Land(striker, hero.Targetable!, striker.Position, -Vector3.UnitZ, new(12));
    }

    [Theory]
    [InlineData(100, 0, 80)]
    [InlineData(20, 0, 0)]
    [InlineData(0, 1, 0)]
    public void A_guard_that_is_turned_elsewhere_costs_twice_the_stamina(float before, float through, float after)
    {
        var (stamina, broken) = (before, false);
        Assert.Equal(through, GuardRules.Block(GuardResult.Block, BlowKind.Thrall, fromBehind: true, ref stamina, ref broken));
        Assert.Equal(after, stamina);
    }

    [Theory]
    [InlineData(HeroClass.Swordsman, 12)]
    [InlineData(HeroClass.Axeman, 0)]
    public void Only_a_large_shield_stops_what_no_other_guard_does(HeroClass heroClass, float wound)
    {
        using Field field = new(heroClass);
        var striker = field.Dummy(new(0, 0, 1.8f), 1000).Get<CombatTargetComponent>()!;
        field.Buttons.Guard(down: true);
        field.Pass(.3f);
        var before = field.Hero.Health!.CurrentHealth;
        MeleeStrike.Land(striker, field.Hero.Targetable!, striker.Position, -Vector3.UnitZ, new(12, IsUnblockable: true));
        Assert.Equal(wound, before - field.Hero.Health.CurrentHealth, .01f);
    }

    /// <summary>Smoke is ready again after 16 seconds. A kill from hiding saves more than a third of that.</summary>
    [Theory]
    [InlineData(30, true)]
    [InlineData(1e5f, false)]
    public void A_kill_from_hiding_brings_the_next_smoke_sooner(float health, bool kills)
    {
        using Field field = new(HeroClass.Abrek);
        var foe = field.Dummy(new(0, 0, 1.5f), health).Get<HealthComponent>()!;
        field.Buttons.Guard(down: true);
        field.Pass(.1f);
        Assert.True(field.Hero.IsConcealed);
        field.Buttons.Guard(down: false);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(1);
        Assert.Equal((kills, false), (foe.IsDead, field.Hero.IsConcealed));
        Assert.Equal(kills ? 14.9f - .35f * 16 : 14.9f, field.Hero.VanishReadyIn, .1f);
    }

    [Theory]
    [InlineData(0, 9, true)]
    [InlineData(1, 9, true)]
    [InlineData(0, 3, false)]
    [InlineData(0, 12, false)]
    [InlineData(4, 7, false)]
    public void An_arrow_goes_on_to_a_foe_who_stands_behind_its_victim(float x, float z, bool struck) =>
        Assert.Equal(struck, BowShot.InPierceLine(new(30, 0, -20), new(30, 0, -15), new(30 + x, 0, z - 20)));

    /// <summary>What a player can't parry costs him stamina, and a giant's blow the most.</summary>
    [Theory]
    [InlineData("thrall", false, 0)]
    [InlineData("thrall", true, 20)]
    [InlineData("blood-sworn", false, 0)]
    [InlineData("giant", false, 45)]
    public void A_fresh_guard_parries_only_light_blows_of_thralls(string whom, bool heavy, float stamina)
    {
        using Field field = new();
        Foe foe = whom == "giant" ? field.Giant(new(0, 0, 2)) : field.Dummy(new(0, 0, 2), 1000);
        foe.Enabled = false;
        if (whom == "blood-sworn") ((ThrallWarrior)foe).SetKind(FoeKind.BloodSworn);
        Game.Step();
        field.Buttons.Guard(down: true);
        field.Pass(.1f);
        MeleeStrike.Land(foe.Self, field.Hero.Targetable!, foe.Transform.Position, -Vector3.UnitZ, new(12, IsHeavy: heavy));
        Game.Step();
        Assert.Equal(100, field.Hero.Health!.CurrentHealth);
        Assert.Equal(stamina, 100 - 100 * field.Hero.StaminaFraction, .01f);
        Assert.Equal(stamina == 0, field.Hero.CounterWindowOpen);
        Assert.Equal(stamina == 0, foe is ThrallWarrior { IsStaggered: true });
    }

    [Fact]
    public void Two_heroes_who_lie_side_by_side_cannot_raise_each_other()
    {
        using Field field = new();
        var partner = FighterTemplates.Hero.Spawn(field.Home + Vector3.UnitX, Quaternion.Identity).Get<PlayerController>()!;
        field.Pass(.1f);
        foreach (var hero in (PlayerController[])[field.Hero, partner]) hero.Health!.SetCurrentAndMaxHealth(0, 100);
        field.Pass(4);
        Assert.True(field.Hero.IsDead && partner.IsDead);
    }

    /// <summary>The partner must stay with him, and what he has done is lost when he goes away.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(4, false)]
    public void A_fallen_hero_is_raised_by_a_partner_who_stands_beside_him(float away, bool rises)
    {
        using Field field = new();
        var partner = Scenes.FighterTemplates.Hero.Spawn(field.Home + new Vector3(away, 0, 0), Quaternion.Identity).Get<PlayerController>()!;
        partner.CommandSource = null;
        field.Pass(.1f);
        field.Hero.Health!.SetCurrentAndMaxHealth(0, 100);
        field.Pass(2);
        Assert.Equal(rises ? .66f : 0, field.Hero.KinReviveProgress, .03f);
        partner.Transform.Position = field.Home + new Vector3(9, 0, 0);
        field.Pass(1.2f);
        Assert.Equal((0, true), (field.Hero.KinReviveProgress, field.Hero.IsDead));
        partner.Transform.Position = field.Home + new Vector3(away, 0, 0);
        Assert.Equal(rises ? 3 : float.PositiveInfinity, field.Until(() => !field.Hero.IsDead, 5), .05f);
        Assert.Equal(rises ? 50 : 0, field.Hero.Health.CurrentHealth);
    }
}
