namespace Domain.World.Tiles;

/// <summary>Plants of one size: what they may look like, how often a cell has one, and how much they vary in scale.</summary>
public sealed record FoliageKind<T>(IReadOnlyList<T?> Templates, float Chance, float SmallestScale, float LargestScale)
    where T : class;
