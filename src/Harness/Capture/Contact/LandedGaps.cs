using System.Globalization;

namespace Harness.Capture;

/// <summary>Samples of how many metres the feet, skin and origin of a body are above the ground.</summary>
internal sealed class LandedGaps
{
    private readonly List<float> feet = [], skin = [], origin = [];

    public int Count => origin.Count;

    public void Add(in LandedSample sample, SceneObject actor)
    {
        if (sample.FeetY is { } lowestFoot) feet.Add(lowestFoot - sample.GroundY);
        if (sample.MeshY is { } lowest) skin.Add(lowest - sample.GroundY);
        origin.Add(actor.Transform.Position.Y - sample.GroundY);
    }

    /// <param name="withSkinRange">Whether the skin's smallest and largest gap are told as well.</param>
    public string Describe(bool withSkinRange) =>
        $"feet gap {Spread(feet, true)}, mesh gap {Spread(skin, withSkinRange)}, cc float {Spread(origin, false)}";

    /// <summary>Returns the median in centimetres, and if wanted also the smallest and the largest gap.</summary>
    internal static string Spread(List<float> gaps, bool withRange) =>
        gaps.Count == 0 ? "-" : $"med {Cm(gaps.Order().ElementAt(gaps.Count / 2))} cm{(withRange ? $" ({Cm(gaps.Min())} .. {Cm(gaps.Max())})" : "")}";

    private static string Cm(float metres) => (metres * 100).ToString("+0.0;-0.0;+0.0", CultureInfo.InvariantCulture);
}
