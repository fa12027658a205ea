using System.Collections.Concurrent;
using Content.InterfaceArt.Pieces;

namespace Roguelike.Maps;

/// <summary>
/// Paints the boards of the road signs: weathered planks with the sign carved in that the map shows for a place. Each board is painted once
/// and kept.
/// </summary>
public static class SignBoardArt
{
    /// <summary>Cells along each side of a carved sign.</summary>
    private const int Mask = 128;

    /// <summary>Pixels along each side of a board.</summary>
    private const int Face = 256;

    /// <summary>Pixels along each side of the sign on its board, and those that stay free at the left and below.</summary>
    private const int IconSpan = 176, IconLeft = 40, IconBottom = 22;

    private static readonly Colour
        Wood = new(.46f, .39f, .31f), Groove = new(.12f, .09f, .07f), GrooveLit = new(.6f, .5f, .38f), Bronze = new(.5f, .34f, .15f),
        BronzeLit = new(.88f, .7f, .4f);

    private static readonly ConcurrentDictionary<string, Lazy<Texture>> Boards = [];
    private static readonly ConcurrentDictionary<RouteNode, float[]> Icons = [];

    /// <summary>The planks that all boards share, with the lightness of their grain.</summary>
    private static readonly Lazy<(Colour Colour, float Grain)[]> Planks = new(static () =>
    {
        var planks = new (Colour, float)[Face * Face];
        AllCores.For(0, Face, y =>
        {
            for (var x = 0; x < Face; x++) planks[y * Face + x] = Plank(x, y);
        });
        return planks;
    });

    /// <summary>Returns a board without a sign.</summary>
    public static Texture Blank => Board(null, []);

    /// <summary>Paints the boards of all kinds of places in advance, so that no frame of a fight has to wait for one.</summary>
    public static void Prepare()
    {
        foreach (var node in Enum.GetValues<RouteNode>()) Carved(node);
    }

    public static Texture Carved(RouteNode node) => Board(node, []);

    /// <summary>Returns a board whose carving is filled with a route's colour, or with two colours side by side.</summary>
    public static Texture Painted(RouteNode node, params Colour[] colours) => Board(node, colours);

    private static Texture Board(RouteNode? node, Colour[] colours) =>
        Boards.GetOrAdd($"{node} {string.Join(' ', colours)}", _ => new(() => DiskCache.Get(() => PaintBoard(node, colours)))).Value;

    private static Texture PaintBoard(RouteNode? node, Colour[] colours)
    {
        var icon = node is { } place ? Icons.GetOrAdd(place, Carving) : null;
        var (pixels, planks) = (new byte[Face * Face * 4], Planks.Value);
        AllCores.For(0, Face, y =>
        {
            for (var x = 0; x < Face; x++)
            {
                var at = y * Face + x;
                BitConverter.TryWriteBytes(pixels.AsSpan(at * 4), (Paint(x, y, planks[at], node, icon, colours) with { A = 1 }).Packed());
            }
        });
        return new(Face, Face, pixels, name: "SignFace") { Repeats = false, Anisotropy = 4 };
    }

    /// <summary>Returns how much of each cell of a place's sign is cut away, from 0 to 1, the lowest row first.</summary>
    private static float[] Carving(RouteNode place)
    {
        var pixels = RouteSigns.Carving($"{place}").Pixels;
        return [.. Enumerable.Range(0, Mask * Mask).Select(cell => pixels[4 * ((Mask - 1 - cell / Mask) * Mask + cell % Mask) + 3] / 255f)];
    }

    private static (Colour Colour, float Grain) Plank(int x, int y)
    {
        // Three planks with dark seams, the grain along them, one crack, and a rim that the weather has darkened.
        var seam = MathF.Min(MathF.Min(MathF.Abs(y - Face / 3f), MathF.Abs(y - Face / 1.5f)) / 2.2f, 1);
        var bend = Noise.Gradient(.01f * x, .02f * y);
        var grain = Math.Clamp(Noise.Gradient(.012f * x + 3, .16f * y + 2.5f * bend), 0, 1);
        var colour = Wood * ((.74f + .36f * grain) * (.45f + .55f * seam));
        if (x > 140 && MathF.Abs(y - (.06f * (Face - x) + 3 * MathF.Sin(.09f * x) + 128)) < 1.2f) colour *= .5f;
        colour *= .55f + .45f * Math.Clamp(Math.Min(Math.Min(x, Face - 1 - x), Math.Min(y, Face - 1 - y)) / 22f, 0, 1);
        return (colour, grain);
    }

    private static Colour Paint(int x, int y, (Colour Colour, float Grain) plank, RouteNode? node, float[]? icon, Colour[] colours)
    {
        var (colour, grain) = plank;
        if (node is not { } place || icon is null) return colour;

        // A worn stripe in the place's colour, above the sign.
        if (y is >= 221 and <= 243 && Noise.Gradient(.08f * x, .3f * y) > .32f)
            colour = Colour.Mix(colour, RoutePlace.Of(place).Accent * (.8f + .25f * grain), .85f);
        var cut = Cut(icon, x, y);
        // The wood is darker to the lower right of a cut.
        if (cut <= 0) return Cut(icon, x - 2, y + 2) > .5f ? colour * .8f : colour;
        // Light from above falls on a groove's lower edge.
        var lit = Math.Clamp(cut * (1 - Cut(icon, x, y - 4)), 0, 1);
        Colour fill;
        if (colours.Length > 0)
        {
            var paint = colours[x >= Face / 2 && colours.Length > 1 ? 1 : 0];
            fill = Colour.Mix(paint * .78f, paint * 1.12f, lit);
        }
        else fill = place == RouteNode.Boss ? Colour.Mix(Bronze, BronzeLit, lit) : Colour.Mix(Groove, GrooveLit, lit);
        return Colour.Mix(colour, fill, cut);
    }

    /// <summary>Returns how much of a board's pixel the sign covers, from 0 to 1.</summary>
    private static float Cut(float[] icon, int x, int y) =>
        x is < IconLeft or >= IconLeft + IconSpan || y is < IconBottom or >= IconBottom + IconSpan
            ? 0
            : icon[Mask * (y - IconBottom) / IconSpan * Mask + Mask * (x - IconLeft) / IconSpan];
}
