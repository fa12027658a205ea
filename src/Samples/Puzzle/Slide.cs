namespace Samples.Puzzle;

/// <summary>The way of one stone in a move.</summary>
/// <param name="Merges">Whether it ends in another stone of its number.</param>
public readonly record struct Slide(Cell From, Cell To, bool Merges);
