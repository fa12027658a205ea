using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class HeroTests
{
    [Fact]
    public void A_full_stick_covers_thirteen_metres_in_two_seconds()
    {
        using Field field = new();
        var from = field.Hero.Transform.Position;
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(2);
        Assert.Equal(13, field.Hero.Transform.Position.Z - from.Z, .1f);
    }

    [Fact]
    public void A_light_blow_takes_its_due_and_the_second_fells_a_thrall()
    {
        using Field field = new();
        var thrall = field.Dummy(new(0, 0, 1.8f), 33.6f);
        var health = thrall.Get<HealthComponent>()!;
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.6f);
        Assert.Equal(3.7f, health.CurrentHealth, .05f);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.6f);
        Assert.True(health.IsDead);
    }

    [Fact]
    public void A_full_charge_hits_nearly_twice_as_hard()
    {
        float Blow(float held)
        {
            using Field field = new();
            var health = field.Dummy(new(0, 0, 2), 10000).Get<HealthComponent>()!;
            field.Buttons.Press(new() { HeavyAttack = true });
            field.Buttons.Hold(held > 0);
            field.Pass(held);
            field.Buttons.Hold(down: false);
            field.Pass(1.5f);
            return 10000 - health.CurrentHealth;
        }

        Assert.Equal(1.8f, Blow(2) / Blow(0), .01f);
    }

    [Theory]
    [InlineData(.1f, 0, 0)]
    [InlineData(.2f, 0, 10)]
    [InlineData(.1f, 0, 0, 60)]
    [InlineData(.2f, 0, 10, 60)]
    public void A_fresh_guard_parries_and_an_older_one_blocks(float early, float wound, float stamina, int days = 0)
    {
        using Field field = new(days: days);
        var striker = field.Dummy(new(0, 0, 1.8f), 1000).Get<CombatTargetComponent>()!;
        field.Buttons.Guard(down: true);
        field.Pass(early);
        var (health, hero) = (field.Hero.Health!, field.Hero);
        var before = health.CurrentHealth;
        MeleeStrike.Land(striker, hero.Targetable!, striker.Position, -Vector3.UnitZ, new(12, Knockback: 1));
        Game.Step();
        Assert.Equal(wound, before - health.CurrentHealth, .01f);
        Assert.Equal(stamina, (1 - hero.StaminaFraction) * hero.MaxStamina, .01f);
        Assert.Equal(stamina == 0, hero.CounterWindowOpen);
        Assert.True(hero.Get<KnockbackReceiver>()!.LastHitTime < 0);
    }

    [Fact]
    public void Stamina_comes_back_more_slowly_behind_a_raised_guard()
    {
        float Recovered(bool guarding)
        {
            using Field field = new();
            var striker = field.Dummy(new(0, 0, 1.8f), 1000).Get<CombatTargetComponent>()!;
            field.Buttons.Guard(down: true);
            field.Pass(.3f);
            for (var blow = 0; blow < 5; blow++) MeleeStrike.Land(striker, field.Hero.Targetable!, striker.Position, -Vector3.UnitZ, new(12));
            field.Buttons.Guard(guarding);
            field.Pass(.5f);
            var spent = field.Hero.StaminaFraction;
            Assert.Equal(.5f, spent, .01f);
            field.Pass(1.3f);
            return field.Hero.StaminaFraction - spent;
        }

        Assert.InRange(Recovered(guarding: true), .05f, Recovered(guarding: false) / 2);
    }

    /// <summary>A single charge has to recharge after a roll; two allow two rolls in a row.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    public void Rolls_cost_charges(int charges, int rolls)
    {
        using Field field = new();
        field.Hero.Stats.DodgeCharges = charges;
        var rolled = 0;
        field.Hero.OnDodge += () => rolled++;
        for (var press = 0; press < 3; press++)
        {
            field.Buttons.Press(new() { Dodge = true });
            field.Pass(.27f);
        }
        Assert.Equal(rolls, rolled);
    }

    /// <summary>
    /// Of two keys that a player presses together, one arrives first. If it was that of the roll, the hero rolled into the foe from whom he was to
    /// get away.
    /// </summary>
    [Theory]
    [InlineData(.03f, true)]
    [InlineData(.1f, false)]
    public void A_roll_takes_a_direction_that_comes_right_after_it(float later, bool takes)
    {
        using Field field = new();
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(later);
        field.Buttons.Move(-Vector2.UnitY);
        field.Pass(.1f);
        Assert.True(field.Hero.IsDodging);
        Assert.Equal(takes ? -1 : 1, field.Hero.Transform.Forward.Z, .01f);
    }

    /// <summary>A dodge is shorter than the time in which it counts as perfect, and a giant's legs stop it.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman)]
    [InlineData(HeroClass.Axeman)]
    [InlineData(HeroClass.Abrek)]
    public void A_blow_never_lands_on_a_hero_who_dodged_it_perfectly(HeroClass heroClass)
    {
        using Field field = new(heroClass);
        var giant = field.Giant(new(0, 0, 2));
        var slipped = 0;
        field.Hero.Events.PerfectDodged += () => slipped++;
        field.Await(() => giant.IsWindingUp && giant.StrikeAt - Clock.Now < .34f);
        field.Buttons.Move(Vector2.UnitY);
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(.05f);
        Assert.Equal(1, slipped);
        field.Await(() => !giant.Busy);
        Assert.Equal(field.Hero.Health!.MaxHealth, field.Hero.Health.CurrentHealth);
        Assert.Equal(0, HeroProtection.For(field.Hero.Owner).Evasion);
    }

    /// <summary>A roll in the last moment kept an abrek safe from all other foes for .4 s after its end.</summary>
    [Fact]
    public void A_perfect_dodge_protects_a_hero_only_until_the_blow_has_landed()
    {
        using Field field = new(HeroClass.Abrek);
        var giant = field.Giant(new(0, 0, 2));
        field.Await(() => giant.IsWindingUp && giant.StrikeAt - Clock.Now < .05f);
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(.1f);
        Assert.Equal((true, 1), (field.Hero.CounterWindowOpen, field.Hero.Protection.Evasion));
        field.Pass(.2f);
        Assert.Equal(0, field.Hero.Protection.Evasion);
    }

    /// <summary>A player who joins late may hear of the fire on a blade before he knows the hero's class.</summary>
    [Fact]
    public void A_blade_burns_on_in_the_hand_of_another_class()
    {
        using Field field = new();
        BladeFx.SetFlags(field.Hero, BladeFx.Fire);
        field.Hero.SetClass(HeroClass.Axeman);
        field.Pass(.1f);
        Assert.NotNull(field.Hero.Transform.Descendant("BladeFx"));
    }

    /// <summary>Who had been an axeman before, if only on the title screen, kept his blade low as if a shield covered him.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman)]
    [InlineData(HeroClass.Bowman)]
    public void A_hero_without_a_shield_raises_his_weapon_to_guard_whatever_he_was_before(HeroClass heroClass)
    {
        using Field field = new(HeroClass.Axeman);
        field.Hero.SetClass(heroClass);
        field.Pass(1);
        var hand = field.Hero.Transform.Descendant("RightHand")!;
        var low = hand.Position.Y;
        field.Buttons.Guard(down: true);
        field.Pass(.5f);
        Assert.True(hand.Position.Y > low + .2f);
    }

    /// <summary>A touchpad's click begins and ends between two frames, and a slow machine has long frames.</summary>
    [Fact]
    public void Every_click_strikes_however_short()
    {
        using Field field = new();
        KeyboardCommandSource source = new();
        var strikes = 0;
        for (var frame = 0; frame < 6; frame++)
        {
            if (frame is 1 or 2 or 4)
            {
                Input.Press(Key.MouseLeft, true);
                Input.Press(Key.MouseLeft, false);
            }
            Game.Step();
            if (source.ReadCommands().LightAttack) strikes++;
        }
        Assert.Equal(3, strikes);
    }

    /// <summary>A hero would cry out on the title screen, and skills that answer wounds would be used up.</summary>
    [Fact]
    public void A_class_or_boon_that_lowers_the_maximum_health_is_no_wound()
    {
        using Field field = new();
        List<float> wounds = [];
        field.Hero.Events.Wounded += wounds.Add;
        field.Hero.SetClass(HeroClass.Abrek);
        field.Hero.SetClass(HeroClass.Swordsman);
        Assert.Equal(100, field.Hero.Health!.MaxHealth, .01f);
        field.Hero.SetClass(HeroClass.Abrek);
        RewardChoice.From(BoonCatalog.ById("lone_wolfs_oath")!).Grant(field.Hero);
        Assert.True(field.Hero.Health!.CurrentHealth < 60);
        Assert.Empty(wounds);
    }

    [Fact]
    public void A_hero_rises_high_in_a_leap_and_lands_without_a_jump()
    {
        using Field field = new();
        field.Hero.Add<MountainLeapAbility>();
        field.Buttons.UseAbility();
        var figure = field.Hero.Transform.Child("Visual")!;
        float before = 0, highest = 0;
        for (var frame = 0; frame < 60; frame++)
        {
            Game.Step();
            Assert.InRange(figure.LocalPosition.Y, MathF.Max(before - .5f, 0), before + .5f);
            before = figure.LocalPosition.Y;
            highest = MathF.Max(highest, before);
        }
        Assert.InRange(highest, 2, 3);
        Assert.Equal(0, before);
    }

    /// <summary>These are the keys that the README names. A number is a slot of the ability bar.</summary>
    [Fact]
    public void Every_key_gives_the_command_that_players_are_told()
    {
        KeyboardCommandSource source = new();
        using Field field = new();
        (Key Key, string Does)[] keys =
        [
            (Key.MouseLeft, "light"), (Key.J, "light"), (Key.K, "heavy"), (Key.MouseRight, "guard"), (Key.LeftControl, "guard"),
            (Key.Space, "roll"), (Key.LeftShift, "roll"), (Key.MouseMiddle, "lock"), (Key.Tab, "next"),
            (Key.W, "ahead"), (Key.A, "left"), (Key.S, "back"), (Key.D, "right"), (Key.Q, "turn left"), (Key.E, "turn right"),
            (Key.F, "0"), (Key.G, "1"), (Key.V, "2"), (Key.R, "3"), (Key.T, "4"), (Key.C, "5"),
        ];
        Assert.Equal(keys, keys.Select(key => (key.Key, Tap(key.Key))));

        string Tap(Key key)
        {
            HashSet<string> does = [];
            for (var frame = 0; frame < 12; frame++)
            {
                if (frame is 2 or 6) Input.Press(key, frame == 2);
                Game.Step();
                does.UnionWith(Names(source.ReadCommands()));
            }
            return string.Join(", ", does);
        }

        static IEnumerable<string> Names(PlayerCommands commands)
        {
            if (commands.LightAttack) yield return "light";
            if (commands.HeavyAttack) yield return "heavy";
            if (commands.Guard) yield return "guard";
            if (commands.Dodge) yield return "roll";
            if (commands.ToggleLockOn) yield return "lock";
            if (commands.CycleTarget) yield return "next";
            if (commands.Move.Y != 0) yield return commands.Move.Y > 0 ? "ahead" : "back";
            if (commands.Move.X != 0) yield return commands.Move.X > 0 ? "right" : "left";
            if (commands.CameraYawDelta != 0) yield return commands.CameraYawDelta > 0 ? "turn right" : "turn left";
            for (var slot = 0; slot < AbilityBar.SlotCount; slot++)
                if (commands.AbilityPressed(slot)) yield return $"{slot}";
        }
    }

    /// <summary>A drawn bow strikes harder, and only a fully drawn one sends an arrow on through its victim.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1.2f, false)]
    [InlineData(3, true)]
    public void An_arrow_strikes_as_hard_as_the_bow_was_drawn(float held, bool pierces)
    {
        var (quick, _) = Shoot(0);
        var (drawn, behind) = Shoot(held);
        Assert.Equal((held > 0, pierces), (drawn > 1.2f * quick, behind > 0));
        Assert.True(!pierces || drawn > 2 * quick && behind < drawn);

        static (float Struck, float Behind) Shoot(float held)
        {
            using Field field = new(HeroClass.Bowman);
            field.Hero.Stats.ArrowPierce = true;
            Foes.ThrallWarrior[] foes = [field.Dummy(new(0, 0, 7), 1000), field.Dummy(new(0, 0, 10), 1000)];
            field.Buttons.Press(new() { LightAttack = held == 0, HeavyAttack = held > 0 });
            field.Buttons.Hold(held > 0);
            field.Pass(held);
            field.Buttons.Hold(down: false);
            field.Pass(2);
            return (1000 - foes[0].Health!.CurrentHealth, 1000 - foes[1].Health!.CurrentHealth);
        }
    }

    /// <summary>On a touch screen one tap raises the guard until the next one.</summary>
    [Fact]
    public void A_tap_behind_a_lasting_guard_shoves_and_the_next_one_strikes()
    {
        GuardToggle guard = new();
        Assert.Equal(GuardToggle.Attack.Light, guard.AttackTap(0));
        guard.Tap();
        Assert.Equal((GuardToggle.Attack.Push, true), (guard.AttackTap(1), guard.On));
        Assert.Equal((GuardToggle.Attack.Swallowed, true), (guard.AttackTap(1.4), guard.On));
        Assert.Equal(GuardToggle.Attack.Push, guard.AttackTap(1.6));
        Assert.Equal((GuardToggle.Attack.FollowUpLight, false), (guard.AttackTap(1.8), guard.On));
        guard.Tap();
        Assert.Equal(GuardToggle.Attack.Push, guard.AttackTap(1.9));
        guard.Tap();
        Assert.Equal(GuardToggle.Attack.Light, guard.AttackTap(2.1));
    }

    /// <summary>A player who pauses begins anew.</summary>
    [Fact]
    public void The_third_of_three_quick_blows_hurts_most_and_throws_the_foe_back()
    {
        using Field field = new();
        var foe = field.Dummy(new(0, 0, 1.6f), 1000);
        var blows = Enumerable.Range(0, 4).Select(blow =>
        {
            if (blow == 3) field.Pass(1.2f);
            foe.Transform.Position = field.Hero.Transform.Position + 1.6f * Vector3.UnitZ;
            var (from, health) = (foe.Transform.Position, foe.Health!.CurrentHealth);
            field.Buttons.Press(new() { LightAttack = true });
            field.Pass(.45f);
            return (Hurt: health - foe.Health.CurrentHealth, Thrown: Ground.Distance(from, foe.Transform.Position));
        }).ToArray();
        Assert.True(blows[0].Hurt > 0 && blows[1].Hurt > blows[0].Hurt && blows[2].Hurt > blows[1].Hurt);
        Assert.True(blows[2].Thrown > 2 * blows[1].Thrown);
        Assert.Equal(blows[0].Hurt, blows[3].Hurt, .01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_heavy_blow_knocks_over_a_brazier(bool heavy)
    {
        using Field field = new();
        new SceneObject("Brazier") { Transform = { Position = field.Home + new Vector3(0, 0, 3) } }.Add<Brazier>();
        field.Buttons.Press(new() { LightAttack = !heavy, HeavyAttack = heavy });
        field.Pass(1.5f);
        Assert.Equal(heavy, Brazier.Fallen().Any());
    }

    [Fact]
    public void A_roll_is_equally_long_whether_the_stick_is_held_or_not()
    {
        Assert.Equal(Roll(default), Roll(Vector2.UnitY), .3f);

        static float Roll(Vector2 stick)
        {
            using Field field = new();
            field.Buttons.Move(stick);
            field.Buttons.Press(new() { Dodge = true });
            Game.Step();
            var from = field.Hero.Transform.Position;
            field.Await(() => !field.Hero.IsDodging);
            return Ground.Distance(from, field.Hero.Transform.Position);
        }
    }
}
