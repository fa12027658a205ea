using System.Numerics;
using Content.Shaping;
using static System.MathF;

namespace Content.Bodies.Tools;

/// <summary>Axe, bow, arrow and sling.</summary>
public static class Arms
{
    /// <summary>A bearded axe on a long haft.</summary>
    public static readonly Tool Axe = new("Axe",
        new(() => Loft.Lathe(sides: 6, (.020f, -.20f), (.017f, .20f), (.019f, .74f)), Dyes.Wood),
        new(() => Loft.Rings(
        [
            Slice(-.075f, low: .60f, high: .68f, halfThickness: .010f), Slice(-.03f, .585f, .70f, .026f), Slice(.03f, .585f, .70f, .026f),
            Slice(.10f, .57f, .705f, .014f), Slice(.185f, .47f, .745f, .010f), Slice(.225f, .43f, .77f, .001f),
        ]), new(Dyes.Steel * .85f, Shine: .9f), Crease: 20))
    {
        Reach = new(Ahead: .77f, Behind: .2f),
    };

    /// <summary>An arrow held by its nock.</summary>
    public static readonly Tool Arrow = new("Arrow",
        new(() => Loft.Lathe(4, (.007f, 0), (.007f, .82f)), Dyes.Wood),
        new(() => Blades.DoubleEdged((.80f, .012f), (.83f, .040f), (.92f, .003f)), new(Dyes.Steel, Shine: 1)),
        new(() => Feathers(from: .03f, to: .16f, width: .035f), Dyes.Bone));

    /// <summary>A sling: two straps and a broad cradle for stones as large as a head.</summary>
    public static readonly Tool Sling = new("Sling",
        new(() => Loft.Rod(sides: 3, (new(0, 0, -.05f), .013f), (new(.035f, -.05f, .26f), .011f), (new(.085f, -.02f, .56f), .016f))
            .Append(Loft.Rod(3, (new(0, .02f, -.02f), .013f), (new(-.035f, .03f, .26f), .011f), (new(-.085f, .02f, .56f), .016f))),
            Dyes.Leather),
        new(() => Cloth.TwoSided(Cradle, columns: 4, rows: 3, thickness: .014f), Dyes.Leather * 1.25f, Crease: 25))
    {
        Reach = new(.8f, .05f),
    };

    /// <summary>Half of a recurved bow, from the grip to the tip. The string is tied to the last point but one.</summary>
    public static readonly (Vector3 Point, float Radius)[] BowLimb =
    [
        (new(0, .015f, 0), .022f), (new(0, .035f, .14f), .020f), (new(0, .015f, .38f), .024f),
        (new(0, -.085f, .62f), .020f), (new(0, -.185f, .78f), .014f), (new(0, -.165f, .90f), .010f),
    ];

    public static readonly Tool Bow = new("Bow",
        new(() =>
        {
            var lower = BowLimb.Skip(1).Reverse().Select(station => (station.Point * new Vector3(1, 1, -1), station.Radius));
            return Loft.Rod(5, [.. lower, .. BowLimb]);
        }, Dyes.Wood * 1.1f),
        new(() => Loft.Rod(5, (new(0, .02f, -.09f), .026f), (new(0, .02f, .09f), .026f)), Dyes.DarkLeather))
    {
        Reach = new(.9f, .9f),
    };

    /// <summary>Three feathers around a shaft along z.</summary>
    public static Solid Feathers(float from, float to, float width)
    {
        var mesh = new Solid();
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = SinCos(i * Tau / 3);
            var vane = new Vector3(cos, sin, 0) * width;
            int a = mesh.Point(new(0, 0, from + .01f)), b = mesh.Point(new(0, 0, to));
            int c = mesh.Point(new Vector3(0, 0, to - .03f) + vane), d = mesh.Point(new Vector3(0, 0, from) + vane);
            mesh.Quad(a, b, c, d);
            mesh.Quad(a, d, c, b);
        }
        return mesh;
    }

    private static Vector3 Cradle(float u, float v)
    {
        var (sin, cos) = SinCos((u - .5f) * PI);
        return new(.105f * sin, (v - .5f) * .17f * (.45f + .55f * cos), .56f + .22f * cos * (1 - .35f * Abs(v * 2 - 1)));
    }

    /// <summary>Returns a slice of a tool's head, which reaches from a low to a high z.</summary>
    internal static Vector3[] Slice(float y, float low, float high, float halfThickness) =>
        [new(halfThickness, y, high), new(halfThickness, y, low), new(-halfThickness, y, low), new(-halfThickness, y, high)];
}
