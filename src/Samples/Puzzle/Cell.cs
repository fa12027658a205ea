namespace Samples.Puzzle;

/// <summary>A place on the board: row 0 is the upper one, column 0 the left one.</summary>
public readonly record struct Cell(int Row, int Column);
