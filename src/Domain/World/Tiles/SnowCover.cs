namespace Domain.World.Tiles;

public enum SnowCover
{
    None,
    Snow,

    /// <summary>The edge of the snow runs over the piece.</summary>
    Transition,
}
