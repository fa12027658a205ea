using System.Numerics;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Village;

/// <summary>Builds haystacks.</summary>
internal static class Haystack
{
    public static readonly Vector3 Straw = new(.56f, .42f, .2f);

    /// <summary>Adds a haystack around a pole, combed by the rain.</summary>
    public static void Hay(this BuildingParts building, Dice dice, Vector3 at, float size)
    {
        const int sides = 10;
        ReadOnlySpan<(float Height, float Radius, float Light)> rings =
            [(-.2f, 1.2f, .5f), (.45f, 1.42f, .8f), (1.25f, 1.18f, 1), (2, .55f, 1.1f), (2.6f, .03f, 1.2f)];
        var first = building.Body.Vertices.Length;
        foreach (var (up, radius, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                var distance = radius * size * dice.Between(.9f, 1.1f) * (side % 2 == 0 ? 1.04f : .94f);
                building.Body.Add(at + new Vector3(sin * distance, (up + dice.Around(.08f)) * size, cos * distance),
                    Vector3.Normalize(new(sin, .35f + up * .25f, cos)), Straw * light * (side % 2 == 0 ? 1.12f : .78f));
            }
        building.Body.Tube(first, rings.Length, sides);
        building.Body.Pole(at + new Vector3(0, 2.3f * size, 0), at + new Vector3(0, 3.1f * size, 0), .05f, .04f, Timber);
    }
}
