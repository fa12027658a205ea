using System.Numerics;
using Engine.Numerics;

namespace Content.Armies.Effects;

/// <summary>The health of something that is no fighter: a camp, or a village.</summary>
public sealed class Bar
{
    /// <summary>Its middle.</summary>
    public Vector3 At { get; set; }

    /// <summary>In metres.</summary>
    public float Width { get; set; } = 2.4f;

    public float Health { get; set; } = 1;

    public Colour Colour { get; set; } = Banner.Nobody.Bar;

    public bool IsShown { get; set; } = true;

    /// <summary>Whether what is lost stays pale for a moment. It isn't so where a bar tells how far something has come.</summary>
    public bool ShowsLoss { get; set; } = true;

    /// <summary>What a blow has just taken, which stays pale for a moment.</summary>
    internal float Before { get; set; } = 1;
}
