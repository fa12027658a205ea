using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Abilities;
using Roguelike.Developer;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Run;
using Roguelike.Skills;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class AmbusherTests
{
    [Fact]
    public void An_ambusher_hides_for_six_seconds_appears_for_one_and_then_pins_the_hero()
    {
        using Field field = new();
        var (he, target) = Stalk(field);
        Assert.False(target.IsHostileTo(field.Hero.Targetable!.Team));
        Assert.Equal(6, field.Until(() => target.IsHostileTo(field.Hero.Targetable!.Team)), .1f);
        Assert.Null(AbrekAmbusher.Pinning);
        Assert.Equal(1.35f, field.Until(() => AbrekAmbusher.Pinning == target), .05f);
        Assert.True(AbrekAmbusher.HoldsOffKin(target));

        var stood = field.Hero.Transform.Position;
        field.Buttons.Move(Vector2.UnitY);
        field.Pass(1);
        Assert.True(Vector3.Distance(stood, field.Hero.Transform.Position) < .1f, "Who is pinned can't walk.");
        Assert.True(field.Hero.Transform.Child("Visual")!.Forward.Y > .9f, "He lies on his back.");
        Assert.Equal(5, 1 + field.Until(() => AbrekAmbusher.Pinning == null), .1f);
        // Nine for the landing, then nine stabs.
        Assert.Equal(100 - 9 - 9 * 3.75f, field.Hero.Health!.CurrentHealth, .01f);
        field.Pass(.5f);
        Assert.True(Vector3.Distance(stood, field.Hero.Transform.Position) > 1, "He has his commands back.");
        field.Await(() => he == null);
    }

    [Fact]
    public void An_ambusher_comes_from_afar_and_runs_off_after_his_attack()
    {
        using Field field = new();
        var (he, target) = Stalk(field, distance: 28);
        field.Await(() => AbrekAmbusher.Pinning == target, 20);
        target.Receiver.ApplyDamage(new(1));
        var away = 0f;
        field.Await(() =>
        {
            if (he != null) away = Ground.Distance(he.Transform.Position, field.Home);
            return he == null;
        });
        Assert.InRange(away, 10, 40);
    }

    [Theory]
    [InlineData("struggle", true)]
    [InlineData("strike him off", true)]
    [InlineData("strike him before he leaps", false)]
    [InlineData("roll", false)]
    public void An_ambushers_attack_can_be_escaped_at_every_stage(string way, bool pinned)
    {
        using Field field = new();
        var (he, target) = Stalk(field);
        field.Await(() => target.IsHostileTo(field.Hero.Targetable!.Team));
        if (way == "strike him before he leaps") target.Receiver.ApplyDamage(new(1));
        if (way == "roll")
        {
            field.Await(() => AbrekAmbusher.PounceLandingOn(field.Hero));
            field.Buttons.Press(new() { Dodge = true });
        }
        Assert.Equal(pinned, float.IsFinite(field.Until(() => AbrekAmbusher.Pinning == target, 2)));
        if (!pinned) return;
        if (way == "strike him off") target.Receiver.ApplyDamage(new(1));
        var free = field.Until(() =>
        {
            if (way == "struggle") field.Buttons.Press(new() { LightAttack = true });
            return AbrekAmbusher.Pinning == null;
        });
        Assert.InRange(free, 0, way == "struggle" ? 2 : .1f);
    }

    /// <summary>Everything that the hero does, or is about to do, must end when he is thrown down.</summary>
    [Fact]
    public void A_hero_pinned_by_an_ambusher_stops_all_actions_and_gets_up_afterwards()
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        field.Hero.Add<MountainLeapAbility>();
        field.Await(() => AbrekAmbusher.PounceLandingOn(field.Hero));
        field.Pass(.25f);
        field.Buttons.Press(new() { HeavyAttack = true });
        field.Await(() => AbrekAmbusher.Pinning == target);
        Assert.False(field.Hero.IsAttacking);
        field.Pass(1);
        target.Receiver.ApplyDamage(new(1));
        // The hero is still getting up when he leaps.
        field.Pass(.3f);
        field.Buttons.UseAbility();
        field.Pass(3);
        Assert.Equal(default, field.Hero.Transform.Child("Visual")!.LocalPosition);
    }

    /// <summary>
    /// The ambusher comes from behind, so both ways around to him are equally far. The figure of a hero who stood still once leapt from one to the
    /// other as he fell.
    /// </summary>
    [Fact]
    public void A_hero_whom_an_ambusher_throws_down_falls_one_way_around()
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        var hero = field.Hero.Transform;
        field.Await(() => AbrekAmbusher.Pinning == target);
        var figure = hero.Child("Visual")!;
        var pointed = figure.Rotation;
        for (var i = 0; i < 15; i++)
        {
            hero.Rotation = Rotations.About(Vector3.UnitY, i % 2 == 0 ? .1f : -.1f);
            Game.Step();
            Assert.InRange(Rotations.Between(pointed, figure.Rotation), 0, 60);
            pointed = figure.Rotation;
        }
    }

    /// <summary>He lies with his feet to the ambusher, and may turn away from him either way as he rises.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_hero_who_turns_while_he_gets_up_does_not_spin(int way)
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        var hero = field.Hero.Transform;
        field.Await(() => AbrekAmbusher.Pinning == target);
        hero.Rotation = Rotations.About(Vector3.UnitY, -50 * way) * hero.Rotation;
        field.Pass(1);
        target.Receiver.ApplyDamage(new(1));
        var figure = hero.Child("Visual")!;
        var pointed = figure.Right;
        for (var i = 0; i < 20; i++)
        {
            hero.Rotation = Rotations.About(Vector3.UnitY, 10 * way) * hero.Rotation;
            Game.Step();
            var turned = Angles.Between(pointed, figure.Right);
            Assert.True(turned < 40, $"he turns by {turned:0} degrees at once");
            pointed = figure.Right;
        }
    }

    /// <summary>He already lies with his face to where he runs, but once turned all around on his way up.</summary>
    [Theory]
    [InlineData(.5f)]
    [InlineData(-.5f)]
    public void A_freed_hero_who_runs_at_the_ambusher_hardly_turns(float aside)
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        field.Await(() => AbrekAmbusher.Pinning == target);
        field.Pass(.5f);
        target.Receiver.ApplyDamage(new(1));
        field.Buttons.Move(new(aside, -.87f));
        var figure = field.Hero.Transform.Child("Visual")!;
        Game.Step();
        var (pointed, turned) = (figure.Right, 0f);
        for (var i = 0; i < 50; i++)
        {
            Game.Step();
            turned += Angles.Between(pointed, figure.Right);
            pointed = figure.Right;
        }
        Assert.InRange(turned, 0, 120);
    }

    [Fact]
    public void A_hero_who_dies_under_an_ambusher_stays_down_until_he_is_revived()
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        var hero = field.Hero;
        field.Await(() => AbrekAmbusher.Pinning == target);
        field.Pass(.3f);
        hero.Health!.SetCurrentAndMaxHealth(2, 100);
        field.Await(() => hero.Health.IsDead);
        var head = hero.Transform.Child("Visual")!.Descendant("Head")!;
        Assert.True(float.IsPositiveInfinity(field.Until(() => head.Position.Y > .5f, 2)), "He gets up once more.");
        hero.ReviveIfDowned(1, "test");
        Assert.InRange(field.Until(() => head.Position.Y > 1.3f), 0, 1);
    }

    [Fact]
    public void A_pinned_hero_who_cheats_death_is_free()
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        field.Await(() => AbrekAmbusher.Pinning == target);
        field.Hero.Stats.HasSecondWind = field.Hero.Stats.SecondWindCharged = true;
        field.Hero.Health!.SetCurrentAndMaxHealth(2, 100);
        field.Pass(3);
        Assert.Equal(1, field.Hero.Health.CurrentHealth);
    }

    [Fact]
    public void An_ambushers_death_names_his_victim_and_frees_him()
    {
        using Field field = new();
        var (_, target) = Stalk(field);
        (PlayerController? Prey, bool Pouncing) told = default;
        void Hear(PlayerController? prey, CombatTargetComponent? killer, bool pouncing) => told = (prey, pouncing);
        AbrekAmbusher.Slain += Hear;
        field.Await(() => AbrekAmbusher.Pinning == target);
        target.Receiver.ApplyDamage(new(1000));
        AbrekAmbusher.Slain -= Hear;
        Assert.Equal((field.Hero, true), told);
        Assert.Null(AbrekAmbusher.Current);
        Assert.Same(field.Buttons, field.Hero.CommandSource);
    }

    /// <summary>New players don't meet him, and whoever got rid of one has a rest before the next.</summary>
    [Theory]
    [InlineData(6, false)]
    [InlineData(7, true)]
    public void Ambushers_come_only_to_later_waves_and_long_after_one_another(int wave, bool comes)
    {
        using Field field = new();
        var waves = OpenWave(field);
        waves.Hero = field.Hero;
        DeveloperSettings.Wave.Set($"{wave}");
        waves.Begin();
        field.Await(() => waves.WaveNumber == wave);
        DeveloperSettings.Wave.Set(null);
        // Of this wave only the ambusher matters.
        waves.StopRoutines();
        // One may have died in another test.
        Clock.Now += 90;
        Assert.Equal(comes, float.IsFinite(Next()));
        if (!comes) return;
        AbrekAmbusher.Current!.Get<CombatTargetComponent>()!.Receiver.ForceKillAdministrative();
        Assert.InRange(Next(), 89, 92);

        float Next()
        {
            waves.Run(AbrekAmbusher.Haunt(waves, wave, () => field.Home - 9 * Vector3.UnitZ, health: 200, damageScale: 1));
            return field.Until(static () => AbrekAmbusher.Current != null, 100);
        }
    }

    /// <summary>He was said to have changed sides, and then leapt at the hero, whose friends couldn't strike him off.</summary>
    [Fact]
    public void An_ambusher_heeds_neither_a_mothers_scarf_nor_a_duel()
    {
        using Field field = new();
        var (he, target) = Stalk(field);
        field.Dummy(new(0, 0, -3), 1000);
        var hero = field.Hero;
        hero.Add<BelkhiSkill>();
        field.Await(() => target.IsHostileTo(hero.Targetable!.Team));
        hero.Transform.Rotation = Rotations.Look(-Vector3.UnitZ);
        hero.Run(hero.Add<TurpalChallengeAbility>().Execute());
        hero.Run(hero.Add<KortaliAbility>().Execute());
        field.Pass(.1f);
        Assert.False(he.Get<ThrallWarrior>()!.IsPacified);
        Assert.True(target.IsHostileTo(hero.Targetable!.Team));
    }

    [Fact]
    public void An_ambusher_slain_in_his_leap_falls_to_the_ground()
    {
        using Field field = new();
        var (he, target) = Stalk(field);
        field.Await(() => he.Transform.Position.Y > 1);
        target.Receiver.ApplyDamage(new(1000));
        field.Pass(.8f);
        Assert.InRange(he.Transform.Position.Y, -.05f, .05f);
    }

    /// <param name="distance">Metres from the hero at which the ambusher appears.</param>
    internal static (AbrekAmbusher He, CombatTargetComponent Target) Stalk(Field field, float distance = 9.5f)
    {
        var he = AbrekAmbusher.Spawn(OpenWave(field), field.Home + new Vector3(0, 0, -distance), health: 200, damageScale: 1);
        Game.Step();
        return (he, he.Get<CombatTargetComponent>()!);
    }

    /// <summary>Creates a wave that isn't over, since an ambusher would leave then.</summary>
    private static WaveManager OpenWave(Field field)
    {
        var waves = new SceneObject("Waves").Add<WaveManager>();
        waves.Enlist(field.Dummy(new(0, 0, 60), 100));
        return waves;
    }
}
