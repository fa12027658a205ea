using System.Numerics;
using Content.Shaping;

namespace Content.Bodies.Tools;

/// <summary>Swords, daggers and other blades, all a fifth larger than real ones.</summary>
public static class Blades
{
    private static readonly Paint Steel = new(Dyes.Steel, Shine: 1);
    private static readonly Paint Bronze = new(Dyes.Bronze, Shine: .6f);

    /// <summary>A long curved sabre without a guard.</summary>
    public static readonly Tool Sabre = new("Sabre",
        new(() => SingleEdged(
            (.075f, .060f, 0), (.25f, .064f, .002f), (.50f, .068f, -.012f),
            (.74f, .070f, -.045f), (.90f, .060f, -.082f), (1.06f, .004f, -.135f)), Steel, Crease: 22),
        new(() => Grip(from: -.09f, to: .07f, radius: .018f), Dyes.DarkLeather),
        new(() => Loft.Rod(sides: 6, (new(0, .018f, -.135f), .008f), (new(0, .010f, -.115f), .028f), (new(0, 0, -.085f), .021f))
            .Append(Loft.Rod(6, (new(0, 0, .060f), .026f), (new(0, 0, .085f), .024f))), Bronze))
    {
        Reach = new(Ahead: 1.02f, Behind: .13f),
    };

    /// <summary>A straight sword with a short cross.</summary>
    public static readonly Tool Sword = new("Sword",
        new(() => DoubleEdged((.08f, .058f), (.80f, .048f), (.90f, .036f), (.98f, .003f)), Steel, Crease: 20),
        new(() => Grip(-.08f, .07f, .017f), Dyes.DarkLeather),
        new(() => Loft.Rod(4, (new(0, -.10f, .085f), .010f), (new(0, 0, .07f), .019f), (new(0, .10f, .085f), .010f))
            .Append(Loft.Rod(6, (new(0, 0, -.12f), .014f), (new(0, 0, -.10f), .029f), (new(0, 0, -.075f), .020f))), Bronze))
    {
        Reach = new(.98f, .12f, BothEdges: true),
    };

    /// <summary>A sword for two hands, or for one hand of a giant.</summary>
    public static readonly Tool GreatSword = new("SeskaSword",
        new(() => DoubleEdged((.10f, .10f), (.30f, .085f), (1.35f, .075f), (1.55f, .055f), (1.66f, .004f)), Steel, Crease: 20),
        new(() => Grip(-.20f, .09f, .020f), Dyes.DarkLeather),
        new(() => Loft.Rod(4, (new(0, -.19f, .115f), .014f), (new(0, 0, .09f), .026f), (new(0, .19f, .115f), .014f))
            .Append(Loft.Rod(6, (new(0, 0, -.26f), .018f), (new(0, 0, -.23f), .040f), (new(0, 0, -.19f), .024f))), Bronze))
    {
        Reach = new(1.66f, .26f, BothEdges: true),
    };

    /// <summary>The long dagger of the mountains.</summary>
    public static readonly Tool Dagger = new("Kinzhal",
        new(() => DoubleEdged((.06f, .060f), (.34f, .046f), (.44f, .028f), (.52f, .003f)), Steel, Crease: 20),
        new(() => Loft.Lathe(sides: 6, (.026f, -.095f), (.014f, -.07f), (.015f, .05f), (.030f, .07f)), Dyes.DarkLeather))
    {
        Reach = new(.52f, .1f, BothEdges: true),
    };

    /// <summary>A slab of bad iron with a notched edge.</summary>
    public static readonly Tool Cleaver = new("Cleaver",
        new(() => SingleEdged(
            (.07f, .045f, 0), (.20f, .060f, .005f), (.26f, .050f, 0), (.33f, .080f, .012f), (.47f, .098f, .016f),
            (.52f, .078f, .006f), (.58f, .110f, .018f), (.72f, .070f, -.012f), (.75f, .012f, -.040f)),
            new(Dyes.Iron, Shine: .4f), Crease: 22),
        new(() => Grip(-.12f, .09f, .020f), Dyes.DarkLeather))
    {
        Reach = new(.75f, .12f),
    };

    /// <summary>A tool for cutting hedges, used as a weapon.</summary>
    public static readonly Tool Billhook = new("Billhook",
        new(() => SingleEdged(
            (.30f, .034f, 0), (.36f, .078f, .010f), (.54f, .088f, .014f), (.66f, .090f, .030f), (.73f, .068f, .072f),
            (.75f, .010f, .128f)), new(Dyes.Iron, Shine: .4f), Crease: 22),
        new(() => Loft.Lathe(6, (.024f, -.17f), (.018f, .05f), (.020f, .34f)), Dyes.Wood * .7f))
    {
        Reach = new(.75f, .12f),
    };

    /// <summary>A branch with nails driven through its head.</summary>
    public static readonly Tool NailedClub = new("NailedClub",
        new(() => Loft.Rod(6, (new(0, 0, -.14f), .018f), (new(0, .004f, .12f), .024f), (new(.006f, -.008f, .42f), .042f),
            (new(-.004f, .006f, .64f), .060f), (new(0, 0, .74f), .040f)), Dyes.Wood * .62f, Crease: 25),
        new(() =>
        {
            Solid nails = new();
            for (var i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * Spiral.Step);
                Vector3 direction = new(cos, sin, .2f), root = new(0, 0, .44f + .042f * i);
                nails.Append(Loft.Rod(3, (root, .012f), (root + direction * .115f, .002f)));
            }
            return nails;
        }, new(Dyes.Iron * 1.2f, Shine: .5f)))
    {
        Reach = new(.75f, .12f),
    };

    /// <summary>Returns a single-edged blade through stations of (distance from the fist, width, shift towards the edge).</summary>
    public static Solid SingleEdged(params ReadOnlySpan<(float Z, float Width, float Y)> stations)
    {
        var rings = new List<Vector3[]>();
        foreach (var (z, width, y) in stations)
        {
            var halfThickness = MathF.Min(.017f, width * .3f);
            rings.Add(
            [
                new(halfThickness, y + width * .08f, z), new(0, y + width * .5f, z), new(-halfThickness, y + width * .08f, z),
                new(-halfThickness * .8f, y - width * .5f, z), new(halfThickness * .8f, y - width * .5f, z),
            ]);
        }
        return Loft.Rings(rings);
    }

    /// <summary>Returns a double-edged blade with a ridge, through stations of (distance from the fist, width).</summary>
    public static Solid DoubleEdged(params ReadOnlySpan<(float Z, float Width)> stations)
    {
        var rings = new List<Vector3[]>();
        foreach (var (z, width) in stations)
        {
            var halfThickness = MathF.Min(.018f, width * .3f);
            rings.Add([new(halfThickness, 0, z), new(0, width / 2, z), new(-halfThickness, 0, z), new(0, -width / 2, z)]);
        }
        return Loft.Rings(rings);
    }

    private static Solid Grip(float from, float to, float radius) =>
        Loft.Lathe(6, (radius, from), (radius * .85f, 0), (radius, to));
}
