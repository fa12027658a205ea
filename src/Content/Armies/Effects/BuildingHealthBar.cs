using System.Numerics;
using Engine.Numerics;

namespace Content.Armies.Effects;

/// <summary>The health bar of a camp or village, or of another thing that is no fighter.</summary>
public sealed class BuildingHealthBar
{
    /// <summary>The middle of the bar.</summary>
    public Vector3 At { get; set; }

    /// <summary>Metres from end to end.</summary>
    public float Width { get; set; } = 2.4f;

    public float Health { get; set; } = 1;

    public Colour Colour { get; set; } = Banner.Nobody.Bar;

    public bool IsShown { get; set; } = true;

    /// <summary>Whether a spark marks the thing as a foe while the camera is too high for bars to be read.</summary>
    public bool HasSpark { get; set; }

    /// <summary>Whether lost health stays pale for a moment. It doesn't where the bar shows progress instead.</summary>
    public bool ShowsLoss { get; set; } = true;

    /// <summary>Share of health before the last blows, which stays pale for a moment.</summary>
    internal float Before { get; set; } = 1;
}
