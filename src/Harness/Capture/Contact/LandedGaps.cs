using System.Globalization;

namespace Harness.Capture;

/// <summary>Samples of how many metres the feet, skin and origin of a body are above the ground.</summary>
internal sealed class LandedGaps
{
    private readonly List<float> feet = [], skin = [], origin = [];

    public int Count => origin.Count;

    /// <summary>Median height of the skin's lowest point above the ground, or null without samples.</summary>
    public float? Skin => skin.Count > 0 ? Middle(skin) : null;

    public void Add(in LandedSample sample, SceneObject actor)
    {
        if (sample.FeetY is { } lowestFoot) feet.Add(lowestFoot - sample.GroundY);
        if (sample.MeshY is { } lowest) skin.Add(lowest - sample.GroundY);
        origin.Add(actor.Transform.Position.Y - sample.GroundY);
    }

    public string Describe() => $"feet gap {Spread(feet, true)}, mesh gap {Spread(skin, true)}, cc float {Spread(origin, false)}, n={Count}";

    /// <summary>Returns the median in centimetres, and if wanted also the smallest and the largest gap.</summary>
    internal static string Spread(List<float> gaps, bool withRange) =>
        gaps.Count == 0 ? "-" : $"med {Cm(Middle(gaps))} cm{(withRange ? $" ({Cm(gaps.Min())} .. {Cm(gaps.Max())})" : "")}";

    private static float Middle(List<float> gaps) => gaps.Order().ElementAt(gaps.Count / 2);

    private static string Cm(float metres) => (metres * 100).ToString("+0.0;-0.0;+0.0", CultureInfo.InvariantCulture);
}
