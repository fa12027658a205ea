using System.Numerics;
using Engine;
using Engine.Effects;
using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class ImpactTests : FeelScene
{
    [Fact]
    public void However_much_happens_at_once_no_more_than_1104_particles_live()
    {
        for (var i = 0; i < 60; i++)
        {
            ImpactFx.GroundSlam(default, 8);
            ImpactFx.RockImpact(default, 2);
            ImpactFx.Fountain(Vector3.UnitY, 3);
            ImpactFx.HitSpark(Vector3.UnitY, Vector3.UnitX, heavy: true, crit: true, enemyVictim: true, overhead: true);
        }
        Assert.Equal(1104, ImpactFx.LiveParticles);
        Assert.Equal(220, Pool("ImpactDust").Count);
        Pass(4);
        Assert.Equal(0, ImpactFx.LiveParticles);
    }

    [Theory]
    [InlineData(false, false, 7, 0)]
    [InlineData(true, true, 16, 1)]
    public void The_heavier_the_hit_the_more_sparks(bool heavy, bool crit, int sparks, int rings)
    {
        ImpactFx.HitSpark(Vector3.UnitY, default, heavy, crit, enemyVictim: true, overhead: false);
        Assert.Equal((sparks, rings, 3), (Pool("ImpactSparks").Count, Pool("ImpactRings").Count, Pool("ImpactFlash").Count));
    }

    [Theory]
    [InlineData(.1f, 5, 3, 0)]
    [InlineData(.7f, 16, 7, 1)]
    public void Pebbles_crack_no_ground(float size, int dust, int chunks, int cracks)
    {
        ImpactFx.RockImpact(default, size);
        Assert.Equal((dust, chunks, cracks), (Pool("ImpactDust").Count, Pool("ImpactChunks").Count, Pool("ImpactCracks").Count));
    }

    [Fact]
    public void Tall_bodies_bleed_down_their_side()
    {
        ImpactFx.BloodSpray(Vector3.UnitY, Vector3.UnitZ, heavy: false, crit: false, bodyHeight: 3);
        Assert.Equal(27, ImpactFx.LiveParticles);
    }

    [Fact]
    public void A_shock_wave_lies_on_the_ground_from_any_height()
    {
        ImpactFx.GroundSlam(new(0, 3, 0), 3);
        var ring = new Particle[1];
        Pool("ImpactRings").Read(ring);
        Assert.Equal(.14f, ring[0].Position.Y);
    }

    [Fact]
    public void Without_a_shader_impact_effects_emit_nothing_and_return_false()
    {
        var parent = new SceneObject("bare").Transform;
        ImpactFx.Init(parent, null, null, null, null);
        ImpactFx.GroundSlam(default, 3);
        Assert.False(ImpactFx.Blood(default) || ImpactFx.GroundDust(default, 1));
        Assert.Equal(0, ImpactFx.LiveParticles);
    }

    private static ParticleSystem Pool(string name) => Find.Named(name)!.Get<ParticleSystem>()!;
}
