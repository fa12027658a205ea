using System.Numerics;
using Domain.World.Generation;

namespace Domain.World;

/// <summary>Strews plants over open ground. The order of random draws is part of what a seed stands for.</summary>
public sealed record FoliageScatter<T>(FoliageKind<T> Small, FoliageKind<T> Large) where T : class
{
    /// <summary>Levels that a neighbouring cell lies higher: so many make a cliff, fewer a slope.</summary>
    private const int Cliff = 2;

    public bool AllowOnSlopes { get; init; }

    public int MinHeight { get; init; }

    public int MaxHeight { get; init; } = 4;

    /// <summary>How far a plant may stand from the middle of its cell.</summary>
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

    /// <summary>Away from cliffs and corners and, where plants may stand there, on slopes.</summary>
    private bool IsOpen(Relief relief, MapPoint cell)
    {
        if (Relief.Turns.Any(turn => relief.SideRise(cell, turn) >= Cliff || relief.CornerRise(cell, turn) >= Cliff)) return false;
        bool[] up = [.. Relief.Turns.Select(turn => relief.SideRise(cell, turn) > 0)];
        return up.Count(static side => side) switch
        {
            0 => Relief.Turns.All(turn => relief.CornerRise(cell, turn) <= 0),
            1 => AllowOnSlopes,
            2 => up[0] == up[2],
            _ => true,
        };
    }

    /// <summary>A large plant if luck will have it, else perhaps a small one.</summary>
    private FoliageKind<T>? Choose(Random random)
    {
        var (kind, chance) =
            Large.Templates.Count > 0 && random.NextSingle() <= Large.Chance ? (Large, 1) : (Small, Small.Chance);
        return kind.Templates.Count > 0 && random.NextSingle() <= chance ? kind : null;
    }
}

/// <summary>Plants of one size: what they may look like, how often a cell has one, and how much they vary in scale.</summary>
public sealed record FoliageKind<T>(IReadOnlyList<T?> Templates, float Chance, float SmallestScale, float LargestScale)
    where T : class;

/// <summary>A plant on a cell: how far from its middle, how it is turned in degrees and how much it has grown.</summary>
public readonly record struct FoliagePlacement<T>(T Template, int X, int Z, Vector2 Offset, float Yaw, float Scale);
