using System.Numerics;

namespace Content.Plants;

/// <summary>The look of foliage, and its behaviour in wind and autumn.</summary>
/// <param name="Flutter">How far wind moves it beyond the bend of its plant, from 0 to 1.</param>
/// <param name="Shine">How much sunlight shines through.</param>
/// <param name="Order">When it falls, from above 0 (first) to 1 (last). Evergreens have 2 and only burn.</param>
public readonly record struct Leafage(Vector3 Colour, float Flutter = .5f, float Shine = .35f, float Order = 2)
{
    public static Leafage operator *(Leafage leafage, float light) => leafage with { Colour = leafage.Colour * light };
}
