namespace Roguelike.World;

// Leaves, earth and coals that blows throw into the air.
public static partial class AmbientLife
{
    private static readonly Colour Autumn = new(.85f, .82f, .38f), Grass = new(.36f, .48f, .2f), Earth = new(.4f, .31f, .2f);

    private static ParticleSystem? leaves, bits, coals;

    public static int LeavesEmitted { get; private set; }

    public static int BitsEmitted { get; private set; }

    /// <summary>Lets leaves burst from a tree's crown and drift down.</summary>
    public static void LeafBurst(Bounds crown, Colour leaf, int count, Vector3 push)
    {
        if (leaves == null) return;
        for (var i = 0; i < count; i++)
        {
            var offset = Rng.InCube();
            var autumnShare = Range(.35f, .65f);
            var speed = Range(.3f, 1.2f);
            leaves.Emit(new Particle
            {
                Position = crown.Centre + crown.Extents * offset,
                Velocity = new(push.X * speed + Range(-.6f, .6f), Range(-.3f, .4f), push.Z * speed + Range(-.6f, .6f)),
                Size = new(Range(.24f, .34f)),
                Lifetime = Range(7, 10),
                Colour = Colour.Mix(leaf, Autumn, autumnShare) with { A = 1 },
                Rotation = new(0, 0, Range(0, 360)),
                Spin = new(0, 0, Range(-240, 240)),
                Seed = Rng.Next(),
            });
        }
        LeavesEmitted += count;
    }

    /// <summary>Throws up grass and earth where a blow hits the ground.</summary>
    public static void ImpactBits(Vector3 at, float scale)
    {
        if (bits == null) return;
        var count = Math.Clamp((int)MathF.Round(scale * 9), 3, 22);
        float spread = MathF.Sqrt(MathF.Max(scale, .3f)), lift = MathF.Min(.5f * scale + .6f, 1.3f);
        for (var i = 0; i < count; i++)
        {
            var direction = Rng.Heading();
            var outward = Range(1.2f, 3.2f);
            var isGrass = Rng.Chance(.55f);
            bits.Emit(new Particle
            {
                Position = at + direction * (.3f * scale) + new Vector3(0, .12f, 0),
                Velocity = direction * (spread * outward) + new Vector3(0, lift * Range(2, 4.2f), 0),
                Size = new(Range(.035f, .075f)),
                Lifetime = Range(.9f, 1.5f),
                Colour = isGrass ? Grass : Earth,
            });
        }
        BitsEmitted += count;
    }

    /// <summary>Scatters burning coals and sparks from a brazier that fell over.</summary>
    public static void CoalScatter(Vector3 at)
    {
        const int Coals = 22, Sparks = 14;
        if (coals == null) return;
        for (var i = 0; i < Coals; i++)
        {
            var direction = Rng.Heading();
            Vector3 aside = new(direction.X * Range(0, .5f), .25f, direction.Z * Range(0, .5f));
            coals.Emit(new Particle
            {
                Position = at + aside,
                Velocity = direction * Range(.4f, 1.6f) + new Vector3(0, Range(.5f, 1.5f), 0),
                Size = new(Range(.06f, .11f)),
                Lifetime = Range(9, 13),
                Colour = new(1, Range(.4f, .6f), .15f),
            });
        }
        for (var i = 0; i < Sparks; i++)
            coals.Emit(new Particle
            {
                Position = at + new Vector3(0, .3f, 0),
                Velocity = Rng.Heading() * Range(.5f, 1.5f) + new Vector3(0, Range(2.5f, 4), 0),
                Size = new(Range(.03f, .05f)),
                Lifetime = Range(.6f, 1.2f),
                Colour = new(1, .8f, .4f),
            });
    }

    private static void AddLeavesAndBits(Material leaf)
    {
        leaves = MakeSystem("Leaves", leaf, max: 320, maxScreenSize: .04f);
        (leaves.Look, leaves.Gravity) = (ParticleLook.Rocking, .05f);
        Noise(leaves, strength: .6f, frequency: .7f);
        Land(leaves, bounce: 0);
        FadeOut(leaves, .75f);
        leaves.Play();

        bits = MakeSystem("ImpactBits", alphaBlend!, 220, .015f);
        bits.Gravity = 1.2f;
        Land(bits, .25f);
        FadeOut(bits, .7f);
        bits.Play();
    }

    private static void AddCoals()
    {
        coals = MakeSystem("Coals", additive!, 120, .015f);
        coals.Gravity = 1;
        Land(coals, .15f);
        coals.ColourOverLife = new((0, Colour.White), (.7f, new(1, .5f, .35f, .8f)), (1, new(.6f, .15f, .1f, 0)));
        coals.Play();
    }
}
