namespace Battlefield.Land.Cover;

/// <summary>What a plot looks like late in autumn.</summary>
public enum Crop
{
    /// <summary>Mown rows of straw.</summary>
    Stubble,

    /// <summary>Bare furrows.</summary>
    Ploughed,

    /// <summary>Corn that will come through the snow: short and green, in rows.</summary>
    Winter,
}
