using System.Numerics;
using Domain.World.Generation;

namespace Domain.World.Tiles;

/// <summary>Strews plants over open ground. The order of random draws is part of what a seed stands for.</summary>
public sealed record FoliageScatter<T>(FoliageKind<T> Small, FoliageKind<T> Large) where T : class
{
    public bool AllowOnSlopes { get; init; }

    public int MinHeight { get; init; }

    public int MaxHeight { get; init; } = 4;

    /// <summary>How far a plant may stand from the middle of its cell.</summary>
    public Vector2 PositionJitter { get; init; } = new(3, 3);

    public IEnumerable<FoliagePlacement<T>> Scatter(TerrainMap map, Random random)
    {
        var tiler = new TerrainTiler(map, new());
        for (var z = 0; z < map.Depth; z++)
            for (var x = 0; x < map.Width; x++)
            {
                var fits = map[x, z].Height >= MinHeight && map[x, z].Height <= MaxHeight;
                if (fits && tiler.CanPlaceFoliage(new(x, z), AllowOnSlopes) && Choose(random) is { } kind
                    && kind.Templates[random.Next(kind.Templates.Count)] is { } template)
                    yield return new(
                        template, x, z,
                        new(Between(-PositionJitter.X, PositionJitter.X), Between(-PositionJitter.Y, PositionJitter.Y)),
                        Between(0, 360), Between(kind.SmallestScale, kind.LargestScale));
            }

        float Between(float from, float to) => Math.Min(from, to) + Math.Abs(to - from) * random.NextSingle();
    }

    /// <summary>A large plant if luck will have it, else perhaps a small one.</summary>
    private FoliageKind<T>? Choose(Random random)
    {
        var (kind, chance) =
            Large.Templates.Count > 0 && random.NextSingle() <= Large.Chance ? (Large, 1) : (Small, Small.Chance);
        return kind.Templates.Count > 0 && random.NextSingle() <= chance ? kind : null;
    }
}
