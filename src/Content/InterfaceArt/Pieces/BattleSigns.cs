using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Signs for what a battle reports, and for its orders. Heart, hourglass and chevron are pale, to be tinted.</summary>
public static class BattleSigns
{
    private static readonly PieceMaterial
        Pale = PieceMaterial.Of(0xF2EDE2), Gold = PieceMaterial.Of(0xD2A445, 1), Bone = PieceMaterial.Of(0xD9C8A2),
        Boulder = PieceMaterial.Of(0x59606A), Glow = PieceMaterial.Of(0xF3C25A);

    private static SKPath Bell =>
        Shapes.Traced("M 50 8 C 58 8 60 14 60 18 C 76 24 76 44 78 58 C 80 68 88 70 88 78 L 12 78 "
            + "C 12 70 20 68 22 58 C 24 44 24 24 40 18 C 40 14 42 8 50 8 Z");

    private static readonly OrderedDictionary<string, Func<Picture>> Signs = new()
    {
        ["heart"] = static () => Inlaid.Make(margin: 4, BuffSigns.Heart.Full(Pale)),
        ["coin"] = static () => Inlaid.Make(margin: 2, [
            Shapes.Disc(50, 50, 47).Cut(Gold), Shapes.Ring(50, 50, 38, 34.5f).Flat(PieceMaterial.Of(0x9A6F26, 1)),
            Shapes.Diamond(50, 50, 40, 46).Cut(PieceMaterial.Of(0xB4832F, 1)), Shapes.Diamond(50, 50, 17, 20).Drawn(PieceMaterial.Of(0x5A4020)),
        ]),
        ["sun"] = static () => Inlaid.Make(2, BuffSigns.Sun(50, 50, radius: 48), Shapes.Disc(50, 50, 22).Full(Glow, 5)),
        ["moon"] = static () => Inlaid.Make(2, Shapes.Disc(46, 50, 42).Without(Shapes.Disc(66, 38, 34)).Full(PieceMaterial.Of(0xB9C6D6), 6),
            Shapes.Diamond(76, 34, 15, 24).With(Shapes.Diamond(76, 34, 24, 15)).Cut(Pale)),
        ["hourglass"] = static () => Inlaid.Make(4,
            Shapes.Traced("M 24 16 L 76 16 C 76 38 58 42 56 50 C 58 58 76 62 76 84 L 24 84 C 24 62 42 58 44 50 C 42 42 24 38 24 16 Z").Flat(Pale),
            Shapes.Box(16, 5, 84, 17).With(Shapes.Box(16, 83, 84, 95)).Flat(Pale)),
        ["chevron"] = static () => Inlaid.Make(4, Shapes.Polygon(50, 24, 94, 62, 82, 78, 50, 50, 18, 78, 6, 62).Flat(Pale)),
        ["horn"] = static () => Inlaid.Make(2,
            Shapes.Traced("M 92 8 C 96 20 96 34 88 44 C 78 78 44 94 8 84 C 4 82 4 76 8 75 C 36 76 54 56 58 26 C 66 16 78 9 92 8 Z").Full(Bone, 6),
            Shapes.Traced("M 92 8 C 96 20 96 34 88 44 L 81 42 C 88 32 88 20 84 9.5 Z").Cut(PieceMaterial.Bronze),
            Shapes.Traced("M 56 39 L 78 62 L 71 70 L 51 49 Z").Cut(PieceMaterial.Bronze),
            Shapes.Traced("M 27 72 L 30 87 L 21 86 L 20 75 Z").Cut(PieceMaterial.Bronze)),
        ["bell"] = static () => Inlaid.Make(2, [.. Ringing]),
        ["bellMuted"] = static () => Inlaid.Make(2, [.. Ringing, Shapes.Polygon(10, 18, 20, 8, 92, 82, 82, 92).Cut(PieceMaterial.Blood)]),
        ["upgrades"] = static () => Inlaid.Make(4, Shapes.Polygon(50, 2, 94, 42, 80, 56, 50, 29, 20, 56, 6, 42).Cut(Gold),
            Shapes.Polygon(50, 42, 94, 82, 80, 96, 50, 69, 20, 96, 6, 82).Cut(Gold)),
        ["artillery"] = static () => Inlaid.Make(2,
            Shapes.Traced("M 96 3 C 90 30 88 54 72 74 C 62 92 34 100 18 88 C 2 76 4 48 20 36 C 36 22 46 26 52 8 C 58 16 "
                + "60 22 60 30 C 72 24 84 16 96 3 Z").Full(PieceMaterial.Of(0xDB6A26), 5),
            Shapes.Traced("M 78 27 C 76 46 72 60 62 72 L 34 44 C 44 36 54 36 60 26 C 62 32 62 34 62 38 C 68 36 73 32 78 27 Z").Flat(Glow),
            Shapes.Polygon(12, 56, 26, 42, 44, 41, 60, 54, 60, 72, 47, 88, 26, 88, 12, 75).Full(Boulder, 7),
            Shapes.Polygon(20, 58, 29, 49, 42, 49, 34, 62).Drawn(PieceMaterial.Of(0x7C858F))),
        ["thicket"] = static () => Inlaid.Make(2, [.. Sprig]),
        ["banner"] = static () => Inlaid.Make(2, Shapes.Box(22, 4, 30, 97).Cut(PieceMaterial.Of(0x8A6940)),
            Shapes.Traced("M 30 10 C 48 2 62 20 90 10 L 80 32 L 90 56 C 64 66 48 46 30 56 Z").Full(PieceMaterial.Of(0x1F7A80), 4),
            Shapes.Diamond(55, 34, 18, 22).Drawn(Pale)),
        ["fallen"] = static () => Inlaid.Make(2, [.. Ruin]),
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) => Signs[name]();

