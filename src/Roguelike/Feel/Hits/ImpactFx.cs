using Content.Effects;
using Content.Shaders;

namespace Roguelike.Feel;

/// <summary>Shows impacts with particles from seven shared pools. If a pool is full, further particles are left out.</summary>
public static partial class ImpactFx
{
    /// <summary>Heights of flat effects in metres. They differ, so that no effect flickers through another.</summary>
    private const float DecalHeight = .13f, RingHeight = .14f, FloorHeight = .1f;

    private static readonly Colour DustColour = new(.8f, .72f, .6f, .8f), CrackColour = new(.16f, .13f, .1f, .85f);
    private static readonly Dice Rng = new(5113);

    private static ParticleSystem? dust, chunks, sparks, flash, cracks, rings, droplets;

    /// <summary>Number of particles that all impacts have at the moment.</summary>
    public static int LiveParticles =>
        Count(dust) + Count(chunks) + Count(sparks) + Count(flash) + Count(cracks) + Count(rings) + Count(droplets);

    /// <summary>Builds the pools under an object, with which they are destroyed. Without shaders no impact is shown.</summary>
    public static void Init(Transform parent, Shader? additive, Shader? alpha, Mesh? chunkMesh, Material? chunkMaterial)
    {
        dust = chunks = sparks = flash = cracks = rings = droplets = null;
        if (additive is null || alpha is null) return;
        SceneObject floor = new("ImpactFloor", parent);
        floor.Transform.Place(new(0, FloorHeight, 0), Quaternion.Identity);
        // The light is brightest in the middle, so that a spark looks like a thin line and not like a grain of rice.
        Material light = new(additive, "ImpactLight") { Texture = WorldTextures.Dot(), Colour = new(1.5f, 1.3f, 1.1f, .7f) };
        light.Set("_Focus", 1);

        // With larger puffs, the dust of a slam would cover more than a quarter of a close view, which CAMSWEEP=1 reports as a fault.
        dust = Make(
            "ImpactDust", new(alpha) { Texture = ImpactTextures.Puff }, capacity: 220, maxScreenSize: .14f, grow: (.55f, 1.35f), solidUntil: .35f);
        dust.Drag = 2.5f;

        if (chunkMesh is not null && chunkMaterial is not null)
        {
            chunks = Make("ImpactChunks", chunkMaterial, 60, .2f);
            (chunks.Look, chunks.Mesh, chunks.Gravity) = (ParticleLook.Mesh, chunkMesh, 1.6f);
            (chunks.Floor, chunks.Bounce, chunks.Grip) = (floor.Transform, .35f, .45f);
            chunks.SizeOverLife = Curve.Of(static share => 1 - Smooth.Ease((share - .75f) / .25f));
        }

        sparks = Make("ImpactSparks", light, 160, .06f, grow: (1, .2f), solidUntil: .5f);
        (sparks.Look, sparks.LengthBySpeed, sparks.Length) = (ParticleLook.Stretched, .035f, 1.5f);
        (sparks.Gravity, sparks.Drag) = (1.2f, 4);

        flash = Make("ImpactFlash", light, 40, .45f, grow: (.8f, 1.15f), solidUntil: 0);

        Material torn = new(ContentShaders.Find("Roguelike/TornGround")) { Texture = ImpactTextures.Crack };
        cracks = Make("ImpactCracks", torn, 12, .6f, solidUntil: .55f);
        cracks.Look = ParticleLook.Flat;

        rings = Make("ImpactRings", new(additive) { Texture = ImpactTextures.Ring }, 12, .8f, grow: (.2f, 1), solidUntil: 0);
        rings.Look = ParticleLook.Flat;

        Material blood = new(alpha, "ImpactBlood") { Texture = WorldTextures.Dot(), Colour = new(.62f, .6f, .6f) };
        blood.Set("_Sharpness", 4);
        droplets = Make("ImpactDroplets", blood, 600, .05f, grow: (1, .3f));
        (droplets.Look, droplets.LengthBySpeed, droplets.Gravity) = (ParticleLook.Stretched, .03f, 1.6f);

        ParticleSystem Make(
            string name, Material material, int capacity, float maxScreenSize, (float From, float To)? grow = null, float? solidUntil = null)
        {
            var system = AmbientLife.MakeSystem(name, material, capacity, maxScreenSize, parent);
            if (grow is { } size) system.SizeOverLife = Curve.Of(share => size.From + (size.To - size.From) * (2 * share - share * share));
            if (solidUntil is { } until) AmbientLife.FadeOut(system, until);
            return system;
        }
    }

