using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static Engine.Numerics.Noise;
using static System.MathF;

namespace Content.Land;

/// <summary>The lie of the land inside the fence: how high it is, where feet have worn it, where it is dry or damp.</summary>
public sealed class Ground(Theme theme)
{
    public const float ArenaRadius = 26, FenceRadius = 27.5f, FloorRadius = 33, PaintedHalf = 32;
    private const float PoolLevel = -.05f;

    /// <summary>Where people walk: from gate to gate past the middle, and off to the fires and the spring.</summary>
    private static readonly Vector2[][] Paths =
    [
        [new(6.6f, 31), new(5.6f, 25), new(2.6f, 16), new(.8f, 8), new(-.5f, 0), new(.6f, -9), new(-2.2f, -18), new(-7, -30)],
        [new(-.5f, 2), new(8, -2.4f), new(17, -2), new(26, -5)],
        [new(1.2f, 10), new(-6, 12.5f), new(-13, 11)],
    ];

    public float Height(float x, float z)
    {
        float far = Sqrt(x * x + z * z);
        // Fights need level ground; beyond the fence the land may roll.
        float floor = (Layered(x / 12 + 40, z / 12, 2) - .5f) * float.Lerp(.08f, 1.5f, Smooth.Step(25, 30, far));
        float bank = .2f * Smooth.Step(3, .6f, Abs(far - FenceRadius));
        float land = (floor + bank) * Smooth.Step(40, 31, far) - 2.6f * Smooth.Step(30, 44, far);
        return land + (PoolLevel - land) * Pool(x, z);
    }

    /// <summary>Still water or ice is 1, dry land 0.</summary>
    public float Pool(float x, float z)
    {
        Vector3 pool = theme.Scenery.Pool;
        float far = Sqrt((x - pool.X) * (x - pool.X) + (z - pool.Y) * (z - pool.Y));
        return far >= pool.Z * 1.4f ? 0 : Smooth.Step(1.12f, .95f, far / pool.Z + (Soft(x * .4f + 3, z * .4f) - .5f) * .5f);
    }

    /// <summary>Bare trodden earth is 1, untouched meadow 0.</summary>
    public float Worn(float x, float z)
    {
        float wander = Layered(x * .55f, z * .55f, 3) - .5f;
        Vector2 spot = new(x + wander * 1.3f, z - wander * 1.1f);
        float path = 0;
        foreach (Vector2[] way in Paths)
            for (int i = 1; i < way.Length; i++)
            {
                float off = Away(spot, way[i - 1], way[i]);
                // Two wheel ruts with a grassy back between them.
                if (off < 1.25f)
                    path = Max(path, Smooth.Step(1.25f, .72f, off) * (.55f + .45f * Smooth.Step(.08f, .4f, off)));
            }
        float middle = x * x + z * z;
        return middle > 64 ? path : Max(path, Smooth.Step(8, 2, Sqrt(middle)) * Smooth.Step(.44f, .6f, Layered(x * .4f + 9, z * .4f, 3)) * .85f);
    }

    /// <summary>Straw is 1, green turf 0.</summary>
    public static float Dry(float x, float z) => Smooth.Step(.34f, .68f, Layered(x * .13f + 3, z * .13f - 8, 3));

    public (Vector3 Colour, float Worn) Surface(float x, float z)
    {
        Soil soil = theme.Soil;
        float worn = Worn(x, z), damp = Smooth.Step(.1f, -.5f, Height(x, z)), edge = Smooth.Step(2.2f, .2f, Abs(Sqrt(x * x + z * z) - FenceRadius));
        // Seen from afar the blades are too few to see, so the tufts between them are painted.
        float tufts = Layered(x * 2.6f, z * 2.6f, 2), mottled = 1 + (tufts - .5f) * .7f * (1 - worn) * (.15f + .85f * theme.Meadow);
        Vector3 turf = Vector3.Lerp(Vector3.Lerp(soil.Grass, soil.Dry, Dry(x, z)), soil.Moss * .85f, damp * .8f) * mottled;
        Vector3 colour = Vector3.Lerp(turf, soil.Dirt, worn) * (1 - .45f * edge);
        if (theme.Snow > 0)
            // Wind leaves ripples in old snow.
            colour *= 1 - .16f * theme.Snow * (1 - worn) * Layered(x * .9f + z * .5f, z * 2.3f - x * 1.1f, 3);
        if (theme.Burnt > 0)
        {
            Vector3 ash = colour * new Vector3(.66f, .7f, .78f), soot = new Vector3(.14f, .12f, .12f) * (.6f + .8f * tufts);
            colour = Vector3.Lerp(ash, soot, Smooth.Step(.495f, .53f, Burn(x, z)) * (1 - .6f * worn));
        }
        return (Vector3.Lerp(colour, Ice(x, z), Pool(x, z)), worn);
    }

    /// <summary>How near a spot is to the line where the fire stopped: there embers still creep.</summary>
    public static float FireLine(float x, float z) => 1 - Abs(Burn(x, z) - .512f) / .022f;

    private static float Burn(float x, float z) => Layered(x * .19f + 31, z * .19f, 6);

    private static Vector3 Ice(float x, float z)
    {
        float crack = Smooth.Step(.9f, .97f, Crested(x * .35f, z * .35f, 2)), drift = Smooth.Step(.5f, .68f, Layered(x * .5f + 5, z * .25f, 3));
        return Vector3.Lerp(new(.4f, .5f, .58f), new(.84f, .88f, .93f), Max(crack * .6f, drift * .9f));
    }

    private static float Away(Vector2 spot, Vector2 from, Vector2 to)
    {
        Vector2 way = to - from, off = spot - from;
        return (off - way * Math.Clamp(Vector2.Dot(off, way) / way.LengthSquared(), 0, 1)).Length();
    }
}
