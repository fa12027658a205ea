using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;
using static Engine.Numerics.Noise;
using static Engine.Numerics.Smooth;

namespace Content.Land;

/// <summary>
/// The mountains around each arena, painted as strips that stand one behind the other: wooded hills, a rocky range, the snow range, the
/// last pale ridges, and two single peaks.
/// </summary>
public static class Mountains
{
    /// <summary>Degrees of the bearings at which the two single peaks stand.</summary>
    public const float ElbrusBearing = -24, KazbekBearing = 110;

    /// <summary>Degrees above the horizon that their summits reach.</summary>
    public const float ElbrusSummit = 16, KazbekSummit = 14;

    /// <summary>Degrees above the horizon of the lower edge of a peak's picture.</summary>
    public const float PeakFoot = -3.3f;

    /// <summary>Share of its picture's height at which a summit lies.</summary>
    public const float SummitShare = .956f;

    /// <summary>Degrees above the horizon of the lower and the upper edge of the farther ranges' pictures.</summary>
    public const float RangeLow = -8, RangeHigh = 17;

    /// <summary>Pixels of a picture that reaches all around.</summary>
    private const int FullCircleWidth = 4096;

    /// <summary>Colour of the air before far land.</summary>
    internal static readonly Vector3 Haze = new(.5f, .48f, .5f);

    private static readonly Vector3 Meadow = new(.3f, .31f, .13f), Straw = new(.42f, .33f, .16f), Rock = new(.25f, .22f, .21f),
        WarmRock = new(.32f, .24f, .2f);
    private static readonly Vector3 Wood = new(.055f, .085f, .06f), Snow = new(.8f, .83f, .9f);

    private static readonly Dictionary<string, Func<string, Texture>> Painters = new()
    {
        ["Panorama_Near"] = Near, ["Panorama_Mid"] = Mid, ["Panorama_Far"] = Far, ["Panorama_Haze"] = Farthest,
        ["Hero_Elbrus"] = TwinPeak, ["Hero_Kazbek"] = SteepPeak,
    };

    private static readonly Dictionary<string, Lazy<(Texture Picture, float[] Skyline)>> Painted = Painters.ToDictionary(
        static painter => painter.Key,
        static painter => new Lazy<(Texture, float[])>(() => DiskCache.Get(() =>
        {
            var picture = painter.Value(painter.Key);
            return (picture, Skyline(picture));
        })));

    /// <summary>Returns a painting, which is made at the first call, or null for an unknown name.</summary>
    public static Texture? Painting(string name) => Painted.TryGetValue(name, out var picture) ? picture.Value.Picture : null;

    /// <summary>Returns how high up its picture a painting reaches between two places across it, from 0 to 1. Above is only air.</summary>
    public static float Top(string name, float from, float to)
    {
        var skyline = Painted[name].Value.Skyline;
        var top = 0f;
        for (var x = (int)Floor(from * skyline.Length) - 1; x <= to * skyline.Length + 1; x++)
            top = Max(top, skyline[((x % skyline.Length) + skyline.Length) % skyline.Length]);
        return top;
    }

    /// <summary>Makes all paintings on all cores.</summary>
    public static void Prepare() => AllCores.ForEach(Painted.Values, static picture => _ = picture.Value);

    private static Texture Near(string name)
    {
        PanoramaPainter painter = new(FullCircleWidth, height: 208, low: -3, high: 15, from: 0, span: 360, near: 150, far: 1500, rings: 260);
        painter.Land(Hills, static (at, normal, distance) =>
        {
            var patch = Layered(at.X / 46, at.Z / 46, 3);
            var ground = Vector3.Lerp(Meadow, Straw, Step(.35f, .65f, patch));
            ground = Vector3.Lerp(ground, Rock, Step(.8f, .6f, normal.Y));
            return Vector3.Lerp(PanoramaPainter.Lit(ground, normal), Haze, .3f * Step(150, 1500, distance));
        });
        PaintedWoods.Plant(painter);
        return painter.Finish(name);
    }

    private static Texture Mid(string name) => new PanoramaPainter(
        FullCircleWidth, height: 288, RangeLow, RangeHigh, from: 0, span: 360, near: 1500, far: 5200, rings: 300).Land(
        static (x, z) =>
        {
            var warp = 260 * Layered(x / 900, z / 900 + 4, 2);
            return 60 + 330 * Pow(Crested((x + warp) / 1250 + 2.3f, (z - warp) / 1250 + 7.1f, 5), 1.15f)
                * Step(1500, 2600, Sqrt(x * x + z * z));
        },
        static (at, normal, distance) => Vector3.Lerp(Heights(at, normal, treeLine: 190, snowLine: 520), Haze,
            .2f + .24f * Step(1500, 5200, distance))).Finish(name);

    private static Texture Far(string name) => new PanoramaPainter(
        FullCircleWidth, height: 288, RangeLow, RangeHigh, from: 0, span: 360, near: 5200, far: 14000, rings: 300).Land(
        static (x, z) =>
        {
            var warp = 900 * Layered(x / 3000, z / 3000 + 4, 2);
            return 250 + 1650 * Pow(Crested((x + warp) / 4300 + 5.1f, (z - warp) / 4300 + 1.7f, 6), 1.1f)
                * Step(5200, 8000, Sqrt(x * x + z * z));
        },
        static (at, normal, distance) => Vector3.Lerp(Heights(at, normal, 500, 900), Haze,
            .34f + .2f * Step(5200, 14000, distance))).Finish(name);

