using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Rig;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Fights;

public sealed class SeskaTests
{
    [Theory]
    [InlineData(9, 0, .5f, "", "thrust")]
    [InlineData(9.6f, 0, .5f, "", "leap-combo")]
    [InlineData(9.6f, 0, .5f, "leap", "approach")]
    [InlineData(7, 0, .5f, "thrust", "approach")]
    [InlineData(6.5f, 0, .5f, "thrust", "combo")]
    [InlineData(6.5f, 0, .1f, "thrust", "feint-leap")]
    [InlineData(6.5f, 0, .1f, "thrust feint", "combo")]
    [InlineData(12, 3, .5f, "", "guard-thrust")]
    [InlineData(12, 3, .5f, "guard", "leap-combo")]
    public void Seskas_next_move_depends_on_distance_pressure_and_cooldowns(
        float distance, int hits, float roll, string tired, string expected)
    {
        var readyAt = tired.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToDictionary(static move => move, static _ => 11.0);
        Assert.Equal(expected, SeskaBoss.Choose(distance, now: 10, readyAt, hits, roll));
    }

    [Theory]
    [InlineData("mail", 50)]
    [InlineData("slipped landing", 200)]
    [InlineData("parried blade", 200)]
    [InlineData("guard before her", 0)]
    [InlineData("guard behind her", 50)]
    [InlineData("guard beside her", 50)]
    public void Seskas_knees_are_exposed_by_skill_and_her_guard_fails_from_behind(string moment, float lost)
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        var from = field.Home;
        switch (moment)
        {
            case "slipped landing":
                she.Run(she.Leap());
                field.Await(() => SeskaMoves.LandingIn(field.Home) is > 0 and < .3f);
                field.Buttons.Press(new() { Dodge = true });
                field.Pass(.1f);
                Assert.Equal(-1, SeskaMoves.LandingIn(field.Home));
                break;
            case "parried blade":
                she.Parried();
                break;
            case "guard before her" or "guard behind her" or "guard beside her":
                she.Run(she.Guard());
                field.Await(() => she.Guarding);
                if (moment == "guard behind her") from += new Vector3(0, 0, 20);
                if (moment == "guard beside her") from += new Vector3(12, 0, 12);
                break;
        }
        Assert.Equal(lost == 200, she.KneesExposed);
        Assert.Equal(lost / 100, she.MitigateFrom(from, null, new(100)));
        field.Pass(10.1f);
        Assert.False(she.KneesExposed);
    }

    /// <summary>A player sees each blow announced, and it must land at the announced time.</summary>
    [Theory]
    [InlineData("sweep", .48f, 22)]
    [InlineData("spin", 2.09f, 28.6f)]
    [InlineData("thrust", 1.01f, 26.4f)]
    public void A_blow_lands_when_its_sign_runs_out(string move, float shown, float blow)
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1000, 1000);
        var she = Stand(field, new(0, 0, 4));
        she.Damage = 22;
        var before = Clock.Now;
        she.Run(move switch { "spin" => she.Spin(), "thrust" => she.Thrust(), _ => she.Sweeps(1, spinLast: false) });
        Assert.Equal(shown, move == "spin" ? SeskaMoves.SpinIn(field.Home) : SeskaMoves.BlowIn(field.Home), .001f);
        field.Await(() => field.Hero.Health.CurrentHealth < 1000);
        Assert.Equal(shown, Clock.Now - before, 2.1f / 60);
        Assert.Equal(1000 - blow, field.Hero.Health.CurrentHealth, .01f);
    }

    /// <summary>The arm moves from behind her back into the circle of the spin within a few frames.</summary>
    [Fact]
    public void Seskas_sword_arm_never_jumps_in_a_spin()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        var hand = she.Transform.Descendant("RightHand")!;
        she.Run(she.Spin());
        Game.Step();
        var (before, farthest) = (she.Transform.PointToLocal(hand.Position), 0f);
        field.Await(() =>
        {
            var now = she.Transform.PointToLocal(hand.Position);
            (before, farthest) = (now, MathF.Max(farthest, Vector3.Distance(before, now)));
            return !she.Busy;
        });
        Assert.InRange(farthest, .02f, .3f);
    }

    /// <summary>It swept down to where the last cut had ended and up again, five metres in a tenth of a second.</summary>
    [Fact]
    public void Seskas_sword_goes_the_short_way_from_one_cut_to_the_next()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        var (rig, hand) = (she.Get<RigAnimator>()!, she.Transform.Descendant("RightHand")!);
        she.Run(she.Sweeps(2, spinLast: false));
        field.Await(() => rig.InCut);
        field.Await(() => !rig.InCut);
        var (pointed, fastest) = (Pointed(), 0f);
        field.Await(() =>
        {
            var now = Pointed();
            (pointed, fastest) = (now, MathF.Max(fastest, Angles.Between(pointed, now)));
            return rig.InCut;
        });
        Assert.InRange(fastest, 5, 30);

        Vector3 Pointed() => she.Transform.DirectionToLocal(hand.PointToWorld(rig.WeaponTipLocal) - hand.Position);
    }

    /// <summary>Her hand leapt by almost a metre when she raised her guard soon after a cut.</summary>
    [Fact]
    public void Seskas_arm_does_not_leap_into_her_guard()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        var (rig, hand) = (she.Get<RigAnimator>()!, she.Transform.Descendant("RightHand")!);
        rig.Strike(RigAnimator.Action.Light1, .4f, .2f);
        field.Await(() => rig.Current == RigAnimator.Action.None);
        field.Pass(.35f);
        var before = hand.Position;
        rig.Windup(RigAnimator.Action.Heavy, .3f);
        Game.Step();
        Assert.InRange(Vector3.Distance(before, hand.Position), 0, .5f);
    }

    /// <summary>The sword turned by a right angle about its length in a single moment, while she still held it up.</summary>
    [Fact]
    public void Seskas_sword_does_not_flip_before_it_cuts()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        var (rig, hand) = (she.Get<RigAnimator>()!, she.Transform.Descendant("RightHand")!);
        rig.Strike(RigAnimator.Action.Light1, .6f, .2f);
        field.Pass(.25f);
        var (shown, fastest) = (Shown(), 0f);
        for (var i = 0; i < 20; i++)
        {
            Game.Step();
            var now = Shown();
            if (Angles.Between(shown.Blade, now.Blade) < 5) fastest = MathF.Max(fastest, Angles.Between(shown.Edge, now.Edge));
            shown = now;
        }
        Assert.InRange(fastest, .1f, 40);

        (Vector3 Blade, Vector3 Edge) Shown() => (
            she.Transform.DirectionToLocal(hand.PointToWorld(rig.WeaponTipLocal) - hand.Position),
            she.Transform.DirectionToLocal(hand.DirectionToWorld(rig.WeaponEdgeLocal)));
    }

    /// <summary>Her arm holds the sword still meanwhile, and only her whole body turns.</summary>
    [Fact]
    public void Seskas_sword_leaves_a_streak_in_a_spin()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        she.Run(she.Spin());
        field.Pass(1.6f);
        Assert.Contains(Find.All<MeshRenderer>(), static shown => shown.Name == "WeaponTrail" && shown.Enabled);
    }

    [Fact]
    public void Seska_fights_through_three_phases_and_her_death_is_reported()
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        var giant = FighterTemplates.SwordGiant.Spawn(field.Home + new Vector3(0, 0, 12), Rotations.Look(-Vector3.UnitZ)).Get<UlmarGiant>()!;
        giant.Configure(1000, 22, 2.4f);
        SeskaBoss.Make(giant);
        var she = giant.Get<SeskaBoss>()!;
        HashSet<string> seen = [];
        var escalations = 0;
        giant.Get<SeskaMoves>()!.Beat += (beat, _) =>
        {
            seen.Add(beat);
            if (beat == "escalate") escalations++;
        };
        field.Pass(20);
        Assert.Superset(new HashSet<string> { "leap-land", "sweep0-contact", "spin-contact" }, seen);
        var life = giant.Get<HealthComponent>()!;
        foreach (var (health, phase) in new[] { (661, 1), (600, 2), (590, 2), (320, 3), (310, 3) })
        {
            life.SetCurrentAndMaxHealth(health, 1000);
            Assert.Equal((phase, phase - 1), (she.Phase, escalations));
        }
        field.Pass(5);
        life.SetCurrentAndMaxHealth(1, 1000);
        giant.Self!.Receiver.ApplyDamage(new(10));
        Assert.Contains("death", seen);
        Assert.False(giant.Get<SeskaMoves>()!.Busy);
        // Heroes once ran against her corpse.
        Assert.False(giant.Get<CharacterBody>()!.Enabled);
        field.Pass(5);
    }

    [Fact]
    public void A_combo_has_as_many_cuts_as_it_should_and_ends_with_the_spin()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 5));
        List<string> landed = [];
        she.Beat += (beat, _) =>
        {
            if (beat.EndsWith("-contact", StringComparison.Ordinal)) landed.Add(beat);
        };
        she.Run(she.Sweeps(3, spinLast: true));
        field.Await(() => !she.Busy);
        Assert.Equal(["sweep0-contact", "sweep1-contact", "spin-contact"], landed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_ground_burns_where_Seska_lands_only_while_she_rages(bool rages)
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        (she.Damage, she.Raging) = (22, rages);
        she.Run(she.Leap());
        field.Await(() => !she.Busy);
        Assert.Equal(rages, HazardPatch.Containing(she.Transform.Position) != null);
    }

    /// <summary>It follows him until she leaves the ground, so that he can still run out of it then.</summary>
    [Fact]
    public void A_ring_shows_a_hero_where_Seska_will_land()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        she.Run(she.Leap());
        field.Buttons.Move(Vector2.UnitX);
        Vector3 shown = default;
        field.Await(() =>
        {
            var ring = Find.Named("SeskaLeapRing");
            if (ring != null) shown = ring.Transform.Position;
            return ring == null && shown != default;
        }, 3);
        Assert.InRange(Ground.Distance(shown, field.Hero.Transform.Position), 0, 3);
        field.Await(() => !she.Busy);
        Assert.InRange(Ground.Distance(shown, she.Transform.Position), 0, .5f);
    }

    /// <summary>She pressed against heroes who had the palisade behind them, and they couldn't move until they were dead.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hero_in_a_corner_gets_past_Seska(bool thrusts)
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1000, 1000);
        foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitZ])
        {
            var wall = new SceneObject("Wall").Add<BoxCollider>();
            wall.Size = new(20, 4, 20);
            wall.Transform.Position = field.Home - 10.5f * side;
        }
        var she = Stand(field, new(2.2f, 0, 2.2f));
        she.Run(thrusts ? she.Thrust() : she.Sweeps(3, spinLast: false));
        field.Await(() => !she.Busy);
        field.Buttons.Move(Vector2.UnitX);
        field.Await(() => field.Hero.Transform.Position.X > field.Home.X + 3, 2);
    }

    [Fact]
    public void Seska_steps_up_to_a_hero_with_somebody_behind_him()
    {
        using Field field = new();
        field.Dummy(new(0, 0, -1), health: 1000);
        var she = Stand(field, new(0, 0, 3));
        she.Run(she.Sweeps(1, spinLast: false));
        field.Await(() => !she.Busy);
        Assert.Equal(2.1f, Ground.Distance(field.Home, she.Transform.Position), .05f);
    }

    private static SeskaMoves Stand(Field field, Vector3 at)
    {
        var giant = FighterTemplates.SwordGiant.Spawn(field.Home + at, Rotations.Look(-at)).Get<UlmarGiant>()!;
        giant.Enabled = false;
        Game.Step();
        var she = giant.Get<SeskaMoves>()!;
        she.Target = field.Hero.Transform;
        return she;
    }
}
