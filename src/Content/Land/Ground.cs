using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Content.Land;

/// <summary>A pond in the bog.</summary>
/// <param name="X">The middle of the pond, with Z.</param>
/// <param name="Wide">Metres across one axis.</param>
/// <param name="Long">Metres across the other axis.</param>
/// <param name="Degrees">Degrees by which the pond is turned.</param>
public readonly record struct Pond(float X, float Z, float Wide, float Long, float Degrees);

/// <summary>
/// The ground inside the fence, from which its mask, the meadow and the plants are made. Dryness, grass and earth are patterns of noise:
/// the factor of a place sets the size of their spots, and the number added to it only tells the patterns apart.
/// </summary>
public static class Ground
{
    /// <summary>Metres from the middle to the edge of the disc on which people walk.</summary>
    public const float DiscRadius = 32;

    /// <summary>Metres from the middle to the fence.</summary>
    public const float FenceRadius = 27.5f;

    /// <summary>Metres along each side of the square that the mask covers.</summary>
    public const float MaskSize = 128;

    public static readonly Pond[] Ponds =
    [
        new(X: -13.5f, Z: 9.5f, Wide: 6.4f, Long: 4.6f, Degrees: 30), new(12.8f, 12.6f, 5.2f, 7, -20),
        new(16.5f, -8.4f, 6, 4.2f, 65),
        new(-11, -14.2f, 5, 6.2f, 10), new(-18.6f, -3.4f, 4.4f, 3.4f, 80), new(5.4f, 17.8f, 3.6f, 2.8f, 0),
    ];

    /// <summary>Returns how dry the ground is, from damp moss at 0 to straw at 1.</summary>
    public static float Dryness(float x, float z) =>
        Math.Clamp(.5f + (Layered(x * .09f + 3, z * .09f - 8, 3) - .5f) * 2.2f + (Layered(x * .5f, z * .5f + 31, 2) - .5f) * .5f,
            0, 1);

    /// <summary>
    /// Returns how thickly grass grows, from 0 to 1. It is thinner in the middle, where most feet pass, and in a few bare spots.
    /// </summary>
    public static float GrassDensity(float x, float z)
    {
        var distance = Sqrt(x * x + z * z);
        var trampled = Step(7.5f, 2.5f, distance) * Step(.38f, .6f, Layered(x * .4f + 9, z * .4f, 3));
        return (1 - .85f * trampled) * (1 - .8f * EarthShare(x, z)) * Step(30, 28.5f, distance)
            * (.55f + .45f * Step(.3f, .6f, Layered(x * .3f + 60, z * .3f, 2)));
    }

    /// <summary>Returns how worn the ground is in the middle, where all paths meet.</summary>
    public static float Trodden(float x, float z)
    {
        var distance = Sqrt(x * x + z * z);
        return distance > 9 ? 0 : .82f * Step(5.4f, 1.6f, distance + 5 * (Layered(x * .34f + 20, z * .34f + 3, 3) - .5f));
    }

    /// <summary>Returns how much earth shows through the turf.</summary>
    public static float EarthShare(float x, float z) => Step(.6f, .72f, Layered(x * .22f + 71, z * .22f + 5, 3));

    /// <summary>Returns 1 in the middle of a pond, a half at its edge, and 0 well outside.</summary>
    public static float PondShare(float x, float z)
    {
        float share = 0;
        foreach (var pond in Ponds)
        {
            var (sin, cos) = SinCos(pond.Degrees * Engine.Numerics.Angles.ToRadians);
            float right = ((x - pond.X) * cos - (z - pond.Z) * sin) / (pond.Wide / 2),
                ahead = ((x - pond.X) * sin + (z - pond.Z) * cos) / (pond.Long / 2);
            share = Max(share, 1.5f - Sqrt(right * right + ahead * ahead));
        }
        return Math.Clamp(share, 0, 1);
    }
}