    private static Texture Farthest(string name) => new PanoramaPainter(
        FullCircleWidth / 2, height: 144, RangeLow, RangeHigh, from: 0, span: 360, near: 14000, far: 30000, rings: 120).Land(
        static (x, z) => 500 + 2500 * Crested(x / 9000 + 9.1f, z / 9000 + 3.3f, 4) * Step(14000, 19000, Sqrt(x * x + z * z)),
        static (at, normal, _) => Vector3.Lerp(Heights(at, normal, 800, 1500), Haze, .72f)).Finish(name);

    /// <summary>A broad white mountain with two summits.</summary>
    private static Texture TwinPeak(string name) => Peak(name, ElbrusBearing, span: 48, ElbrusSummit, static (x, z) =>
    {
        float one = Sqrt(Square(x + 620) + Square(z * .8f)), other = Sqrt(Square(x - 560) + Square(z * .8f + 120));
        var dome = 2320 * Exp(-Square(Sqrt(x * x * .62f + z * z) / 2750));
        return dome + 560 * Exp(-Square(one / 520)) + 480 * Exp(-Square(other / 560)) - 240 * Crested(x / 900, z / 900, 4)
            * Step(0, 1500, Sqrt(x * x + z * z));
    });

    /// <summary>A steep mountain that leans.</summary>
    private static Texture SteepPeak(string name) => Peak(name, KazbekBearing, span: 40, KazbekSummit, static (x, z) =>
    {
        var distance = Sqrt(Square(x + (x > 0 ? 0 : .25f * x)) + z * z) / 2600;
        return 2900 * Pow(Max(1 - distance, 0), 1.25f) * (.84f + .24f * Crested(x / 1500 + 3, z / 1500, 5)) + 380
            * Crested(x / 700, z / 700 + 2, 4) * Step(0, .3f, distance) * Step(1.1f, .5f, distance);
    });

    /// <param name="summit">Degrees above the horizon that the summit reaches.</param>
    /// <param name="land">Returns the land's height at x and z, with the peak in the middle and x to the right.</param>
    private static Texture Peak(string name, float bearing, float span, float summit, Func<float, float, float> land)
    {
        const float distance = 9000;
        var steepest = 0f;
        for (var x = -1500; x <= 1500; x += 30)
            for (var z = -1500; z <= 1500; z += 30) steepest = Max(steepest, land(x, z) / (distance + z));
        var scale = Tan(summit * Angles.ToRadians) / steepest;
        var (sin, cos) = SinCos(bearing * Angles.ToRadians);
        PanoramaPainter painter = new(
            width: 768, height: 288, PeakFoot, high: PeakFoot + (summit - PeakFoot) / SummitShare, from: bearing - span / 2, span,
            near: distance * .62f, far: distance * 1.3f, rings: 420);
        painter.Land(
            (x, z) => scale * land(x * cos - z * sin, x * sin + z * cos - distance),
            static (at, normal, _) => Vector3.Lerp(Heights(at, normal, 700, 1050), Haze, .16f));
        return painter.Finish(name, foot: 2.2f, fade: 3.4f);
    }

    /// <summary>Returns the colour of a mountainside: woods below, then grass, rock, and snow where it can lie.</summary>
    private static Vector3 Heights(Vector3 at, Vector3 normal, float treeLine, float snowLine)
    {
        var scale = snowLine / 9;
        float patch = Layered(at.X / scale, at.Z / scale, 3) - .5f;
        var slope = Vector3.Lerp(Meadow * .9f, Straw * .9f, Step(-.15f, .15f, patch));
        var land = Vector3.Lerp(Wood, slope, Step(treeLine * .7f, treeLine * 1.1f, at.Y + patch * treeLine));
        land = Vector3.Lerp(land, Vector3.Lerp(Rock, WarmRock, patch + .5f),
            Math.Max(Step(.8f, .62f, normal.Y), Step(treeLine * 1.1f, snowLine, at.Y)));
        var snowCover = Step(snowLine * .92f, snowLine * 1.12f, at.Y + patch * snowLine * .7f) * Step(.46f, .66f, normal.Y);
        return PanoramaPainter.Lit(Vector3.Lerp(land, Snow, snowCover), normal);
    }

    /// <summary>Returns the height of the wooded hills at x and z.</summary>
    internal static float Hills(float x, float z)
    {
        var distance = Sqrt(x * x + z * z);
        var hills = Layered(x / 330 + 5, z / 330, 4) * 1.5f - .42f;
        return -16 + Step(170, 700, distance) * (18 + 105 * hills) + Step(700, 1500, distance) * 60 * Layered(x / 420, z / 420 + 9, 3);
    }

    /// <summary>
    /// Returns for each column of a picture the share of its height below which everything but air lies, with some room for its
    /// mipmaps.
    /// </summary>
    private static float[] Skyline(Texture picture)
    {
        const int room = 4;
        var (width, height) = (picture.Width, picture.Height);
        var skyline = new float[width];
        for (var x = 0; x < width; x++)
        {
            var y = height - 1;
            while (y >= 0 && picture.Pixels[(y * width + x) * 4 + 3] == 0) y--;
            skyline[x] = Min((y + 1f + room) / height, 1);
        }
        return skyline;
    }

    private static float Square(float value) => value * value;
}
