using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Pictures of the home village's buildings, by the names that the village gives them.</summary>
public static class AulSigns
{
    private static readonly PieceMaterial
        Steel = PieceMaterial.Of(0x6F7880, .8f), Soot = PieceMaterial.Of(0x3E3A36, .5f),
        Wood = PieceMaterial.Of(0x6B4A2C), Glow = PieceMaterial.Of(0xF2B04A);

    private static SKPath Flame =>
        Shapes.Traced("M 50 98 C 32 98 27 82 34 68 C 36 74 40 74 40 69 C 39 52 46 42 56 30 C 54 46 62 50 63 60 C 66 58 "
            + "67 54 66 50 C 74 62 76 98 50 98 Z");

    private static readonly OrderedDictionary<string, Func<Picture>> Signs = new()
    {
        ["Tower"] = static () => Inlaid.Make(margin: 11, [
            Shapes.Polygon(8, 95, 12, 74, 40, 72, 42, 95).Flat(RouteSigns.Shade),
            Shapes.Polygon(58, 95, 60, 78, 90, 80, 94, 95).Flat(RouteSigns.Shade),
            .. RouteSigns.Watchtower,
            Shapes.Traced("M 50 3 L 50 -6 L 66 -2 L 50 3 Z").Drawn(PieceMaterial.Blood),
        ]),
        ["Smithy"] = static () => Inlaid.Make(6, [
            Shapes.Traced("M 22 97 L 25 80 L 75 80 L 78 97 Z").Flat(Wood),
            Shapes.Traced("M 30 48 L 94 48 L 94 58 C 80 59 70 62 68 70 L 78 78 L 78 84 L 24 84 L 24 78 L 36 70 C 34 62 18 62 4 50 Z").Cut(Steel),
            Shapes.Traced("M 44 44 L 50 30 L 55 44 Z").With(Shapes.Diamond(36, 34, 7, 9)).With(Shapes.Diamond(62, 30, 6, 8)).Drawn(Glow),
            Shapes.Stroke(56, 12, 96, 34, 8).Flat(Wood),
            Shapes.Polygon(38, 20, 52, -2, 70, 9, 56, 31).Cut(Soot),
        ]),
        ["Hearth"] = static () => Inlaid.Make(9, [
            Flame.Moved(-21, 8, .86f).Flat(PieceMaterial.Ember), Flame.Mirrored(50).Moved(35, 8, .86f).Flat(PieceMaterial.Ember),
            Flame.Moved(2, 10, .86f).Flat(Glow),
            Shapes.Stroke(10, 99, 90, 92, 9).Flat(Wood), Shapes.Stroke(12, 91, 90, 99, 9).Flat(Wood),
            Shapes.Ring(50, 8, 7, 3).With(Shapes.Ring(50, 20, 7, 3)).Cut(Soot),
            Shapes.Traced("M 24 46 C 26 22 74 22 76 46").Line(5, SKStrokeCap.Round).Cut(Soot),
            Shapes.Traced("M 20 44 L 80 44 C 84 66 70 78 50 78 C 30 78 16 66 20 44 Z").Full(Soot, 6),
            Shapes.Rounded(15, 40, 85, 49, 4).Cut(PieceMaterial.Bronze),
        ]),
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) => Signs[name]();
}
