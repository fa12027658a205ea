using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Pictures of what boons are about, where no other row of pictures has one.</summary>
public static class BoonSigns
{
    private static readonly PieceMaterial
        Fur = PieceMaterial.Of(0x6E6A64), Pale = PieceMaterial.Of(0xA8A196), Crust = PieceMaterial.Of(0xB07A3A), Crumb = PieceMaterial.Of(0xE8CF9A),
        Felt = PieceMaterial.Of(0x453C33), Feather = PieceMaterial.Of(0x7A5D3E), Leather = PieceMaterial.Of(0x7A4F2C),
        River = PieceMaterial.Of(0x4E7C9A), Skin = PieceMaterial.Of(0xC79A72), Wool = PieceMaterial.Of(0x3B342D);

    private static SKPath Drop => Shapes.Traced("M 50 4 C 58 28 84 44 84 68 C 84 86 68 97 50 97 C 32 97 16 86 16 68 C 16 44 42 28 50 4 Z");

    private static readonly OrderedDictionary<string, Func<Part[]>> Signs = new()
    {
        ["Wolf"] = static () =>
        [
            Shapes.Traced("M 14 2 L 38 22 L 62 22 L 86 2 C 92 22 90 36 84 46 L 95 62 L 70 70 L 58 94 L 42 94 L 30 70 "
                + "L 5 62 L 16 46 C 10 36 8 22 14 2 Z").Full(Fur, 6),
            Shapes.Traced("M 50 46 L 62 60 L 57 88 L 43 88 L 38 60 Z").Full(Pale, 4),
            Shapes.Polygon(24, 44, 42, 52, 36, 57, 28, 54).With(Shapes.Polygon(76, 44, 58, 52, 64, 57, 72, 54)).Drawn(PieceMaterial.Ember),
            Shapes.Polygon(42, 80, 58, 80, 50, 91).Drawn(PieceMaterial.Ink),
        ],
        ["Bread"] = static () =>
        [
            Shapes.Disc(50, 54, 44).Full(Crust, 9),
            Shapes.Traced("M 50 18 L 50 90 M 14 54 L 86 54").Line(9, SKStrokeCap.Round).Drawn(Crumb),
        ],
        ["Kin"] = static () => [.. Man(24, top: 22, PieceMaterial.Blood), .. Man(76, 22, Crust), .. Man(50, 34, PieceMaterial.Umber)],
        ["Blood"] = static () => [Drop.Full(PieceMaterial.Blood, 9)],
        ["Water"] = static () => [Drop.Full(River, 9), Shapes.Traced("M 32 66 C 32 80 42 86 50 87").Line(6, SKStrokeCap.Round).Drawn(PieceMaterial.Chalk)],
        ["Falcon"] = static () =>
        [
            Shapes.Traced("M 50 30 C 30 4 12 2 2 8 C 12 18 12 34 24 46 L 18 50 C 28 58 38 58 44 56 L 40 78 L 50 97 L 60 78 "
                + "L 56 56 C 62 58 72 58 82 50 L 76 46 C 88 34 88 18 98 8 C 88 2 70 4 50 30 Z").Full(Feather, 5),
            Shapes.Disc(50, 28, 10).Full(Pale, 4), Shapes.Polygon(46, 32, 54, 32, 50, 42).Drawn(PieceMaterial.Ember),
        ],
        ["Hat"] = static () =>
        [
            Shapes.Traced("M 14 26 C 20 8 80 8 86 26 L 80 84 C 64 94 36 94 20 84 Z").Full(Wool, 8),
            Shapes.Traced("M 28 34 C 34 30 38 38 44 34 M 56 40 C 62 36 66 44 72 40 M 34 58 C 40 54 44 62 50 58 M 58 66 C 64 62 68 70 72 66")
                .Line(4, SKStrokeCap.Round).Drawn(Fur),
        ],
        ["Boot"] = static () =>
        [
            Shapes.Traced("M 26 4 L 62 4 L 60 58 C 74 62 96 68 96 84 L 96 90 L 24 90 C 22 70 28 60 26 4 Z").Full(Leather, 7),
            Shapes.Traced("M 26 4 L 62 4 L 62 16 L 26 16 Z").Cut(PieceMaterial.Bronze), Shapes.Box(22, 88, 97, 96).Flat(Felt),
        ],
        ["Smoke"] = static () =>
        [
            Shapes.Union(Shapes.Disc(30, 70, 24), Shapes.Disc(66, 72, 22), Shapes.Disc(50, 48, 24), Shapes.Disc(68, 30, 17), Shapes.Disc(56, 12, 9))
                .Full(Pale, 9),
        ],
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) => Inlaid.Make(margin: 4, Signs[name]());

    /// <summary>Returns a man's head, hat and shoulders.</summary>
    private static Part[] Man(float x, float top, PieceMaterial coat) =>
    [
        Shapes.Traced("M -26 74 C -26 44 -14 38 0 38 C 14 38 26 44 26 74 Z").Moved(x, top).Full(coat, 5),
        Shapes.Disc(x, top + 24, 13).Full(Skin, 4),
        Shapes.Traced("M -16 20 C -20 -6 20 -6 16 20 C 8 15 -8 15 -16 20 Z").Moved(x, top).Full(Wool, 4),
    ];
}
