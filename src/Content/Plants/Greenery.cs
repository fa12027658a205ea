using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>What foliage is like: its colour, how far wind moves it, and how much sun shines through.</summary>
public readonly record struct Leafage(Vector3 Colour, float Sway, float Shine = .4f)
{
    public static Leafage operator *(Leafage leafage, float light) => leafage with { Colour = leafage.Colour * light };
}

/// <summary>The few things that plants are made of, written into one shape.</summary>
public readonly struct Greenery(Shape shape)
{
    /// <summary>A bough along a few points, round and thinner towards its end; bark is coloured by ring and side.</summary>
    public void Bough(ReadOnlySpan<Vector3> spine, float thick, float thin, int sides, Func<int, int, Vector3> bark)
    {
        uint first = (uint)shape.Vertices.Length;
        for (int ring = 0; ring < spine.Length; ring++)
        {
            Vector3 along = Vector3.Normalize(spine[Math.Min(ring + 1, spine.Length - 1)] - spine[Math.Max(ring - 1, 0)]);
            Vector3 across = Vector3.Normalize(Vector3.Cross(along, Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY));
            Vector3 third = Vector3.Cross(along, across);
            float girth = float.Lerp(thick, thin, ring / (spine.Length - 1f));
            for (int side = 0; side < sides; side++)
            {
                Vector3 outward = across * Cos(Tau * side / sides) + third * Sin(Tau * side / sides);
                shape.Point(spine[ring] + outward * girth, outward, bark(ring, side));
            }
        }
        shape.Sleeve(first, (uint)spine.Length, (uint)sides);
    }

    /// <summary>One triangle for a handful of small leaves.</summary>
    public void Fleck(Vector3 stalk, Vector3 tip, Vector3 across, Vector3 normal, Leafage leafage) => shape.Face(
        Point(stalk - across, normal, leafage * .86f),
        Point(stalk + across, normal, leafage * .94f),
        Point(tip, normal, leafage * 1.1f));

    /// <summary>A leaf or a blade: a kite, narrow and dark at its stalk, pointed and light at its tip.</summary>
    public void Leaf(Vector3 stalk, Vector3 tip, Vector3 across, Vector3 normal, Leafage leafage, float stalkLight = .8f)
    {
        Vector3 middle = Vector3.Lerp(stalk, tip, .45f);
        uint start = Point(stalk, normal, leafage with { Colour = leafage.Colour * stalkLight, Sway = leafage.Sway * .7f });
        uint left = Point(middle - across, normal, leafage), right = Point(middle + across, normal, leafage * .94f);
        shape.Face(start, left, right);
        shape.Face(left, Point(tip, normal, leafage * 1.1f), right);
    }

    /// <summary>A dome of foliage, ragged, dark below and light above: a pad of needles, or a whole crown far away.</summary>
    public void Dome(Vector3 middle, Vector3 size, Leafage leafage, Dice dice)
    {
        const uint sides = 6;
        float turn = dice.Next() * Tau;
        uint top = Point(middle + Vector3.UnitY * size.Y, Vector3.UnitY, leafage * 1.12f), first = top + 1;
        foreach ((float high, float wide, float light) in (ReadOnlySpan<(float, float, float)>)[(.5f, .8f, 1), (-.5f, 1, .7f)])
            for (int side = 0; side < sides; side++)
            {
                float angle = turn + Tau * (side + (high < 0 ? .5f : 0)) / sides, reach = wide * dice.Between(.78f, 1.2f);
                Vector3 outward = new(Cos(angle) * reach, high + dice.Around(.16f), Sin(angle) * reach);
                Point(middle + outward * size, Vector3.Normalize(outward + Vector3.UnitY * .3f), leafage * (light * dice.Between(.92f, 1.08f)));
            }
        for (uint side = 0; side < sides; side++)
        {
            uint next = (side + 1) % sides;
            shape.Face(top, first + side, first + next);
            shape.Face(first + side, first + sides + side, first + next);
            shape.Face(first + next, first + sides + side, first + sides + next);
        }
    }

    /// <summary>A whorl of evergreen boughs: a cone with a ragged, drooping hem. The colour may depend on the way it looks.</summary>
    public void Whorl(Vector3 hub, float reach, float droop, int points, Func<Vector3, Vector3> colour, Dice dice)
    {
        uint top = Point(hub, Vector3.UnitY, new(colour(Vector3.UnitY) * .5f, 0, .1f)), first = top + 1, corners = (uint)points * 2;
        float turn = dice.Next() * Tau;
        for (int corner = 0; corner < corners; corner++)
        {
            bool tip = corner % 2 == 0;
            float angle = turn + Tau * corner / corners + dice.Around(.12f), far = tip ? dice.Between(.85f, 1.15f) : dice.Between(.62f, .76f);
            Vector3 way = new(Cos(angle), 0, Sin(angle)), normal = Vector3.Normalize(way + Vector3.UnitY * .7f);
            Vector3 place = hub + way * far * reach - Vector3.UnitY * droop * far * (tip ? 1 : .66f);
            Point(place, normal, new(colour(normal) * (tip ? 1.12f : .66f), tip ? .08f : .03f, .12f));
        }
        for (uint corner = 0; corner < corners; corner++)
            shape.Face(top, first + corner, first + (corner + 1) % corners);
    }

    private uint Point(Vector3 place, Vector3 normal, Leafage leafage) =>
        shape.Point(place, normal, leafage.Colour, leafage.Sway, leafage.Shine);
}
