using System.Numerics;
using Engine;
using Engine.Effects;
using Engine.Graphics;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Maps;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Feel;

public sealed class FireTests : FeelScene
{
    [Fact]
    public void Fire_hurts_once_a_second_until_it_goes_out()
    {
        var body = Body(CombatTeam.Enemy);
        Burning.Ignite(body, 4, 3);
        Pass(.99f);
        Assert.Equal(100, Health(body));
        Pass(4);
        Assert.Equal(88, Health(body));
        Assert.False(body.Get<Burning>()!.IsBurning);
        Burning.Ignite(body, 4, 0);
        Pass(.9f);
        Assert.Equal(88, Health(body));
        Pass(6);
        Assert.Equal(72, Health(body));
    }

    /// <summary>Every foe that a hero's blade had set alight once seemed to hurt the hero himself, whose wounds are told in red.</summary>
    [Theory]
    [InlineData(CombatTeam.Enemy, false)]
    [InlineData(CombatTeam.Team1, true)]
    public void Only_what_a_friend_loses_by_fire_is_told_in_red(CombatTeam team, bool isRed)
    {
        Burning.Ignite(Body(team), 4, 3);
        Pass(1.1f);
        var number = Find.All<PopupText>().Single(static text => text.Name == "Text");
        Assert.Equal(("4", isRed), (number.Text, number.Colour.R > 2 * number.Colour.G));
    }

    [Fact]
    public void A_second_fire_may_only_burn_hotter_but_decides_the_end()
    {
        var body = Body(CombatTeam.Enemy);
        Burning.Ignite(body, 4, 10);
        Pass(.5f);
        Burning.Ignite(body, 1, 10);
        Pass(.55f);
        Assert.Equal(96, Health(body));
        Burning.Ignite(body, 10, 1.5f);
        Pass(4);
        Assert.Equal(86, Health(body));
    }

    [Fact]
    public void Fire_ends_with_the_body_it_burns()
    {
        var body = Body(CombatTeam.Enemy, health: 5);
        Burning.Ignite(body, 6, 10);
        Pass(2.1f);
        Assert.False(body.Get<Burning>()!.IsBurning);
    }

    /// <summary>A fallen hero and the bodies of foes once burned on for guests, since only the host looked whether they lived.</summary>
    [Fact]
    public void Fire_that_a_guest_is_shown_ends_with_its_body_too()
    {
        var body = Body(CombatTeam.Enemy);
        Burning.ShowOn(body, 10);
        Pass(2.5f);
        Assert.Equal((100, true), (Health(body), body.Get<Burning>()!.IsBurning));
        body.Receiver.ForceKillAdministrative();
        Pass(1.1f);
        Assert.False(body.Get<Burning>()!.IsBurning);
    }

    [Theory]
    [InlineData(0, 4, 1)]
    [InlineData(2, 1, .5625f)]
    [InlineData(7, .25f, .1334839f)]
    public void Each_fire_ward_lowers_fire_damage_further(int stacks, float seconds, float scale)
    {
        Assert.Equal(seconds, FireWard.BurnSeconds(stacks));
        Assert.Equal(scale, FireWard.DamageScale(stacks), 5);
    }

    [Fact]
    public void The_fire_of_foes_hurts_others_without_setting_them_alight()
    {
        var (smith, thrall) = (Body(CombatTeam.Enemy), Body(CombatTeam.Team1, new(0, 0, 1)));
        Game.Step();
        Assert.Equal(10, FireWard.Arc(smith, default, Vector3.UnitZ, 3, 90, new(10), 5, "breath"));
        Assert.Null(thrall.Get<Burning>());
    }

    [Fact]
    public void Burning_ground_hurts_all_who_stand_in_it_but_the_side_that_lit_it()
    {
        Vector3 middle = new(20, 0, -8);
        var fire = HazardPatch.Spawn(middle, radius: 2, damagePerTick: 3, lifetime: 2.2f, CombatTeam.Enemy);
        var (inside, outside) = (Body(CombatTeam.Team1, middle + new Vector3(1.5f, 0, 0)), Body(CombatTeam.Team1, middle + new Vector3(0, 0, 3)));
        var spared = Body(CombatTeam.Enemy, middle - Vector3.UnitZ);
        Pass(.8f);
        Assert.Equal((94, 100, 100), (Health(inside), Health(outside), Health(spared)));
        Assert.Same(fire, HazardPatch.Containing(inside.Transform.Position));
        Assert.Null(HazardPatch.Containing(outside.Transform.Position));
        // Only those whom it hurts are led out of it, by the nearest way.
        Assert.Equal(middle + new Vector3(2.5f, 0, 0), HazardPatch.FindSafePlace(inside.Transform.Position, CombatTeam.Team1, .5f));
        Assert.Equal(spared.Transform.Position, HazardPatch.FindSafePlace(spared.Transform.Position, CombatTeam.Enemy, .5f));
        Pass(3);
        Assert.Equal(85, Health(inside));
        Assert.Empty(HazardPatch.Active);
    }

    [Fact]
    public void A_struck_brazier_falls_away_goes_out_and_its_coals_burn_where_they_lie()
    {
        var (near, far) = (Stand(new(0, 0, 2)), Stand(new(0, 0, 2.02f)));
        var light = near.Add<Light>();
        var flames = new SceneObject("Flames", near.Transform).Add<ParticleSystem>();
        flames.PlaysWhenEnabled = true;
        flames.Play();
        var motes = new SceneObject("Motes").Add<ParticleSystem>();
        motes.Transform.Position = near.Transform.Position;
        motes.Play();
        Assert.Equal(1, Brazier.ToppleNear(new(0, 9, 0), 2));
        Assert.Same(far, Brazier.NearestStanding(default, 3));
        near.Owner.SetActive(false);
        near.Owner.SetActive(true);
        Assert.Equal((false, false, true), (light.Enabled, flames.IsEmitting, motes.IsEmitting));
        Assert.True(near.Transform.Up.Z > .9f);
        var coals = Assert.Single(HazardPatch.Active);
        Assert.True(Vector3.Distance(new(0, 0, 2.9f), coals.Transform.Position) < 1e-4f);
        var body = Body(CombatTeam.Enemy, new(.5f, 0, 3.5f));
        Pass(15);
        Assert.InRange(Health(body), 0, 92);
        Assert.Empty(HazardPatch.Active);

        static Brazier Stand(Vector3 at)
        {
            SceneObject made = new("Brazier");
            made.Transform.Position = at;
            return made.Add<Brazier>();
        }
    }

    [Fact]
    public void A_wound_bleeds_every_half_second_and_only_a_worse_one_replaces_it()
    {
        var body = Body(CombatTeam.Enemy);
        BleedEffect.Apply(body, 10, 3);
        BleedEffect.Apply(body, 5, 2);
        Assert.Equal(10, BleedEffect.PerSecondOn(body.Owner));
        Pass(4);
        Assert.Equal(70, Health(body));
        Assert.Null(body.Get<BleedEffect>());
    }
}
