namespace Roguelike.Maps;

/// <summary>A cell of an arena map: x from the left, z from the near side.</summary>
public readonly record struct GridCell(int X, int Z)
{
    public override string ToString() => $"({X}, {Z})";
}
