using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Signs of the people who man a tower. They are shown no larger than a letter, so each is one bold shape.</summary>
public static class GarrisonSigns
{
    /// <summary>For each trade the margin around its sign, which is wider for broad ones, and its parts, given the material of arrows.</summary>
    private static readonly OrderedDictionary<string, (float Room, Func<PieceMaterial, Part[]> Parts)> Signs = new()
    {
        ["builder"] = (10, static _ =>
        [
            Turned(Shapes.Box(44, 34, 57, 100)).Drawn(PieceMaterial.Of(0xA9793F)),
            Turned(Shapes.Clipped(14, 2, 86, 36, 8)).Cut(RouteSigns.Blade),
        ]),
        ["archer"] = (8, static arrow =>
        [
            WeaponSilhouettes.Bow.Line(5).With(WeaponSilhouettes.Bow).Moved(-2, 0).Drawn(PieceMaterial.Of(0xC98A45)),
            WeaponSilhouettes.Arrow.Line(4).With(WeaponSilhouettes.Arrow).Drawn(arrow),
        ]),
        ["swordsman"] = (4, static _ =>
        [
            Turned(Shapes.Polygon(41, 66, 41, 16, 50, -4, 59, 16, 59, 66)).Cut(RouteSigns.Blade),
            Turned(Shapes.Box(26, 66, 74, 76).With(Shapes.Box(44, 74, 56, 100))).Cut(PieceMaterial.Bronze),
        ]),
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) => Inlaid.Make(Signs[name].Room, Signs[name].Parts(PieceMaterial.Chalk));

    /// <summary>Returns the sign with a pale rim, for towers that stand dark before dark ground.</summary>
    public static Picture Mark(string name) =>
        Inlaid.Make(Signs[name].Room + 4, PieceMaterial.Of(0xFFF0BD), 6, Signs[name].Parts(PieceMaterial.Umber));

    private static SKPath Turned(SKPath shape) => Shapes.Turned(shape, 45);
}
