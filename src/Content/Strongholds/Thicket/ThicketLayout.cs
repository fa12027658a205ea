using System.Numerics;

namespace Content.Strongholds.Thicket;

/// <summary>Places of a thicket's plants, which are the same on every machine.</summary>
public static class ThicketLayout
{
    public const int Count = 60;

    /// <summary>Number of plants that stand together.</summary>
    private const int Cluster = 5;

    /// <summary>Radians from one cluster to the next on a spiral, so that they are spread evenly: the golden angle.</summary>
    private const float SpiralStep = 2.399963f;

    /// <summary>Returns a number from 0 to 1 that looks random. The salt tells a plant's several numbers apart.</summary>
    public static float Variation(int index, int salt)
    {
        var value = MathF.Sin(index * 127.1f + salt * 311.7f) * 43758.547f;
        return Math.Clamp(value - MathF.Floor(value), 0, 1);
    }

    /// <summary>Returns the place of a plant, relative to the thicket's middle.</summary>
    public static Vector2 Position(int index, float radius)
    {
        var cluster = index / Cluster;
        var (sin, cos) = MathF.SinCos(cluster * SpiralStep + Variation(cluster, 1) * .6f);
        var distance = MathF.Sqrt((cluster + .5f) / (Count / Cluster)) * radius * .76f;
        var (spreadSin, spreadCos) = MathF.SinCos(Variation(index, 2) * MathF.Tau);
        var spread = Variation(index, 3) * .15f + .04f;
        var at = new Vector2(cos, sin) * distance + new Vector2(spreadCos, spreadSin) * (radius * spread);
        var limit = .95f * radius;
        return at.LengthSquared() > limit * limit ? Vector2.Normalize(at) * limit : at;
    }
}
