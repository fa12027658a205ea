using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Small inlaid pictures of the places on a route, by the names that the route gives them.</summary>
public static class RouteSigns
{
    public static readonly PieceMaterial
        Blade = PieceMaterial.Of(0x77808A, .7f), Wall = PieceMaterial.Of(0x9A8566),
        Shade = PieceMaterial.Of(0x5F4F3D), Roof = PieceMaterial.Of(0x453A2E);
    private static readonly PieceMaterial Giant = PieceMaterial.Of(0x4A5157), Brow = PieceMaterial.Of(0x6A7278), Horn = PieceMaterial.Of(0x8C7B62);

    /// <summary>For each place the margin around its sign, and its parts. Broad signs need more margin to stay inside a round frame.</summary>
    private static readonly OrderedDictionary<string, (float Room, Func<Part[]> Parts)> Signs = new()
    {
        ["Battle"] = (2, static () => [.. Sabre(-42), .. Sabre(42)]),
        ["UlmarCamp"] = (10, static () => Camp),
        ["Watchtower"] = (2, static () => Watchtower),
        ["Village"] = (10, static () => Village),
        ["Boss"] = (2, static () => Boss),
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) => Inlaid.Make(Signs[name].Room, Signs[name].Parts());

    /// <summary>
    /// Returns the sign as a carver would cut it into wood. Its pixels are opaque where the knife goes in; doors, eyes and the edges
    /// between parts stay uncut.
    /// </summary>
    public static Picture Carving(string name)
    {
        const float room = 2, size = 100 + 2 * room;
        return Picture.Paint(size, size, 128 / size, canvas =>
        {
            canvas.Translate(room, room);
            using SKPaint knife = new() { IsAntialias = true };
            using SKPaint spare = new() { IsAntialias = true, BlendMode = SKBlendMode.DstOut, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 3 };
            foreach (var part in Signs[name].Parts())
            {
                canvas.DrawPath(part.Shape, spare);
                if (part.Material != PieceMaterial.Ink) canvas.DrawPath(part.Shape, knife);
            }
        });
    }

    public static Part[] Watchtower =>
    [
        Shapes.Polygon(33, 95, 37, 32, 54, 32, 55, 95).Flat(Wall),
        Shapes.Polygon(55, 95, 54, 32, 64, 32, 68, 95).Flat(Shade),
        Shapes.Polygon(31, 33, 33, 25, 67, 25, 69, 33, 65, 37, 35, 37).Cut(Wall),
        Shapes.Traced("M 36 25 L 36 21 L 40 21 L 40 16 L 44 16 L 44 11 L 47.5 11 L 50 2 L 52.5 11 L 56 11 L 56 16 L 60 16 L 60 21 L 64 21 L 64 25 Z")
            .Flat(Roof),
        Shapes.Traced("M 41 72 L 41 60 C 41 54 49 54 49 60 L 49 72 Z").Drawn(PieceMaterial.Ink),
        Shapes.Box(43, 42, 47, 49).With(Shapes.Box(58, 44, 61, 51)).Drawn(PieceMaterial.Ink),
    ];

    public static Part[] Sabre(float turn)
    {
        return [Held(WeaponSilhouettes.SabreBlade).Cut(Blade), Held(WeaponSilhouettes.SabreHilt).Cut(PieceMaterial.Bronze)];

        // The sabre is mirrored if it leans left, so that its edge always faces outwards.
        SKPath Held(SKPath part) => (turn < 0 ? part.Mirrored(50) : part).Moved(-50, -50).Moved(50, 48, 1, turn);
    }

    private static Part[] Village =>
    [
        Shapes.Polygon(61, 62, 64, 18, 80, 18, 83, 62).Flat(Wall),
        Shapes.Polygon(60, 19, 62, 12, 68, 12, 72, 3, 76, 12, 82, 12, 84, 19).Cut(Roof),
        Shapes.Box(12, 40, 56, 68).Flat(Shade),
        Shapes.Box(26, 60, 92, 94).Flat(Wall),
        Shapes.Box(8, 35, 60, 42).With(Shapes.Box(22, 55, 96, 63)).Cut(Roof),
        Shapes.Box(20, 48, 28, 57).With(Shapes.Box(70, 74, 78, 83)).Drawn(PieceMaterial.Ink),
        Shapes.Traced("M 44 94 L 44 78 C 44 70 58 70 58 78 L 58 94 Z").Drawn(PieceMaterial.Ink),
        Shapes.Traced("M 51 92 C 45 90 46 84 51 78 C 56 84 57 90 51 92 Z").Drawn(PieceMaterial.Ember),
    ];

    /// <summary>Sign of a camp: a giant whose back is higher than his head, since that is how one recognises him.</summary>
    private static Part[] Camp =>
    [
        Shapes.Traced("M 73 40 L 74 12 L 82 2 L 94 4 L 98 16 L 86 42 Z").Full(Shade, 5),
        Shapes.Polygon(30, 97, 34, 74, 66, 74, 70, 97).Flat(Roof),
        Shapes.Traced("M 3 97 C 0 70 2 46 16 32 C 30 19 70 19 84 32 C 98 46 100 70 97 97 L 76 97 L 73 70 L 62 80 L 38 80 L 27 70 L 24 97 Z")
            .Full(Giant),
        Shapes.Traced("M 14 36 C 22 24 34 22 40 22 L 30 36 Z").With(Shapes.Traced("M 60 23 C 68 23 74 26 78 30 L 66 34 Z")).Flat(PieceMaterial.Moss),
        Shapes.Traced("M 37 50 L 38 33 C 40 21 60 21 62 33 L 63 50 L 56 62 L 44 62 Z").Full(Brow, 6),
        Shapes.Polygon(37, 38, 50, 43, 63, 38, 63, 44, 50, 49, 37, 44).Drawn(PieceMaterial.Ink),
        Shapes.Polygon(40, 43, 48, 46.5f, 47, 50, 40, 47).With(Shapes.Polygon(60, 43, 52, 46.5f, 53, 50, 60, 47)).Drawn(PieceMaterial.Ember),
    ];

    private static Part[] Boss
    {
        get
        {
            var horn = Shapes.Traced("M 34 36 C 20 38 6 30 4 8 C 14 20 26 22 38 26 Z");
            return
            [
                horn.With(horn.Mirrored(50)).Full(Horn, 4),
                Shapes.Traced("M 30 40 C 30 24 70 24 70 40 L 68 62 L 59 72 L 58 88 L 42 88 L 41 72 L 32 62 Z").Full(Giant, 6),
                Shapes.Polygon(31, 32, 29, 14, 39, 23, 43, 7, 50, 20, 57, 7, 61, 23, 71, 14, 69, 32, 50, 27).Cut(PieceMaterial.Bronze),
                Shapes.Polygon(36, 46, 48, 52, 46, 59, 38, 57).With(Shapes.Polygon(64, 46, 52, 52, 54, 59, 62, 57)).Drawn(PieceMaterial.Ink),
                Shapes.Polygon(40, 51, 47, 54, 45, 57, 40, 55).With(Shapes.Polygon(60, 51, 53, 54, 55, 57, 60, 55)).Drawn(PieceMaterial.Ember),
                Shapes.Union(Shapes.Polygon(50, 59, 53, 67, 47, 67), Shapes.Box(45, 76, 47, 88), Shapes.Box(49, 76, 51, 88),
                Shapes.Box(53, 76, 55, 88)).Drawn(PieceMaterial.Ink),
            ];
        }
    }
}
