using System.Numerics;

namespace Content.Plants;

/// <summary>What foliage is like.</summary>
/// <param name="Flutter">How far wind carries it beyond the bend of its plant, 0 to 1.</param>
/// <param name="Shine">How much sun shines through.</param>
/// <param name="Order">When it falls: from above 0 (first) to 1 (last); evergreens have 2 and only burn.</param>
public readonly record struct Leafage(Vector3 Colour, float Flutter = .5f, float Shine = .35f, float Order = 2)
{
    public static Leafage operator *(Leafage leafage, float light) => leafage with { Colour = leafage.Colour * light };
}
