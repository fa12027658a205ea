using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>
/// A crown of clumps of leaves, lit as a whole: its normals point away from the crown's middle as much as from their clump's, and it is
/// dark where clumps meet and beneath.
/// </summary>
/// <param name="centre">The middle of the whole crown.</param>
/// <param name="leaf">Metres that a leaf is long.</param>
public sealed class Crown(Vector3 centre, int seed, float leaf = .36f)
{
    /// <summary>Share of leaves missing at the edge of a clump.</summary>
    private const float ClumpEdge = .95f;

    /// <summary>Share of leaves missing at the tip of a spray; see <see cref="ShapeVertex"/> for its sign.</summary>
    private const float SprayTip = -.85f;

    /// <summary>Number of leaves along an edge of the <see cref="LeafTexture"/>.</summary>
    private const float LeavesAcross = 16;

    private readonly List<(Vector3 Middle, Vector3 Reach, Leafage Leafage)> clumps = [];

    /// <summary>Adds a clump of leaves; the crown is built later.</summary>
    /// <param name="reach">Half its size along each axis.</param>
    public Crown Clump(Vector3 middle, Vector3 reach, Leafage leafage)
    {
        clumps.Add((middle, reach, leafage));
        return this;
    }

    /// <summary>Builds the crown for a view from above: soft clumps that merge into a closed surface.</summary>
    /// <param name="rings">Number of sides of each ring of a clump, from its top downwards.</param>
    /// <param name="lowestAngle">Radians from the top of a clump down to where its surface ends.</param>
    /// <param name="sprays">Whether leaves stand out of it, so that its edge is nowhere smooth.</param>
    public void Grow(Greenery greenery, ReadOnlySpan<int> rings, float lowestAngle = 2, bool sprays = true)
    {
        // The highest clumps come first, since they hide most of the others from above.
        foreach (var clump in Enumerable.Range(0, clumps.Count).OrderByDescending(clump => clumps[clump].Middle.Y))
            Grow(greenery, clump, rings, lowestAngle, sprays ? rings[^1] : 0);
    }

    /// <summary>Builds the crown from tufts of leaves around each clump, with air and boughs between them.</summary>
    /// <param name="tufts">Number of tufts around each clump, with those that are then left out because others hide them.</param>
    /// <param name="depth">How far down around a clump tufts go; 2 is its lowest point.</param>
    public void GrowTufts(Greenery greenery, int tufts = 8, float depth = 1.7f, float tuftSize = 1)
    {
        Dice dice = new(seed);
        for (var clump = 0; clump < clumps.Count; clump++)
        {
            var start = dice.Next() * Tau;
            for (var tuft = 0; tuft < tufts; tuft++)
            {
                var up = 1 - depth * (tuft + .5f) / tufts;
                var (sin, cos) = SinCos(start + tuft * Spiral.Step + dice.Around(.25f));
                Tuft(greenery, clump, new Vector3(0, up, 0) + new Vector3(sin, 0, cos) * Sqrt(1 - up * up), tuftSize, dice);
            }
        }
    }

    /// <summary>Adds a shallow roof of leaves at the end of a twig, ragged all around.</summary>
    private void Tuft(Greenery greenery, int clump, Vector3 direction, float tuftSize, Dice dice)
    {
        const int sides = 4;
        var (_, reach, leafage) = clumps[clump];
        var (place, outward, light, clearance) = Skin(clump, direction, dice.Between(.78f, .98f));
        if (clearance < .82f) return;
        var top = Vector3.Normalize(outward + Vector3.UnitY * .7f + dice.InCube() * .35f);
        var (across, along) = Beside(top);
        var size = reach.X * tuftSize * dice.Between(.84f, 1.26f);
        light *= dice.Between(.8f, .96f) + .25f * direction.Y;   // branches are lighter on top
        if (leafage.Order <= 1) leafage = leafage with { Order = dice.Between(.1f, 1) };
        Vector2 spot = new(dice.Next(), dice.Next());
        int middle = At(default, 0, .02f), first = 0, previous = 0;
        var turn = dice.Next() * Tau;
        for (var side = 0; side < sides; side++)
        {
            var (sin, cos) = SinCos(turn + Tau * (side + dice.Around(.15f)) / sides);
            var next = At(new Vector2(cos, sin) * dice.Between(.85f, 1.2f), dice.Between(.2f, .5f), .77f);
            if (side == 0) first = next;
            else greenery.Face(middle, next, previous);
            previous = next;
        }
        greenery.Face(middle, first, previous);

        // The leaves' normals point up more than outwards, since the tuft would otherwise be invisible from inside the crown.
        int At(Vector2 offset, float depth, float raggedness)
        {
            var sideways = across * offset.X + along * offset.Y;
            return greenery.Point(place + (sideways - top * depth) * size, place - top * size * .5f,
                Vector3.Normalize(outward + (top + sideways) * .5f + Vector3.UnitY),
                leafage with { Colour = Lit(leafage.Colour, light * (1 + .15f * sideways.Y)) }, .5f + depth,
                spot + offset * size / (leaf * LeavesAcross), -raggedness);
        }
    }

