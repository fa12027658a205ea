using System.Numerics;
using Domain.World.Generation;

namespace Domain.World;

/// <summary>Scatters plants over open ground. A seed must always give the same plants, so the order of random draws can't change.</summary>
public sealed record FoliageScatter<T>(FoliageKind<T> Small, FoliageKind<T> Large) where T : class
{
    /// <summary>Levels by which a neighbouring cell must be higher to count as a cliff. A smaller rise is a slope.</summary>
    private const int CliffRise = 2;

    public bool AllowOnSlopes { get; init; }

    public int MinHeight { get; init; }

    public int MaxHeight { get; init; } = 4;

    /// <summary>Farthest that a plant may stand from the middle of its cell, along x and z.</summary>
    public Vector2 PositionJitter { get; init; } = new(3, 3);

    public IEnumerable<FoliagePlacement<T>> Scatter(TerrainMap map, Random random)
    {
        Relief relief = new(map.Width, map.Depth, cell => map[cell.X, cell.Z].Height);
        for (var z = 0; z < map.Depth; z++)
            for (var x = 0; x < map.Width; x++)
            {
                var fits = map[x, z].Height >= MinHeight && map[x, z].Height <= MaxHeight;
                if (fits && !map[x, z].HasRoad && IsOpen(relief, new(x, z)) && Choose(random) is { } kind
                    && kind.Templates[random.Next(kind.Templates.Count)] is { } template)
                    yield return new(
                        template, x, z,
                        new(Between(-PositionJitter.X, PositionJitter.X), Between(-PositionJitter.Y, PositionJitter.Y)),
                        Between(0, 360), Between(kind.SmallestScale, kind.LargestScale));
            }

        float Between(float from, float to) => Math.Min(from, to) + Math.Abs(to - from) * random.NextSingle();
    }

    /// <summary>
    /// Whether plants may stand on a cell: away from cliffs and corners, and on slopes only if <see cref="AllowOnSlopes"/> is set.
    /// </summary>
    private bool IsOpen(Relief relief, MapPoint cell)
    {
        if (Relief.Turns.Any(turn => relief.SideRise(cell, turn) >= CliffRise || relief.CornerRise(cell, turn) >= CliffRise)) return false;
        bool[] risingSides = [.. Relief.Turns.Select(turn => relief.SideRise(cell, turn) > 0)];
        return risingSides.Count(static side => side) switch
        {
            0 => Relief.Turns.All(turn => relief.CornerRise(cell, turn) <= 0),
            1 => AllowOnSlopes,
            // Ground may rise on two opposite sides, but not around a corner.
            2 => risingSides[0] == risingSides[2],
            _ => true,
        };
    }

    /// <summary>Draws a large plant, otherwise a small one, or none.</summary>
    private FoliageKind<T>? Choose(Random random)
    {
        var (kind, chance) =
            Large.Templates.Count > 0 && random.NextSingle() <= Large.Chance ? (Large, 1) : (Small, Small.Chance);
        return kind.Templates.Count > 0 && random.NextSingle() <= chance ? kind : null;
    }
}

/// <summary>Plants of one size: their templates, the probability that a cell has one, and the range of their scale.</summary>
public sealed record FoliageKind<T>(IReadOnlyList<T?> Templates, float Chance, float SmallestScale, float LargestScale)
    where T : class;

/// <summary>A plant on a cell: its offset from the middle, its rotation in degrees, and its scale.</summary>
public readonly record struct FoliagePlacement<T>(T Template, int X, int Z, Vector2 Offset, float Yaw, float Scale);
