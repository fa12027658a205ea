using System.Numerics;
using Content.Land;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Plants;

/// <summary>One plant in its spot.</summary>
public readonly record struct Seedling(Plant Plant, float X, float Z, float Size, int Seed);

/// <summary>So many plants of a kind between two distances from the arena's middle.</summary>
public readonly record struct Sowing(Plant Plant, int Count, float From, float To, float Small = .8f, float Large = 1.2f);

/// <summary>Decides what grows where, and grows it.</summary>
public sealed class Planting(Ground ground, FarLand farLand, Theme theme, Detail detail)
{
    private const int Sectors = 16;

    /// <param name="taken">Where nothing may grow: places and, in Z, how far about them.</param>
    public IEnumerable<Shape> Grow(Scenery scenery, Vector3[] taken) =>
        Sow(scenery, taken)
            .GroupBy(seedling => (Inside(seedling), Sector(seedling)))
            .AsParallel()
            .Select(group =>
            {
                Shape shape = new();
                foreach (Seedling seedling in group)
                    Grow(new Greenery(shape), seedling);
                return shape;
            });

    private List<Seedling> Sow(Scenery scenery, Vector3[] taken)
    {
        List<Seedling> seedlings = [.. scenery.Chosen];
        Dice dice = new(4711);
        foreach (Sowing sowing in scenery.Sown)
        {
            int count = sowing.Plant >= Plant.Fern ? (int)(sowing.Count * detail.Leaves) : sowing.Count;
            for (int tries = count * 6; count > 0 && tries > 0; tries--)
            {
                float far = MathF.Sqrt(float.Lerp(sowing.From * sowing.From, sowing.To * sowing.To, dice.Next())), bearing = dice.Next() * MathF.Tau;
                float size = dice.Between(sowing.Small, sowing.Large);
                Seedling one = new(sowing.Plant, far * MathF.Sin(bearing), far * MathF.Cos(bearing), size, tries * 31 + count);
                if (ground.Worn(one.X, one.Z) > .15f || ground.Pool(one.X, one.Z) > 0 || Crowded(one))
                    continue;
                seedlings.Add(one);
                count--;
            }
        }
        return seedlings;

        bool Crowded(Seedling one) =>
            taken.Any(spot => Near(one, spot.X, spot.Y, spot.Z)) || seedlings.Any(other => Near(one, other.X, other.Z, Room(other.Plant)));
    }

    private static bool Near(Seedling one, float x, float z, float room)
    {
        room += Room(one.Plant);
        return (one.X - x) * (one.X - x) + (one.Z - z) * (one.Z - z) < room * room;
    }

    private static float Room(Plant plant) => plant switch
    {
        Plant.Oak => 2.6f,
        Plant.Birch or Plant.Pine or Plant.Fir => 1.2f,
        Plant.Rowan => 1.1f,
        Plant.Juniper or Plant.Shrub => .6f,
        _ => .15f,
    };

    private static int Sector(Seedling seedling) => (int)((MathF.Atan2(seedling.X, seedling.Z) / MathF.Tau + 1) * Sectors) % Sectors;

    private static bool Inside(Seedling seedling) => seedling.X * seedling.X + seedling.Z * seedling.Z < Ground.FenceRadius * Ground.FenceRadius;

    private void Grow(Greenery into, Seedling seedling)
    {
        bool inside = Inside(seedling);
        Vector3 root = new(seedling.X, inside ? ground.Height(seedling.X, seedling.Z) : farLand.Height(seedling.X, seedling.Z), seedling.Z);
        float share = detail.Leaves * (inside ? 1 : .75f), size = seedling.Size;
        Dice dice = new(seedling.Seed);
        switch (seedling.Plant)
        {
            case Plant.Birch: Broadleaf.Birch.Grow(into, root, size, theme, share, dice); break;
            case Plant.Rowan: Broadleaf.Rowan.Grow(into, root, size, theme, share, dice); break;
            case Plant.Oak: Broadleaf.Oak.Grow(into, root, size, theme, share, dice); break;
            case Plant.Fir: Conifer.Fir(into, root, size, theme, share, dice); break;
            case Plant.Pine: Conifer.Pine(into, root, size, theme, share, dice); break;
            case Plant.Juniper: Conifer.Juniper(into, root, size, theme, dice); break;
            case Plant.Fern: Herb.Fern(into, root, size, theme, dice); break;
            case Plant.Shrub: Herb.Shrub(into, root, size, theme, share, dice); break;
            case Plant.Tuft: Herb.Tuft(into, root, size, theme, dice); break;
            case Plant.Flower: Herb.Flower(into, root, size, theme, dice); break;
        }
    }
}
