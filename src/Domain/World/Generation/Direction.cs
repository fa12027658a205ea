namespace Domain.World.Generation;

/// <summary>The four sides of a cell and of a map.</summary>
public enum Direction
{
    North = 0,
    East = 1,
    South = 2,
    West = 3,
}
