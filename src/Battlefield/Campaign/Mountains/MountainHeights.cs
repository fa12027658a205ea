using System.Runtime.CompilerServices;
using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Battlefield.Campaign.Mountains;

/// <summary>The heights of the mountains: a valley along the road, ranges around it, a lake high up, and the snow range behind.</summary>
public sealed class MountainHeights
{
    /// <summary>
    /// The area whose heights are calculated in advance, so that shadows are cheap to find: its smallest x and z coordinates, and the space
    /// between two points.
    /// </summary>
    private const float Left = -260, Near = -90, Cell = .8f;
    private const int Columns = 651, Rows = 476;

    private static readonly Vector2 Lake = new(-9, 33), LakeSize = new(9.5f, 5.2f);
    private const float LakeHeight = 20.2f;

    private readonly float[] heights = new float[Columns * Rows];

    public MountainHeights() => AllCores.For(0, Rows, row =>
    {
        for (var column = 0; column < Columns; column++)
            heights[row * Columns + column] = CalculateHeight(Left + column * Cell, Near + row * Cell);
    });

    public float this[float x, float z]
    {
        get
        {
            float u = Math.Clamp((x - Left) / Cell, 0, Columns - 1.001f), v = Math.Clamp((z - Near) / Cell, 0, Rows - 1.001f);
            int i = (int)u, j = (int)v, at = j * Columns + i;
            return float.Lerp(
                float.Lerp(heights[at], heights[at + 1], u - i),
                    float.Lerp(heights[at + Columns], heights[at + Columns + 1], u - i), v - j);
        }
    }

    public Vector3 On(float x, float z) => new(x, this[x, z], z);

    /// <summary>Returns how far inside the lake a place lies: 0 at the shore and outside, 1 in the middle.</summary>
    public static float LakeShareAt(float x, float z)
    {
        var offset = (new Vector2(x, z) - Lake) / LakeSize;
        var shore = 1 + .22f * (Soft(x * .3f, z * .3f) - .5f);
        return Math.Clamp((shore - offset.Length()) * 4, 0, 1);
    }

    public Vector3 Normal(Vector3 at, float reach = .8f) => Vector3.Normalize(new(
        this[at.X - reach, at.Z] - this[at.X + reach, at.Z], 2 * reach, this[at.X, at.Z - reach] - this[at.X, at.Z + reach]));

    /// <summary>Returns the share of the sun that can be seen from a place, with a soft edge.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float SunShareAt(Vector3 at, Vector3 toSun)
    {
        var share = 1f;
        for (var distance = 1f; distance < 90; distance *= 1.16f)
        {
            var point = at + toSun * distance;
            // The farther away a peak is, the softer is the edge of its shadow.
            share = Min(share, (point.Y - this[point.X, point.Z]) / (distance * .05f + .25f) + .5f);
            if (share <= 0) return 0;
        }
        return Ease(share);
    }

    /// <summary>Returns the share of the sky that can be seen from a place.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float SkyShareAt(Vector3 at)
    {
        var open = 0f;
        for (var spoke = 0; spoke < 8; spoke++)
        {
            var (sin, cos) = SinCos(spoke * Tau / 8 + .3f);
            var steepest = 0f;
            foreach (var distance in (ReadOnlySpan<float>)[1.2f, 2.6f, 5, 9, 15])
                steepest = Max(steepest, (this[at.X + sin * distance, at.Z + cos * distance] - at.Y) / distance);
            // A horizon hides as much of the sky as the sine of its angle.
            open += 1 - steepest / Sqrt(1 + steepest * steepest);
        }
        return open / 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float CalculateHeight(float x, float z)
    {
        // Hills in front, higher ranges behind them, and the snow range above all.
        var wander = 9 * (Layered(x / 46 + 3, z / 46, 2) - .5f);
        var rises = Step(-46, 60, z);
        var ranges = Crested((x + wander) / 44 + 2.2f, (z - wander) / 38 + 5.6f, 5);
        var land = -3 + 19 * rises + float.Lerp(8, 21, rises) * Pow(ranges, 1.2f);
        var ridge = Exp(-Square((z - 92 - 10 * Sin(x * .022f + 1)) / 25)) * (17 + 37 * Crested(x / 48 + 1.7f, z / 62 + 2, 5));
        land = Max(land, land * .55f + ridge) + 2.2f * (Layered(x / 7, z / 7, 3) - .5f) * Step(4, 20, land);

        // The valley that the road leads through, with terraces for the villages.
        var (roadDistance, roadHeight) = Trail.Nearest(x, z);
        var valleyWidth = 2.2f + 2.5f * Layered(x / 9 + 7, z / 9, 2);
        foreach (var place in CampaignVillage.All)
        {
            var distance = Vector2.Distance(place.Spot, new(x, z));
            valleyWidth = Max(valleyWidth, 5.2f * Step(10, 4, distance) + 1.5f);
        }
        land = float.Lerp(roadHeight, land, Pow(Step(valleyWidth, valleyWidth + 15, roadDistance), .8f));

        var lakeShare = LakeShareAt(x, z);
        // Distance from the lake's middle as a share of its size: 1 at the shore.
        var lakeDistance = ((new Vector2(x, z) - Lake) / LakeSize).Length();
        land = float.Lerp(LakeHeight + .5f, land, Step(1.05f, 1.9f, lakeDistance));
        // The stream's ravine, deepest where the mountains are steep.
        var (streamDistance, streamHeight) = River.Nearest(x, z);
        if (streamHeight < land)
            land = float.Lerp(streamHeight - .7f, land,
                Step(River.Banks, River.Banks + 1.2f + .35f * MathF.Min(land - streamHeight, 9), streamDistance));
        return lakeShare > .1f ? LakeHeight : land;
    }

    private static float Square(float value) => value * value;
}
