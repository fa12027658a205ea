using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Feel;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Feel;

public sealed class ReactionTests : FeelScene
{
    private static readonly PropertyId Tint = "_Color";

    [Fact]
    public void A_body_flashes_when_it_is_hurt_but_not_when_it_heals()
    {
        var body = Body(CombatTeam.Enemy);
        var skin = body.Add<MeshRenderer>();
        skin.Material = new(Shader.Find("Standard"));
        body.Add<HitFlash>();
        body.Receiver.ApplyDamage(new(20));
        Assert.True(skin.HasValues);
        Pass(.05f);
        body.Receiver.ApplyDamage(new(20));
        Pass(.1f);
        Assert.True(skin.HasValues);
        Pass(.04f);
        Assert.False(skin.HasValues);
        body.Get<HealthComponent>()!.Heal(10);
        Assert.False(skin.HasValues);
        // Foes get their maximum health after they have been created, which is no wound.
        body.Get<HealthComponent>()!.SetMaxHealth(30, preserveHealthRatio: false);
        Assert.False(skin.HasValues);
    }

    /// <summary>A kinsman who was hurt as a player took his place once came back aglow, and stayed so until the next blow.</summary>
    [Fact]
    public void A_body_that_is_switched_off_in_a_flash_returns_with_its_own_colours()
    {
        var body = Body(CombatTeam.Team1);
        var skin = body.Add<MeshRenderer>();
        skin.Material = new(Shader.Find("Standard"));
        body.Add<HitFlash>().Flash();
        Assert.True(skin.HasValues);
        body.Owner.SetActive(false);
        body.Owner.SetActive(true);
        Pass(.2f);
        Assert.False(skin.HasValues);
    }

    [Fact]
    public void A_shimmer_swings_between_a_touch_and_most_of_its_colour()
    {
        var body = Body(CombatTeam.Team1);
        var skin = body.Add<MeshRenderer>();
        skin.Material = new(Shader.Find("Standard"));
        body.Add<HitFlash>().Shimmer(new Colour(0, 0, 1), 2);
        var (reds, block) = (new List<float>(), new ValueBlock());
        for (var i = 0; i < 100; i++)
        {
            skin.Read(block);
            reds.Add(block.Vector(Tint).X);
            Pass(.01f);
        }
        Assert.Equal(.65f, reds.Max(), 2);
        Assert.Equal(.2f, reds.Min(), 2);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(.5f, 1)]
    [InlineData(-1, 0)]
    public void The_heavier_a_body_the_less_it_gives_way(float massFactor, float moved)
    {
        var body = Body(CombatTeam.Enemy);
        var receiver = body.Get<KnockbackReceiver>()!;
        receiver.SetMassFactor(massFactor);
        receiver.ApplyKnockback(new(0, 5, 3), 2);
        Assert.Equal(Vector3.UnitZ, receiver.LastHitDirection);
        Pass(.3f);
        Assert.Equal(moved, body.Position.Z, .15f);
        Assert.Equal(0, body.Position.X, 3);
    }
}
