using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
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
                field.Until(() => SeskaMoves.LandingIn(field.Home) is > 0 and < .3f);
                field.Buttons.Press(new() { Dodge = true });
                field.Pass(.1f);
                Assert.Equal(-1, SeskaMoves.LandingIn(field.Home));
                break;
            case "parried blade":
                she.Parried();
                break;
            case "guard before her" or "guard behind her" or "guard beside her":
                she.Run(she.Guard());
                Assert.True(float.IsFinite(field.Until(() => she.Guarding)));
                if (moment == "guard behind her") from += new Vector3(0, 0, 20);
                if (moment == "guard beside her") from += new Vector3(12, 0, 12);
                break;
        }
        Assert.Equal(lost == 200, she.KneesExposed);
        Assert.Equal(lost / 100, she.MitigateFrom(from, false, null, 100, false, DamageKind.Blade));
        field.Pass(10.1f);
        Assert.False(she.KneesExposed);
    }

    /// <summary>The mark of her thrust was gone a quarter of a second before the blow, so players who parried by it were too early.</summary>
    [Theory]
    [InlineData("thrust-contact")]
    [InlineData("leap-land")]
    [InlineData("spin-contact")]
    public void Her_marks_lie_until_the_blow_lands(string blow)
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 8));
        bool? isMarked = null;
        she.Beat += (beat, _) =>
        {
            if (beat == blow) isMarked = Find.First<DangerMarkerPulse>() != null;
        };
        she.Run(blow switch { "thrust-contact" => she.Thrust(), "leap-land" => she.Leap(), _ => she.Spin() });
        field.Pass(4);
        Assert.True(isMarked);
    }

    /// <summary>Blows at her guard once looked as if they had missed her.</summary>
    [Fact]
    public void A_hero_is_told_that_Seskas_guard_stopped_his_blow()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 3));
        she.Run(she.Guard());
        Assert.True(float.IsFinite(field.Until(() => she.Guarding)));
        Assert.Equal(0, she.MitigateFrom(default, false, field.Hero.Targetable, 50, false, DamageKind.Blade));
        Assert.Contains(Find.All<PopupText>(), static text => text.Text == "BLOCKED");
    }

    /// <summary>She turned with an abrek who walked around her in his smoke, and her guard stopped his blow out of hiding.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Seskas_guard_follows_only_a_hero_whom_she_sees(bool hides, bool stopsBlow)
    {
        using Field field = new(HeroClass.Abrek);
        var she = Stand(field, new(0, 0, 3));
        she.Run(she.Guard());
        Assert.True(float.IsFinite(field.Until(() => she.Guarding)));
        field.Buttons.Guard(hides);
        field.Pass(.05f);
        Assert.Equal(hides, field.Hero.IsConcealed);
        field.Hero.Transform.Position = field.Home + new Vector3(0, 0, 6);
        field.Pass(1);
        Assert.True(she.Guarding);
        var factor = she.MitigateFrom(field.Hero.Transform.Position, false, field.Hero.Targetable, 50, false, DamageKind.Blade);
        Assert.Equal(stopsBlow, factor == 0);
    }

    /// <summary>
    /// Bowmen and abreks shot at her mail for minutes. Nothing said how to strike the knees that her herald named. Later the advice to
    /// parry came while she wound up for her spin, which can't be parried.
    /// </summary>
    [Theory]
    [InlineData(false, "combo", true)]
    [InlineData(false, "spin", false)]
    [InlineData(true, "combo", false)]
    public void Heroes_who_strike_only_her_mail_learn_how_her_knees_are_exposed(bool haveSeenThem, string move, bool expected)
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 12));
        List<string> told = [];
        void Listen(News news) => told.Add($"{news}");
        NewsFeed.Announced += Listen;
        if (haveSeenThem) she.Parried();
        for (var i = 0; i < 10; i++)
        {
            she.Get<DamageReceiverComponent>()!.ApplyDamage(new(5));
            field.Pass(1);
        }
        she.Run(move == "spin" ? she.Spin() : she.Pattern(move));
        field.Pass(1);
        NewsFeed.Announced -= Listen;
        Assert.Equal(expected, told.Exists(static news => news.Contains("to open his knees")));
    }

    /// <summary>The calls of the dodge itself, and of a boon that it strengthens, came later and took the place of this one.</summary>
    [Fact]
    public void Her_knees_are_called_out_until_the_hero_can_strike_them()
    {
        using Field field = new();
        field.Hero.Events.PerfectDodged += () => DamagePopup.SpawnText(field.Hero.Transform.Position + 2 * Vector3.UnitY, "OATH", default, .08f);
        var she = Stand(field, new(0, 0, 11));
        she.Run(she.Leap());
        field.Until(() => SeskaMoves.LandingIn(field.Home) is > 0 and < .1f);
        field.Buttons.Press(new() { Dodge = true });
        field.Pass(.5f);
        Assert.True(she.KneesExposed);
        Assert.Contains(Find.All<PopupText>(), static text => text.Text == "KNEES!" && text.Colour.A > .9f);
    }

    /// <summary>They shone, but the blows at them were turned aside.</summary>
    [Fact]
    public void Seska_does_not_guard_while_her_knees_are_exposed()
    {
        using Field field = new();
        var she = Stand(field, new(0, 0, 3));
        she.Parried();
        she.Run(she.Guard());
        for (var i = 0; i < 60; i++)
        {
            field.Pass(.02f);
            Assert.False(she.Guarding);
        }
    }

    /// <summary>A player sees each blow announced, and it must land at the announced time and place.</summary>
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
        var (marked, astray) = (before, 0f);
        field.Until(() =>
        {
            var sign = Find.First<DangerMarkerPulse>();
            if (sign != null) (marked, astray) = (Clock.Now, Ground.Distance(sign.Transform.Position, she.Transform.Position));
            return field.Hero.Health.CurrentHealth < 1000;
        });
        Assert.Equal(shown, Clock.Now - before, 2.1f / 60);
        // While she dashes, she herself shows where her thrust goes.
        if (move != "thrust")
        {
            Assert.InRange(Clock.Now - marked, 0, .1);
            Assert.InRange(astray, 0, .1f);
        }
        Assert.Equal(1000 - blow, field.Hero.Health.CurrentHealth, .01f);
    }

    /// <summary>A player who had rolled out of the mark, and stood with both feet beside it, was hit all the same.</summary>
    [Theory]
    [InlineData("spin", -.2f, true)]
    [InlineData("spin", .05f, false)]
    [InlineData("leap", -.2f, true)]
    [InlineData("leap", .05f, false)]
    public void Seskas_circles_show_where_she_strikes(string move, float beyond, bool hits)
    {
        using Field field = new();
        field.Hero.Health!.SetCurrentAndMaxHealth(1000, 1000);
        var she = Stand(field, new(0, 0, move == "spin" ? 4 : 12));
        she.Damage = 22;
        she.Run(move == "spin" ? she.Spin() : she.Leap());
        field.Until(() =>
        {
            // The mark of a spin moves with her.
            if (Find.First<DangerMarkerPulse>() is { } mark && Find.Named("SeskaLeapRing") == null)
                field.Hero.Transform.Position = mark.Transform.Position with { Y = field.Home.Y }
                    - (mark.Transform.LocalScale.X / 2 + beyond) * Vector3.UnitZ;
            return !she.Busy;
        });
        Assert.Equal(hits, field.Hero.Health.CurrentHealth < 1000);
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
        field.Until(() =>
        {
            var now = she.Transform.PointToLocal(hand.Position);
            (before, farthest) = (now, MathF.Max(farthest, Vector3.Distance(before, now)));
            return !she.Busy;
        });
        Assert.InRange(farthest, .02f, .3f);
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
        field.Until(() => !she.Busy);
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
        field.Until(() => !she.Busy);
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
        Assert.True(float.IsFinite(field.Until(() =>
        {
            var ring = Find.Named("SeskaLeapRing");
            if (ring != null) shown = ring.Transform.Position;
            return ring == null && shown != default;
        }, 3)));
        Assert.InRange(Ground.Distance(shown, field.Hero.Transform.Position), 0, 3);
        field.Until(() => !she.Busy);
        Assert.InRange(Ground.Distance(shown, she.Transform.Position), 0, .5f);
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
