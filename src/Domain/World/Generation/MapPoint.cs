namespace Domain.World.Generation;

/// <summary>The position of a cell on the map.</summary>
public readonly record struct MapPoint(int X, int Z)
{
    public MapPoint Next(Direction direction) => direction switch
    {
        Direction.North => new(X, Z + 1),
        Direction.East => new(X + 1, Z),
        Direction.South => new(X, Z - 1),
        _ => new(X - 1, Z),
    };

    /// <summary>Number of steps between two cells.</summary>
    public int StepsTo(MapPoint other) => Math.Abs(X - other.X) + Math.Abs(Z - other.Z);
}

/// <summary>The four sides of a cell and of a map.</summary>
public enum Direction
{
    North = 0,
    East = 1,
    South = 2,
    West = 3,
}
