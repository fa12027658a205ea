using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>
/// Pictures of the abilities, for their sockets. The ability's initial covers the middle, so what tells the pictures apart lies around
/// it.
/// </summary>
public static class AbilitySigns
{
    /// <summary>Share of a socket's width that the picture takes.</summary>
    public const float Share = .73f;

    private static readonly PieceMaterial
        Steel = PieceMaterial.Of(0x7D8A96, .8f), Felt = PieceMaterial.Of(0x3A342E), Wood = PieceMaterial.Of(0x7A5430),
        Rock = PieceMaterial.Of(0x8B8A84), Bone = PieceMaterial.Of(0xD8C7A0), Linen = PieceMaterial.Of(0xEFE7D6),
        Slope = PieceMaterial.Of(0x5C7388), Gold = PieceMaterial.Of(0xD09A36, .6f);

    /// <summary>Short blade, broad enough to be recognised in a socket.</summary>
    private static SKPath Broad => Shapes.Traced("M 38 62 L 41 22 L 50 2 L 59 22 L 62 62 Z");

    private static SKPath Grip => Shapes.Traced("M 35 64 L 65 64 L 57 71 L 56 82 L 62 90 L 50 98 L 38 90 L 44 82 L 43 71 Z");

    private static readonly OrderedDictionary<string, Func<Part[]>> Signs = new()
    {
        ["Whirlwind"] = static () => [Cutting(0), Cutting(120), Cutting(240)],
        ["Burka Guard"] = static () =>
        [
            Shapes.Traced("M 50 2 C 41 2 37 8 35 15 L 9 27 L 18 84 C 36 96 64 96 82 84 L 91 27 L 65 15 C 63 8 59 2 50 2 Z").Full(Felt, 6),
            Shapes.Traced("M 41 92 L 50 68 L 59 92 Z").Drawn(PieceMaterial.Blood),
            Shapes.Rounded(36, 15, 64, 22, 3).Cut(Gold),
        ],
        ["Charge"] = static () =>
        [
            Shapes.Stroke(26, 9, 50, 30, 8).With(Shapes.Disc(25, 9, 8)).Cut(Wood),
            Shapes.Stroke(74, 9, 50, 30, 8).With(Shapes.Disc(75, 9, 8)).Cut(Wood),
            Shapes.Traced("M 14 34 L 86 34 L 76 86 C 60 94 40 94 24 86 Z").Full(PieceMaterial.Blood, 6),
            Shapes.Rounded(8, 27, 92, 40, 6).Cut(Bone), Shapes.Rounded(21, 77, 79, 87, 5).Cut(Gold),
        ],
        ["Stone Volley"] = static () =>
        [
            Boulder(27, 34, radius: 20), Boulder(70, 24, 15), Boulder(77, 62, 18), Boulder(40, 79, 17), Boulder(10, 62, 8), Boulder(48, 7, 7),
        ],
        ["Kinzhal Throw"] = static () =>
        [
            Shapes.Turned(Broad, turn: 45, scale: 1.06f).Cut(Steel), Shapes.Turned(Grip, 45, 1.06f).Cut(Gold),
        ],
        ["Scatter Shot"] = static () => [.. Enumerable.Range(-2, 5).SelectMany(static i => Shot(25 * i))],
        ["Two Blades"] = static () =>
        [
            Shapes.Turned(WeaponSilhouettes.SabreBlade, -48, 1.06f).Cut(Steel), Shapes.Turned(WeaponSilhouettes.SabreHilt, -48, 1.06f).Cut(Gold),
            Shapes.Turned(Broad, 42).Cut(PieceMaterial.Bronze), Shapes.Turned(Grip, 42).Cut(Felt),
        ],
        ["Turpal's Challenge"] = static () =>
        [
            Shapes.Traced("M 84 14 C 96 52 70 94 30 88 L 10 66 C 14 61 17 60 20 60 C 50 70 72 44 73 14 Z").Full(Bone, 7),
            Shapes.Traced("M 5 64 L 20 54 L 40 84 L 27 95 Z").Cut(Gold), Shapes.Traced("M 70 26 L 92 26 L 90 37 L 68 35 Z").Cut(Gold),
        ],
        ["Wrestler's Throw"] = static () =>
        [
            Shapes.Traced("M 28 24 L 30 46 L 70 46 L 72 24").Line(11, SKStrokeCap.Round, SKStrokeJoin.Round)
                .With(Shapes.Traced("M 50 46 L 50 64 L 31 88 M 50 64 L 69 88").Line(16, SKStrokeCap.Round, SKStrokeJoin.Round)).Full(Wood, 5),
            Shapes.Traced("M 28 20 L 64 17 L 84 30 M 64 17 L 80 12").Line(13, SKStrokeCap.Round, SKStrokeJoin.Round)
                .With(Shapes.Disc(17, 27, 9)).Full(Slope, 5),
        ],
        ["Mountain Leap"] = static () =>
        [
            Shapes.Polygon(10, 82, 36, 40, 50, 58, 64, 34, 90, 82, 50, 96).Cut(Slope),
            Shapes.Polygon(36, 40, 45, 52, 36, 58, 27, 55).With(Shapes.Polygon(64, 34, 75, 54, 64, 59, 55, 50)).Drawn(Linen),
            Shapes.Traced("M 9 58 C 10 10 62 0 80 24").Line(9, SKStrokeCap.Round).With(Shapes.Polygon(92, 17, 90, 44, 67, 33)).Cut(Gold),
        ],
        ["Kortali"] = static () =>
        [
            Shapes.Traced("M 50 2 C 20 2 12 28 14 52 L 12 82 L 36 82 L 50 97 L 64 82 L 88 82 L 86 52 C 88 28 80 2 50 2 Z").Full(Linen, 6),
            Shapes.Traced("M 50 20 C 32 20 28 36 30 54 C 32 70 42 78 50 78 C 58 78 68 70 70 54 C 72 36 68 20 50 20 Z").Drawn(PieceMaterial.Umber),
            Shapes.Traced("M 12 75 L 34 75 M 88 75 L 66 75").Line(5).Drawn(PieceMaterial.Blood),
        ],
        ["Hearth Chain"] = static () =>
        [
            Shapes.Traced("M 50 80 C 26 80 24 56 36 44 C 38 50 42 50 42 45 C 41 34 48 26 54 18 C 54 32 72 42 72 60 C 72 72 62 80 50 80 Z")
                .Drawn(PieceMaterial.Ember),
            .. Enumerable.Range(0, 9).Select(static i => Shapes.Ring(50, 11, 11, 5.5f).Moved(-50, -50).Moved(50, 50, 1, i * 40).Cut(Felt)),
        ],
        ["Field-Stones"] = static () =>
        [
            Laid(left: 22, top: 16, right: 48, bottom: 36), Laid(52, 14, 78, 36),
            Laid(6, 40, 36, 60), Laid(40, 40, 66, 60), Laid(70, 40, 94, 60),
            Laid(14, 64, 46, 84), Laid(50, 64, 86, 84),
            Shapes.Traced("M 20 17 C 28 9 44 10 52 15 C 62 5 76 8 82 14 L 74 20 L 60 17 L 48 21 L 34 18 Z").Drawn(PieceMaterial.Moss),
        ],
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) => Inlaid.Make(margin: 1, Signs[name]());

    /// <summary>Returns a bent blade that follows the rim.</summary>
    private static Part Cutting(float turn) =>
        Shapes.Turned(Shapes.Traced("M 12 24 C 30 -4 76 -6 95 34 C 98 44 97 50 94 54 C 84 26 48 12 12 24 Z"), turn).Cut(Steel);

    private static Part Boulder(float x, float y, float radius) => TouchSigns.Stone(x, y, radius).Full(Rock, 6);

    private static Part Laid(float left, float top, float right, float bottom) =>
        Shapes.Clipped(left, top, right, bottom, 5).Full(PieceMaterial.Of(0xAE9974), 4);

    private static Part[] Shot(float turn) =>
    [
        Aimed(Shapes.Box(-2.4f, -64, 2.4f, 0), turn).Flat(Wood),
        Aimed(Shapes.Polygon(0, -88, 10, -60, 0, -66, -10, -60), turn).Cut(Steel),
    ];

    private static SKPath Aimed(SKPath shape, float turn) => shape.Moved(50, 92, turn == 0 ? 1 : .98f - MathF.Abs(turn) * .0035f, turn);
}
