using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Boons;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Rig;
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

    /// <summary>At this distance the hero has no room for a step forward, but his blade must still hit.</summary>
    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(false, true, 0)]
    [InlineData(true, false, 0)]
    [InlineData(true, true, 45)]
    public void A_blow_hits_the_closest_foe(bool heavy, bool counter, float aside)
    {
        using Field field = new();
        var at = Vector3.Transform(new(0, 0, .82f), Rotations.About(Vector3.UnitY, aside));
        var health = field.Dummy(at, 1000).Get<HealthComponent>()!;
        field.Dummy(new(0, 0, 1.9f), 1000);
        if (counter) field.Hero.GrantCounterWindow(2);
        field.Buttons.Press(new() { LightAttack = !heavy, HeavyAttack = heavy });
        field.Pass(1);
        Assert.True(health.CurrentHealth < 1000);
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
        MeleeStrike.Land(striker, hero.Targetable!, striker.Position, -Vector3.UnitZ, 12, knockback: 1);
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
            for (var blow = 0; blow < 5; blow++) MeleeStrike.Land(striker, field.Hero.Targetable!, striker.Position, -Vector3.UnitZ, 12);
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
        field.Hero.Stats!.DodgeCharges = charges;
        var rolled = 0;
        field.Hero.OnDodge += () => rolled++;
        for (var press = 0; press < 3; press++)
        {
            field.Buttons.Press(new() { Dodge = true });
            field.Pass(.27f);
        }
        Assert.Equal(rolls, rolled);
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
        field.Until(() => giant.IsWindingUp && giant.StrikeAt - Clock.Now < .34f);
        field.Buttons.Move(Vector2.UnitY);
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(.05f);
        Assert.Equal(1, slipped);
        field.Until(() => !giant.Busy);
        Assert.Equal(field.Hero.Health!.MaxHealth, field.Hero.Health.CurrentHealth);
        Assert.Equal(0, HeroProtection.For(field.Hero.Owner).Evasion);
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
        PlayerCommands leap = default;
        leap.PressAbility(0);
        field.Buttons.Press(leap);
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

    /// <summary>The expected seconds are those that heroes have always needed at 60 frames a second.</summary>
    [Theory]
    [InlineData(HeroClass.Abrek, false, .327f)]
    [InlineData(HeroClass.Abrek, true, .683f)]
    [InlineData(HeroClass.Swordsman, true, 1.178f)]
    [InlineData(HeroClass.Bowman, false, 1.133f)]
    [InlineData(HeroClass.Abrek, false, .327f, 60)]
    public void Blows_follow_each_other_equally_fast_on_every_screen(HeroClass heroClass, bool heavy, float seconds, int days = 0)
    {
        foreach (var framesPerSecond in (int[])[30, 60, 144])
        {
            using Field field = new(heroClass, days);
            field.Dummy(new(0, 0, 1.5f), 100000).Get<KnockbackReceiver>()!.SetMassFactor(0);
            List<double> blows = [];
            field.Hero.OnDamageDealt += (_, _) => blows.Add(Clock.Now);
            PlayerCommands press = new() { LightAttack = !heavy, HeavyAttack = heavy };
            // An abrek has only six knives.
            During(heavy && heroClass == HeroClass.Abrek ? 4 : 15, framesPerSecond, () => field.Buttons.Press(press));
            Assert.Equal(seconds, (blows[^1] - blows[0]) / (blows.Count - 1), .01f);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void An_arrow_flies_equally_fast_on_every_screen(int framesPerSecond)
    {
        using Field field = new(HeroClass.Bowman);
        field.Dummy(new(0, 0, 20), 1000);
        var (loosed, struck) = (0.0, 0.0);
        field.Hero.OnDamageDealt += (_, _) => struck = Clock.Now;
        field.Buttons.Press(new() { LightAttack = true });
        During(2, framesPerSecond, () =>
        {
            if (loosed == 0 && Find.First<Arrow>() != null) loosed = Clock.Now;
        });
        Assert.Equal(.52f, struck - loosed, .05f);
    }

    [Theory]
    [InlineData(390)]
    [InlineData(1000)]
    public void A_blade_leaves_an_equally_long_streak_on_fast_screens(int framesPerSecond)
    {
        Assert.Equal(1, Streak(framesPerSecond) / Streak(60), .1f);

        static float Streak(int framesPerSecond)
        {
            using Field field = new();
            var streak = Find.All<MeshRenderer>().Single(static shown => shown.Name == "WeaponTrail");
            field.Buttons.Press(new() { HeavyAttack = true });
            var longest = 0f;
            During(1.2f, framesPerSecond, () =>
            {
                if (!streak.Enabled) return;
                var (edge, length) = (streak.Mesh!.Positions, 0f);
                for (var i = 3; i < edge.Length; i += 2) length += Vector3.Distance(edge[i], edge[i - 2]);
                longest = MathF.Max(longest, length);
            });
            return longest;
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_roll_leads_on_into_a_run(int framesPerSecond)
    {
        using Field field = new();
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(.1f);
        field.Buttons.Press(new() { Dodge = true });
        var (at, slowest) = (field.Hero.Transform.Position, float.PositiveInfinity);
        During(.6f, framesPerSecond, () =>
        {
            slowest = MathF.Min(slowest, Vector3.Distance(at, field.Hero.Transform.Position) * framesPerSecond);
            at = field.Hero.Transform.Position;
        });
        Assert.Equal(6.5f, slowest, .1f);
    }

    /// <summary>On a busy machine one frame may take three times as long as another.</summary>
    [Fact]
    public void A_heros_walk_stays_even_when_frame_times_vary()
    {
        using Field field = new();
        var rig = field.Hero.Get<RigAnimator>()!;
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(1);
        var rhythm = rig.Cadence;
        foreach (var length in (float[])[.024f, .007f, .007f, .024f, .007f, .007f])
        {
            Clock.FixedFrameSeconds = length;
            Game.Step();
            Assert.Equal(rhythm, rig.Cadence, .1f);
        }
        Clock.FixedFrameSeconds = 1 / 60f;
    }

    /// <summary>A player must see his press in the frame that follows it.</summary>
    [Fact]
    public void A_press_shows_in_the_very_next_frame()
    {
        using Field field = new();
        field.Buttons.Press(new() { LightAttack = true });
        Game.Step();
        Assert.True(field.Hero.IsAttacking);
        field.Pass(1);
        field.Buttons.Press(new() { Dodge = true });
        Game.Step();
        Assert.True(field.Hero.IsDodging);
    }

    /// <summary>Runs an action after every frame, for some seconds at another frame rate.</summary>
    private static void During(float seconds, int framesPerSecond, Action each)
    {
        var usual = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = 1f / framesPerSecond;
        for (var frame = 0; frame < seconds * framesPerSecond; frame++)
        {
            Game.Step();
            each();
        }
        Clock.FixedFrameSeconds = usual;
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
            field.Hero.Stats!.ArrowPierce = true;
            Foes.ThrallWarrior[] foes = [field.Dummy(new(0, 0, 7), 1000), field.Dummy(new(0, 0, 10), 1000)];
            field.Buttons.Press(new() { LightAttack = held == 0, HeavyAttack = held > 0 });
            field.Buttons.Hold(held > 0);
            field.Pass(held);
            field.Buttons.Hold(down: false);
            field.Pass(2);
            return (1000 - foes[0].Health!.CurrentHealth, 1000 - foes[1].Health!.CurrentHealth);
        }
    }

    /// <summary>A large shield strikes as well, and rocks even giants.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, "thrall", 1.2f, false)]
    [InlineData(HeroClass.Swordsman, "blood-sworn", 0, false)]
    [InlineData(HeroClass.Swordsman, "thrall behind", 0, false)]
    [InlineData(HeroClass.Axeman, "thrall", 3.6f, true)]
    [InlineData(HeroClass.Axeman, "blood-sworn", 3.6f, true)]
    public void A_shove_moves_the_foes_in_front_of_the_guard(HeroClass heroClass, string whom, float metres, bool hurts)
    {
        using Field field = new(heroClass);
        var thrall = field.Dummy(new(0, 0, whom == "thrall behind" ? -1.8f : 1.8f), 1000);
        // He would turn to a foe who is the only one.
        if (whom == "thrall behind") field.Dummy(new(0, 0, 1.2f), 1000);
        if (whom == "blood-sworn") thrall.SetKind(Foes.FoeKind.BloodSworn);
        var (from, health) = (thrall.Transform.Position, thrall.Health!.CurrentHealth);
        field.Buttons.Guard(down: true);
        field.Pass(.3f);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.1f);
        Assert.InRange(field.Hero.StaminaFraction, .7f, .9f);
        field.Pass(1.4f);
        Assert.Equal(metres, Ground.Distance(from, thrall.Transform.Position), .35f);
        Assert.Equal(hurts, thrall.Health.CurrentHealth < health);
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

    /// <summary>Without a lock the hero turns to whoever is nearest.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, 2)]
    [InlineData(HeroClass.Bowman, 9)]
    public void A_hero_strikes_the_foe_whom_he_has_locked_on_to(HeroClass heroClass, float distance)
    {
        foreach (var locks in (bool[])[false, true])
        {
            using Field field = new(heroClass);
            var (far, near) = (field.Dummy(distance * Ground.Toward(45), 1000), field.Dummy(1.6f * Ground.Toward(-45), 1000));
            if (locks) field.Hero.LockedTarget = far.Self;
            field.Buttons.Press(new() { LightAttack = true });
            field.Pass(2);
            Assert.Equal((locks, !locks), (far.Health!.CurrentHealth < 1000, near.Health!.CurrentHealth < 1000));
        }
    }

    [Fact]
    public void The_view_turns_to_the_foe_whom_a_hero_has_locked_on_to()
    {
        using Field field = new();
        field.Hero.LockedTarget = field.Dummy(8 * Ground.Toward(100), 100).Self;
        field.Pass(2);
        Assert.Equal(100, field.Hero.CameraYaw, 1f);
    }

    /// <summary>The hero turns to a foe at his side, even if he first has to step towards him.</summary>
    [Theory]
    [InlineData(false, 2.6f, 45, true)]
    [InlineData(true, 3.4f, 45, true)]
    [InlineData(false, 1.5f, 120, false)]
    [InlineData(true, 1.5f, 120, false)]
    public void A_blow_reaches_a_foe_at_the_heros_side_but_none_at_his_back(bool heavy, float distance, float aside, bool struck)
    {
        using Field field = new();
        var foe = field.Dummy(distance * Ground.Toward(aside), 1000);
        field.Buttons.Press(new() { LightAttack = !heavy, HeavyAttack = heavy });
        field.Pass(1.5f);
        Assert.Equal(struck, foe.Health!.CurrentHealth < 1000);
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
            field.Until(() => !field.Hero.IsDodging);
            return Ground.Distance(from, field.Hero.Transform.Position);
        }
    }

    /// <summary>The host chooses a guest's targets for him, and can only work out what that player sees.</summary>
    [Fact]
    public void A_host_knows_which_foes_a_guest_sees()
    {
        using Field field = new();
        SceneObject view = new("View") { Tag = Camera.MainTag };
        view.Add<Camera>().Aspect = 16f / 9;
        view.Add<ThirdPersonCamera>().SetTarget(field.Hero);
        var foe = field.Dummy(new(0, 0, 5), 100);
        field.Pass(1);
        var (seen, wrong) = (0, 0);
        foreach (var distance in (float[])[4, 9, 18])
            for (var degrees = 0; degrees < 360; degrees += 5)
            {
                foe.Transform.Position = field.Home + distance * Ground.Toward(degrees);
                field.Hero.ViewOwnedRemotely = false;
                var sees = field.Hero.OnScreen(foe.Self!);
                field.Hero.ViewOwnedRemotely = true;
                if (sees) seen++;
                if (field.Hero.OnScreen(foe.Self!) != sees) wrong++;
            }
        Assert.InRange(seen, 30, 150);
        Assert.InRange(wrong, 0, seen / 10);
    }

    /// <summary>How far away the foe stands, or 0 for none, and how far the hero steps to strike.</summary>
    [Theory]
    [InlineData(1.3f, 0)]
    [InlineData(2.2f, .65f)]
    [InlineData(2.9f, 1)]
    [InlineData(0, .45f)]
    public void A_hero_steps_as_near_as_his_blade_needs(float distance, float step)
    {
        using Field field = new();
        if (distance > 0) field.Dummy(new(0, 0, distance), 1000);
        field.Buttons.Press(new() { LightAttack = true });
        field.Pass(.5f);
        Assert.Equal(step, Ground.Distance(field.Home, field.Hero.Transform.Position), .1f);
    }
}
