using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>Makes poles, stakes and tents.</summary>
internal static class Timberwork
{
    /// <summary>Adds a pole with four sides, lighter at the top. Its ends are open.</summary>
    /// <param name="footBrightness">Brightness at the start, relative to the end.</param>
    public static void Pole(this Shape shape, Vector3 from, Vector3 to, float startRadius, float endRadius, Vector3 colour,
        float footBrightness = .75f)
    {
        var direction = Vector3.Normalize(to - from);
        var sideways = Vector3.Normalize(Vector3.Cross(MathF.Abs(direction.Y) > .9f ? Vector3.UnitX : Vector3.UnitY, direction));
        var across = Vector3.Cross(direction, sideways);
        ReadOnlySpan<Vector3> around = [sideways, across, -sideways, -across];
        for (var i = 0; i < 4; i++)
        {
            Vector3 a = around[i], b = around[(i + 1) % 4];
            var light = colour * (.9f + .14f * (a.Y + b.Y));
            shape.Slab(from + a * startRadius, from + b * startRadius, to + b * endRadius, to + a * endRadius, a + b, light, light * footBrightness);
        }
    }

    /// <summary>Adds a pole that is cut to a point.</summary>
    public static void Stake(this Shape shape, Vector3 foot, Vector3 direction, float length, float radius, Vector3 colour, Vector3 cutColour)
    {
        var top = foot + direction * length;
        shape.Pole(foot, top, radius, radius * .9f, colour, .5f);
        shape.Pole(top, top + direction * radius * 3.2f, radius * .9f, endRadius: 0, cutColour, footBrightness: 1);
    }

    /// <summary>Adds a bent thing, such as a horn, a rib or a bough.</summary>
    public static void Horn(this Shape shape, ReadOnlySpan<Vector3> path, float startRadius, float endRadius, Vector3 colour)
    {
        for (var part = 0; part + 1 < path.Length; part++)
            shape.Pole(path[part], path[part + 1], float.Lerp(startRadius, endRadius, part / (path.Length - 1f)),
                float.Lerp(startRadius, endRadius, (part + 1) / (path.Length - 1f)), colour, 1);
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
    /// <param name="facing">Radians that the tent is turned; at 0 its door faces -z.</param>
    public static void FeltTent(this BuildingParts building, Dice dice, Vector3 at, float radius, float height, Vector3 felt,
        float facing)
    {
        const int sides = 8;
        ReadOnlySpan<(float Height, float Radius, float Light)> rings =
            [(0, 1, .55f), (.42f, .86f, .92f), (.78f, .42f, 1.06f), (1, .07f, 1.15f)];
        var shape = building.Body;
        var first = shape.Vertices.Length;
        foreach (var (ringHeight, ringRadius, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides + facing);
                Vector3 direction = new(sin, 0, cos);
                shape.Add(at + direction * (radius * ringRadius * dice.Between(.95f, 1.05f)) + new Vector3(0, ringHeight * height - .05f, 0),
                    Vector3.Normalize(direction + new Vector3(0, .6f, 0)), felt * light * (side % 2 == 0 ? .84f : 1.1f));
            }
        shape.Tube(first, rings.Length, sides);
        for (var pole = 0; pole < 4; pole++)
        {
            var (sin, cos) = MathF.SinCos(pole * 1.57f + facing + .4f);
            building.Body.Pole(at + new Vector3(-sin * .1f, height * .88f, -cos * .1f),
                at + new Vector3(sin * .4f, height * 1.2f + dice.Around(.1f), cos * .4f), .05f, .04f, Masonry.Timber * .8f);
        }
        var (frontSin, frontCos) = MathF.SinCos(facing + MathF.PI);
        Vector3 front = new(frontSin, 0, frontCos), sideways = new(frontCos, 0, -frontSin);
        building.Body.Facet(at + front * (radius * 1.03f) + sideways * .5f, at + front * (radius * 1.03f) - sideways * .5f,
            at + front * (radius * .72f) + new Vector3(0, height * .52f, 0), front + Vector3.UnitY, Masonry.Gloom);
    }
}
