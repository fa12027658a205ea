namespace Samples.Puzzle;

/// <summary>A place on the board. Row 0 is the top one, column 0 the left one.</summary>
public readonly record struct Cell(int Row, int Column);