    private static int Count(ParticleSystem? system) => system != null ? system.Count : 0;

    /// <summary>Shows a bright band through a point, turned so that it runs along a direction on the screen.</summary>
    private static void Streak(Vector3 at, Vector3 direction, float length, float width, Colour colour, float lifetime)
    {
        var view = Camera.Main;
        var degrees = view == null
            ? 0
            : -MathF.Atan2(Vector3.Dot(direction, view.Transform.Up), Vector3.Dot(direction, view.Transform.Right)) * Angles.ToDegrees;
        flash!.Emit(new Particle
        {
            Position = at, Size = new(length, width, 1), Rotation = new(0, 0, degrees), Lifetime = lifetime, Colour = colour,
        });
    }

    private static void Flash(Vector3 at, float size, float lifetime, Colour colour) =>
        flash!.Emit(new Particle { Position = at, Size = new(size), Lifetime = lifetime, Colour = colour });

    private static void Spark(Vector3 at, Vector3 velocity, float size, float lifetime, Colour colour) =>
        sparks!.Emit(new Particle { Position = at, Velocity = velocity, Size = new(size), Lifetime = lifetime, Colour = colour });

    private static void Ring(Vector3 ground, float size, Colour colour, float lifetime) =>
        rings!.Emit(new Particle { Position = ground with { Y = RingHeight }, Size = new(size), Lifetime = lifetime, Colour = colour });

    private static void Drop(Vector3 at, Vector3 velocity, float size, float lifetime, Colour colour) =>
        droplets!.Emit(new Particle { Position = at, Velocity = velocity, Size = new(size), Lifetime = lifetime, Colour = colour });

    private static void Chunk(Vector3 at, Vector3 velocity, float size, float lifetime)
    {
        if (chunks == null) return;
        chunks.Emit(new Particle
        {
            Position = at,
            Velocity = velocity,
            Size = new Vector3(Range(.7f, 1.3f), Range(.6f, 1.1f), Range(.7f, 1.3f)) * size,
            Rotation = new(Range(0, 360), Range(0, 360), Range(0, 360)),
            Spin = Rng.InCube() * 540,
            Lifetime = lifetime,
        });
    }

    private static void Puff(Vector3 at, Vector3 velocity, float size, float lifetime, Colour? colour = null) => dust!.Emit(new Particle
    {
        Position = at, Velocity = velocity, Size = new(size), Lifetime = lifetime, Rotation = new(0, 0, Range(0, 360)),
        Colour = colour ?? DustColour,
    });

    private static void Crack(Vector3 ground, float size, float lifetime, Colour colour) => cracks!.Emit(new Particle
    {
        Position = ground with { Y = DecalHeight }, Size = new(size), Rotation = new(0, 0, Range(0, 360)), Lifetime = lifetime,
        Colour = colour,
    });

    private static void DustRing(Vector3 ground, float scale, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var heading = Rng.Heading();
            Puff(
                ground + heading * (.35f * scale) + new Vector3(0, .25f, 0),
                new Vector3(heading.X * Range(3, 5), Range(.8f, 2), heading.Z * Range(3, 5)) * scale,
                size: Range(.6f, 1) * scale, lifetime: Range(.4f, .65f));
        }
    }

    /// <summary>Returns a random number between two others.</summary>
    private static float Range(float low, float high) => Rng.Between(low, high);

    private static float Sign() => Rng.Next() < .5f ? -1 : 1;

    /// <summary>Returns the place, lowered to the height where dust begins if it lies above.</summary>
    private static Vector3 OnFloor(Vector3 at) => at with { Y = MathF.Min(at.Y, FloorHeight) };

    /// <summary>Returns the direction along the ground, or the z axis if there is none.</summary>
    private static Vector3 FlatDirection(Vector3 direction) => Ground.Heading(direction, Vector3.UnitZ);

    private static int Rounded(float count) => (int)MathF.Round(count);
}