    private static IEnumerable<Part> Ringing =>
        [Shapes.Disc(50, 84, 10).Full(PieceMaterial.Bronze, 4), Bell.Full(Gold, 7), Shapes.Box(18, 64, 82, 69).Drawn(PieceMaterial.DarkBronze)];

    /// <summary>Watchtower that has lost its crown, with fire where its floors were.</summary>
    private static IEnumerable<Part> Ruin =>
    [
        Shapes.Traced("M 38 54 C 22 44 30 26 40 10 C 42 22 50 22 52 12 C 62 22 76 32 66 56 Z").Full(PieceMaterial.Of(0xDB6A26), 4),
        Shapes.Traced("M 44 56 C 38 46 42 38 48 30 C 52 38 60 40 58 56 Z").Flat(Glow),
        Shapes.Polygon(26, 95, 30, 40, 36, 36, 39, 50, 46, 46, 49, 60, 56, 56, 56, 95).Flat(RouteSigns.Wall),
        Shapes.Polygon(56, 95, 56, 56, 62, 48, 66, 58, 72, 54, 76, 95).Flat(RouteSigns.Shade),
        Shapes.Traced("M 36 95 L 36 80 C 36 72 47 72 47 80 L 47 95 Z").Drawn(PieceMaterial.Ink),
        Shapes.Polygon(74, 96, 70, 84, 80, 74, 92, 78, 97, 96).Cut(RouteSigns.Wall),
        Shapes.Polygon(4, 96, 8, 84, 20, 82, 26, 96).Cut(RouteSigns.Shade),
        Shapes.Polygon(80, 74, 77, 66, 83, 62, 90, 70, 92, 78).Cut(RouteSigns.Roof),
    ];

    /// <summary>Twig with leaves in pairs along its stem, the pale ones on the side of the light.</summary>
    private static IEnumerable<Part> Sprig
    {
        get
        {
            yield return Quad(.47f, .04f, .53f, .04f, .53f, .86f, .47f, .86f).Flat(PieceMaterial.Of(0xB29952));
            for (var i = 0; i < 3; i++)
            {
                var low = .2f + .22f * i;
                yield return Quad(.5f, low, .12f, low + .04f, .04f + .04f * i, low + .3f, .4f, low + .23f).Cut(PieceMaterial.Of(0x91BA45));
                yield return Quad(.5f, low + .04f, .6f, low + .26f, .96f - .04f * i, low + .34f, .88f, low + .08f).Cut(PieceMaterial.Of(0xB8CF61));
            }

            static SKPath Quad(params float[] shares) =>
                Shapes.Polygon([.. shares.Select(static (share, i) => 100 * (i % 2 == 0 ? share : 1 - share))]);
        }
    }
}
