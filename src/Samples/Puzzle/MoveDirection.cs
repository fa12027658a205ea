namespace Samples.Puzzle;

/// <summary>The side to which all stones are pushed.</summary>
public enum MoveDirection
{
    Right = 0,
    Left = 1,
    Up = 2,
    Down = 3,
}
