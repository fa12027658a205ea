namespace Battlefield.Land.Cover;

/// <summary>What a field looks like late in autumn.</summary>
public enum Crop
{
    /// <summary>Mown rows of straw.</summary>
    Stubble,

    /// <summary>Bare furrows.</summary>
    Ploughed,

    /// <summary>Winter corn that has come up: short and green, in rows.</summary>
    Winter,
}
