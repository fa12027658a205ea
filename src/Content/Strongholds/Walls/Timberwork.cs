using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>Makes poles, stakes and tents.</summary>
internal static class Timberwork
{
    /// <summary>Adds a pole with four sides, lighter at the top. Its ends are open.</summary>
    public static void Pole(this Shape shape, Vector3 from, Vector3 to, float thick, float thin, Vector3 colour,
        float foot = .75f)
    {
        var way = Vector3.Normalize(to - from);
        var aside = Vector3.Normalize(Vector3.Cross(MathF.Abs(way.Y) > .9f ? Vector3.UnitX : Vector3.UnitY, way));
        var across = Vector3.Cross(way, aside);
        ReadOnlySpan<Vector3> around = [aside, across, -aside, -across];
        for (var i = 0; i < 4; i++)
        {
            Vector3 a = around[i], b = around[(i + 1) % 4];
            var light = colour * (.9f + .14f * (a.Y + b.Y));
            shape.Slab(from + a * thick, from + b * thick, to + b * thin, to + a * thin, a + b, light, light * foot);
        }
    }

    /// <summary>Adds a pole that is cut to a point.</summary>
    public static void Stake(this Shape shape, Vector3 foot, Vector3 way, float high, float thick, Vector3 colour, Vector3 cut)
    {
        var top = foot + way * high;
        shape.Pole(foot, top, thick, thick * .9f, colour, .5f);
        shape.Pole(top, top + way * thick * 3.2f, thick * .9f, 0, cut, 1);
    }

    /// <summary>Adds a bent thing, such as a horn, a rib or a bough.</summary>
    public static void Horn(this Shape shape, ReadOnlySpan<Vector3> path, float thick, float thin, Vector3 colour)
    {
        for (var part = 0; part + 1 < path.Length; part++)
            shape.Pole(path[part], path[part + 1], float.Lerp(thick, thin, part / (path.Length - 1f)),
                float.Lerp(thick, thin, (part + 1) / (path.Length - 1f)), colour, 1);
    }

    /// <summary>Adds a lump with eight sides, for things that fly about and are seen from all sides.</summary>
    public static void Shard(this Shape shape, Dice dice, float size, Vector3 colour)
    {
        Span<Vector3> points = [new(size, 0, 0), new(0, 0, size), new(-size, 0, 0), new(0, 0, -size), new(0, size * .8f, 0),
            new(0, -size * .8f, 0)];
        foreach (ref var point in points) point += dice.Direction() * (size * .3f);
        for (var side = 0; side < 4; side++)
            for (var end = 4; end < 6; end++)
            {
                Vector3 a = points[side], b = points[(side + 1) % 4], c = points[end];
                shape.Facet(a, b, c, a + b + c, colour * dice.Between(.8f, 1.2f) * (end == 4 ? 1 : .7f));
            }
    }

    /// <summary>Adds a felt tent with its poles through the top.</summary>
    public static void FeltTent(this BuildingParts made, Dice dice, Vector3 at, float reach, float high, Vector3 felt,
        float facing)
    {
        const int sides = 8;
        ReadOnlySpan<(float Up, float Far, float Light)> rings =
            [(0, 1, .55f), (.42f, .86f, .92f), (.78f, .42f, 1.06f), (1, .07f, 1.15f)];
        var shape = made.Body;
        var first = shape.Corners.Length;
        foreach (var (up, far, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides + facing);
                Vector3 way = new(sin, 0, cos);
                shape.Add(at + way * (reach * far * dice.Between(.95f, 1.05f)) + new Vector3(0, up * high - .05f, 0),
                    Vector3.Normalize(way + new Vector3(0, .6f, 0)), felt * light * (side % 2 == 0 ? .84f : 1.1f));
            }
        shape.Tube(first, rings.Length, sides);
        for (var pole = 0; pole < 4; pole++)
        {
            var (sin, cos) = MathF.SinCos(pole * 1.57f + facing + .4f);
            made.Body.Pole(at + new Vector3(-sin * .1f, high * .88f, -cos * .1f),
                at + new Vector3(sin * .4f, high * 1.2f + dice.Around(.1f), cos * .4f), .05f, .04f, Masonry.Timber * .8f);
        }
        var (s, c) = MathF.SinCos(facing + MathF.PI);
        Vector3 front = new(s, 0, c), aside = new(c, 0, -s);
        made.Body.Facet(at + front * (reach * 1.03f) + aside * .5f, at + front * (reach * 1.03f) - aside * .5f,
            at + front * (reach * .72f) + new Vector3(0, high * .52f, 0), front + Vector3.UnitY, Masonry.Gloom);
    }
}