    private void Grow(Greenery greenery, int clump, ReadOnlySpan<int> rings, float lowestAngle, int sprays)
    {
        var (middle, reach, leafage) = clumps[clump];
        // The clump's top faces up and away from the other clumps.
        var top = Vector3.Normalize((middle - centre) / (reach.Length() + .01f) + Vector3.UnitY * .9f);
        var (across, along) = Beside(top);
        var scale = (reach.X + reach.Y) / 2 / (leaf * LeavesAcross);
        Vector2 shift = new(Noise.Hash(clump, seed), Noise.Hash(clump, seed + 9));
        (int Corner, bool Hidden)[] above = [At(0, 0)];
        for (var ring = 0; ring < rings.Length; ring++)
        {
            var below = new (int, bool)[rings[ring]];
            for (var side = 0; side < below.Length; side++)
                below[side] = At(lowestAngle * (ring + 1) / rings.Length, Tau * (side + Ahead(ring)) / below.Length);
            Join(greenery, above, Ahead(ring - 1), below, Ahead(ring));
            above = below;
        }

        for (var spray = 0; spray < sprays; spray++)
        {
            float turn = spray * Spiral.Step + clump, slant = .55f + .95f * (spray + .5f) / sprays, half = 1.5f * leaf / reach.X;
            var (left, hidden) = At(slant - .1f, turn - half / Sin(slant), .97f, -.1f);
            if (hidden) continue;
            greenery.Face(left, At(slant - .1f, turn + half / Sin(slant), .97f, -.1f).Corner,
                At(slant + half * .7f, turn, 1 + 1.3f * leaf / reach.X, SprayTip).Corner);
        }

        (int Corner, bool Hidden) At(float slant, float turn, float distance = 1, float? raggedness = null)
        {
            var (sin, cos) = SinCos(turn);
            var direction = top * Cos(slant) + (across * cos + along * sin) * Sin(slant);
            var (place, normal, light, clearance) = Skin(clump, direction, distance);
            // The texture is spread so that leaves keep their shape around the sides, where they are a little smaller.
            return (greenery.Point(place, middle, normal, leafage with { Colour = Lit(leafage.Colour, light) }, .5f,
                shift + new Vector2(cos, sin) * (slant * (.68f + .06f * slant * slant) * distance * scale), raggedness ?? ClumpEdge),
                clearance < .8f);
        }
    }

    /// <summary>
    /// Returns a point on a clump's surface in a direction from its middle, with the normal, the brightness, and how clear it is of the
    /// other clumps: below 1 it lies inside one.
    /// </summary>
    private (Vector3 Place, Vector3 Normal, float Light, float Clearance) Skin(int clump, Vector3 direction, float distance)
    {
        var (middle, reach, _) = clumps[clump];
        var place = middle + direction * reach * (distance * (.82f + .4f * Noise.Soft(seed + clump, direction * 1.5f + new Vector3(5))));
        var clearance = 2f;
        for (var other = 0; other < clumps.Count; other++)
            if (other != clump) clearance = Min(clearance, ((place - clumps[other].Middle) / clumps[other].Reach).Length());
        var normal = Vector3.Normalize(Vector3.Normalize(direction / reach) * .75f + Vector3.Normalize(place - centre) * .45f + Vector3.UnitY * .1f);
        var light = (.62f + .43f * Smooth.Step(-.7f, .9f, direction.Y * .6f + normal.Y * .4f))
            * float.Lerp(.56f, 1, Smooth.Step(.8f, 1.35f, clearance));
        return (place, normal, light, clearance);
    }

    /// <summary>Returns a colour in light or shade. Shade is colder than light.</summary>
    private static Vector3 Lit(Vector3 colour, float light) => colour * Vector3.Lerp(new(.9f, .97f, 1.1f), new(1.04f, 1.01f, .94f), light) * light;

    /// <summary>Returns two directions at right angles to a given one and to each other.</summary>
    private static (Vector3 Across, Vector3 Along) Beside(Vector3 top)
    {
        var across = Vector3.Normalize(Vector3.Cross(top, Abs(top.X) < .8f ? Vector3.UnitX : Vector3.UnitZ));
        return (across, Vector3.Cross(across, top));
    }

    /// <summary>Returns the rotation of a ring in steps of its corners, half a step for every second ring.</summary>
    private static float Ahead(int ring) => ring % 2 == 0 ? 0 : .5f;

    /// <summary>Fills the band between two rings, without the triangles inside other clumps.</summary>
    private static void Join(Greenery greenery, ReadOnlySpan<(int Corner, bool Hidden)> above, float aheadAbove,
        ReadOnlySpan<(int Corner, bool Hidden)> below, float aheadBelow)
    {
        var steps = above.Length == 1 ? 0 : above.Length;
        for (int high = 0, low = 0; high < steps || low < below.Length;)
        {
            var (a, b) = (above[high % above.Length], below[low % below.Length]);
            var down = high == steps || low < below.Length
                && (low + 1 + aheadBelow) / below.Length <= (high + 1 + aheadAbove) / above.Length;
            var c = down ? below[++low % below.Length] : above[++high % above.Length];
            if (!a.Hidden || !b.Hidden || !c.Hidden) greenery.Face(a.Corner, c.Corner, b.Corner);
        }
    }
}
