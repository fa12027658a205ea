namespace Samples.Puzzle;

/// <summary>The movement of one stone to the next cell.</summary>
/// <param name="Merges">Whether the stone merges with another of its number.</param>
public readonly record struct Slide(Cell From, Cell To, bool Merges);
