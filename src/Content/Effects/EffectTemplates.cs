using System.Numerics;
using Engine;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>Effects that play by themselves as soon as they are placed.</summary>
public static class EffectTemplates
{
    private static readonly Colour Steel = new(.78f, .9f, 1, .75f), Gold = new(1, .74f, .34f, .95f);

    private static readonly Lazy<Texture> Dot = new(static () =>
        TexturePainter.Mask("GlowDot", 32, static (u, v) => MathF.Pow(Math.Clamp(1 - TexturePainter.FromMiddle(u, v), 0, 1), 1.6f)));

    public static Template Slash { get; } = new("Slash", static effect => effect.Add<SweepingArc>().Colour = Steel);

    public static Template HeavySlash { get; } = new("HeavySlash", static effect =>
    {
        var arc = effect.Add<SweepingArc>();
        arc.Colour = Gold;
        arc.Seconds = .26f;
        effect.Transform.LocalScale = new(1.2f);
    });

    /// <summary>Warm light that rises from the ground when a player gets a reward. It is meant to be shown at half its size.</summary>
    public static Template RewardGlow { get; } = new("RewardGlow", static effect =>
    {
        Material light = new(Shader.Find("Particles/Additive"), "RewardGlow") { Texture = Dot.Value };

        var motes = Rising(effect, "Motes", light);
        motes.Rate = 60;
        motes.Duration = 1.6f;
        motes.Capacity = 90;
        motes.Shape = EmissionShape.Cone(6, 1.5f);
        motes.Lifetime = new(.7f, 1.4f);
        motes.Speed = new(2, 4.5f);
        motes.Size = new(.16f, .42f);
        motes.Colour = new(1, .62f, .2f);
        motes.OtherColour = new(1, .9f, .6f);
        motes.EddySpeed = .9f;
        motes.EddiesPerMetre = .4f;

        var veil = Rising(effect, "Veil", light);
        veil.Burst = 7;
        veil.Capacity = 7;
        veil.Duration = 1;
        veil.Shape = EmissionShape.Cone(3, .8f);
        veil.Lifetime = new(.8f, 1.7f);
        veil.Speed = new(1, 2.6f);
        veil.Size = new(2.4f, 3.4f);
        veil.Proportions = new(.55f, 1.6f, 1);
        veil.Colour = new(1, .6f, .22f, .42f);
        veil.MaxViewShare = 1;

        var halo = Rising(effect, "Halo", new(Shader.Find("Particles/Additive"), "RewardHalo") { Texture = ImpactTextures.Ring });
        halo.Burst = 1;
        halo.Capacity = 1;
        halo.Duration = 1;
        halo.Look = ParticleLook.Flat;
        halo.MaxViewShare = 1;
        halo.Lifetime = .7f;
        halo.Size = 5;
        halo.Colour = new(1, .72f, .36f, .8f);
        // It spreads fast and then ever more slowly.
        halo.SizeOverLife = Curve.Of(static share => .15f + .85f * (1 - (1 - share) * (1 - share)));
        halo.Transform.LocalPosition = new(0, .3f, 0);
    });

    /// <summary>Creates a particle system that sends its particles up once and fades them in and out.</summary>
    private static ParticleSystem Rising(SceneObject under, string name, Material material)
    {
        var system = new SceneObject(name, under.Transform).Add<ParticleSystem>();
        system.Transform.LocalRotation = Rotations.About(Vector3.UnitX, -90);
        system.Material = material;
        system.PlaysWhenEnabled = true;
        system.Loops = false;
        system.ColourOverLife = new((0, Colour.White with { A = 0 }), (.2f, Colour.White), (1, Colour.White with { A = 0 }));
        return system;
    }
}
