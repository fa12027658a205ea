using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>
/// Returns a point of the bare shape under a fur. The rise runs from its lower edge, 0, to its upper one, 1; lift is metres outwards.
/// </summary>
public delegate Vector3 BareShape(float rise, float angle, float lift);

/// <summary>Shaggy fur: tiers of locks, each lock hanging between two of the tier below.</summary>
public static class Pelt
{
    /// <param name="closed">
    /// Whether to close the shape below, and to draw it on over its upper edge, up to a rise of 1.2, where it must come together.
    /// </param>
    public static Solid Cover(BareShape hide, int locks, int tiers, float depth, int seed, bool closed = false)
    {
        var rings = new List<Vector3[]>();
        for (var tier = 0; tier < tiers; tier++)
        {
            rings.Add(Ring(tier, (float)tier / tiers, depth, hang: .75f / tiers));
            rings.Add(Ring(tier, (tier + .9f) / tiers, 0, hang: 0));
        }
        if (closed) rings.AddRange([Ring(0, 1.06f, 0, 0), Ring(0, 1.2f, 0, 0)]);
        return Loft.Rings(rings, capStart: closed, capEnd: closed);

        Vector3[] Ring(int tier, float rise, float lift, float hang)
        {
            var ring = new Vector3[locks * 2];
            for (var i = 0; i < ring.Length; i++)
            {
                var tip = (i + tier) % 2;
                float turn = Noise.Uneven(seed, i, rings.Count) * .25f, length = Noise.Uneven(seed + 1, i, rings.Count) * .3f;
                ring[i] = hide(rise - hang * (tip - .35f + length), (i + turn) * PI / locks, lift * (.6f + tip * .8f));
            }
            return ring;
        }
    }
}
