using System.Runtime.CompilerServices;
using Content.Shaping;
using static System.MathF;

namespace Battlefield.Campaign.Mountains;

/// <summary>The stream that falls out of the lake, cuts the ravine, and leaves the map at its lower edge.</summary>
public static class River
{
    /// <summary>Distance from the middle of the stream to the ravine's walls.</summary>
    public const float Banks = 1.5f;

    private const int Steps = 9;
    private const float HalfWidth = 1.05f;

    private static readonly Vector3 Water = new(.22f, .36f, .41f), Foam = new(.84f, .89f, .91f);

    private static readonly Vector3[] Bed =
    [
        new(-10, 20.2f, 29), new(-8.5f, 13.5f, 23.5f), new(-8, 9, 16), new(-10.5f, 6.4f, 6), new(-14, 4.9f, -4),
        new(-9.5f, 3.9f, -14),
        new(-9, 3.1f, -24), new(-15, 1.6f, -36), new(-9, .2f, -50), new(-14, -1.6f, -74),
    ];

    private static readonly Vector3[] Points = [.. SmoothBed()];

    /// <summary>Returns the distance from a place to the stream, and the height of the water there.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static (float Away, float Height) Nearest(float x, float z)
    {
        var (leastSquared, height) = (float.MaxValue, 0f);
        for (var i = 0; i + 1 < Points.Length; i += 2)
        {
            Vector3 from = Points[i], segment = Points[Math.Min(i + 2, Points.Length - 1)] - from;
            var share = Math.Clamp(((x - from.X) * segment.X + (z - from.Z) * segment.Z) / (segment.X * segment.X + segment.Z * segment.Z), 0, 1);
            float offX = x - from.X - segment.X * share, offZ = z - from.Z - segment.Z * share, squared = offX * offX + offZ * offZ;
            if (squared < leastSquared) (leastSquared, height) = (squared, from.Y + segment.Y * share);
        }
        return (Sqrt(leastSquared), height);
    }

    public static Shape BuildShape()
    {
        Shape river = new();
        int left = -1, right = -1;
        // The first point lies level with the lake's surface, where its foam would show as a white corner.
        for (var i = 1; i < Points.Length; i++)
        {
            Vector3 before = Points[i - 1], after = Points[Math.Min(i + 1, Points.Length - 1)],
                along = Vector3.Normalize((after - before) with { Y = 0 });
            var aside = new Vector3(along.Z, 0, -along.X) * (HalfWidth + .3f * Sin(i * .55f));
            var steep = (before.Y - after.Y) / Vector3.Distance(before, after);
            var foam = Smooth.Step(.3f, .75f, steep) + .3f * Smooth.Step(.55f, .8f, Noise.Soft(i * .45f, 3));
            var colour = Vector3.Lerp(Water, Foam, foam);
            int nextLeft = river.Add(Points[i] - aside, Vector3.UnitY, colour * .94f),
                nextRight = river.Add(Points[i] + aside, Vector3.UnitY, colour * 1.06f);
            if (i > 1) river.Face(left, nextLeft, nextRight, right);
            (left, right) = (nextLeft, nextRight);
        }
        return river;
    }

    /// <summary>
    /// Returns a smooth curve through all points of the bed, a Catmull-Rom spline. Heights are joined by straight lines, so that no water flows
    /// uphill.
    /// </summary>
    private static IEnumerable<Vector3> SmoothBed()
    {
        for (var i = 0; i + 1 < Bed.Length; i++)
            for (var step = 0; step < Steps; step++)
            {
                Vector3 a = Bed[Math.Max(i - 1, 0)], b = Bed[i], c = Bed[i + 1], d = Bed[Math.Min(i + 2, Bed.Length - 1)];
                var t = (float)step / Steps;
                var bent = b + .5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d)));
                yield return bent with { Y = float.Lerp(b.Y, c.Y, t) };
            }
        yield return Bed[^1];
    }
}
