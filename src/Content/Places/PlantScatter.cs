using Content.Land;
using Engine.Numerics;

namespace Content.Places;

/// <summary>Plants to be scattered over a ring: their kinds and number, their distance from the middle, and their size.</summary>
/// <param name="Clustered">How much they stand together and leave clearings, from 0 to 1.</param>
/// <param name="Spacing">Fewest metres between two plants.</param>
public sealed record PlantScatter(string[] Kinds, int Count, float Nearest, float Farthest, float Smallest, float Largest,
    float Clustered = .5f, float Spacing = .5f)
{
    /// <summary>
    /// Scatters the plants, the same way for the same seed. None stands on a pond, on things that stand there already, or among the
    /// stakes of the fence.
    /// </summary>
    public IEnumerable<PropPlacement> Scatter(int seed, IReadOnlyList<PropPlacement> taken)
    {
        Dice dice = new(seed);
        List<PropPlacement> sown = [];
        for (var tries = 0; tries < Count * 12 && sown.Count < Count; tries++)
        {
            float distance = MathF.Sqrt(float.Lerp(Nearest * Nearest, Farthest * Farthest, dice.Next()));
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            float x = sin * distance, z = cos * distance, size = dice.Between(Smallest, Largest), turn = dice.Next() * 360;
            var kind = dice.Pick<string>(Kinds);
            if (MathF.Abs(distance - Ground.FenceRadius) < .7f || Ground.PondShare(x, z) > .3f) continue;
            if (Noise.Layered(x * .16f + seed, z * .16f, 2) < .3f + .25f * Clustered) continue;
            if (Near(sown, x, z, Spacing) || Near(taken, x, z, Spacing + .4f)) continue;
            sown.Add(new(kind, x, z, turn, size));
        }
        return sown;
    }

    private static bool Near(IReadOnlyList<PropPlacement> others, float x, float z, float room)
    {
        foreach (var other in others)
            if ((other.X - x) * (other.X - x) + (other.Z - z) * (other.Z - z) < room * room) return true;
        return false;
    }
}
