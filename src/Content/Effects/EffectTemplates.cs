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
        (arc.Colour, arc.Seconds) = (Gold, .26f);
        effect.Transform.LocalScale = new(1.2f);
    });

    /// <summary>Warm light that rises from the ground when a player gets a reward. It is meant to be shown at half its size.</summary>
    public static Template RewardGlow { get; } = new("RewardGlow", static effect =>
    {
        Material light = new(Shader.Find("Particles/Additive"), "RewardGlow") { Texture = Dot.Value };

        var motes = Rising(effect, "Motes", light);
        (motes.Rate, motes.Duration, motes.Capacity, motes.Shape) = (60, 1.6f, 90, EmissionShape.Cone(6, 1.5f));
        (motes.Lifetime, motes.Speed, motes.Size) = (new(.7f, 1.4f), new(2, 4.5f), new(.16f, .42f));
        (motes.Colour, motes.OtherColour, motes.EddySpeed, motes.EddiesPerMetre) = (new(1, .62f, .2f), new(1, .9f, .6f), .9f, .4f);

        var veil = Rising(effect, "Veil", light);
        (veil.Burst, veil.Capacity, veil.Duration, veil.Shape) = (7, 7, 1, EmissionShape.Cone(3, .8f));
        (veil.Lifetime, veil.Speed, veil.Size, veil.Proportions) = (new(.8f, 1.7f), new(1, 2.6f), new(2.4f, 3.4f), new(.55f, 1.6f, 1));
        (veil.Colour, veil.MaxViewShare) = (new(1, .6f, .22f, .42f), 1);

        var halo = Rising(effect, "Halo", new(Shader.Find("Particles/Additive"), "RewardHalo") { Texture = ImpactTextures.Ring });
        (halo.Burst, halo.Capacity, halo.Duration, halo.Look, halo.MaxViewShare) = (1, 1, 1, ParticleLook.Flat, 1);
        (halo.Lifetime, halo.Size, halo.Colour) = (.7f, 5, new(1, .72f, .36f, .8f));
        halo.SizeOverLife = Curve.Of(static share => .15f + .85f * (1 - (1 - share) * (1 - share)));
        halo.Transform.LocalPosition = new(0, .3f, 0);
    });

    /// <summary>Creates a particle system that sends its particles up once and fades them in and out.</summary>
    private static ParticleSystem Rising(SceneObject under, string name, Material material)
    {
        var system = new SceneObject(name, under.Transform).Add<ParticleSystem>();
        system.Transform.LocalRotation = Rotations.About(Vector3.UnitX, -90);
        (system.Material, system.PlaysWhenEnabled, system.Loops) = (material, true, false);
        system.ColourOverLife = new((0, Colour.White with { A = 0 }), (.2f, Colour.White), (1, Colour.White with { A = 0 }));
        return system;
    }
}
