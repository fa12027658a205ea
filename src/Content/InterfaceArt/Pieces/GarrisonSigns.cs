using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Signs of the people who man a tower. They are shown no larger than a letter, so each is one bold shape.</summary>
public static class GarrisonSigns
{
    public static readonly string[] Names = ["builder", "archer", "swordsman"];

    public static Picture Make(string name) => Inlaid.Make(Room(name), Parts(name, PieceMaterial.Chalk));

    /// <summary>Returns the sign with a pale rim, for towers that stand dark before dark ground.</summary>
    public static Picture Mark(string name) => Inlaid.Make(Room(name) + 4, PieceMaterial.Of(0xFFF0BD), 6, Parts(name, PieceMaterial.Umber));

    /// <summary>Returns the margin around a sign. Broad ones need more of it.</summary>
    private static float Room(string name) => name switch
    {
        "builder" => 10,
        "archer" => 8,
        _ => 4,
    };

    private static Part[] Parts(string name, PieceMaterial arrow) => name switch
    {
        "builder" =>
        [
            Turned(Shapes.Box(44, 34, 57, 100)).Drawn(PieceMaterial.Of(0xA9793F)),
            Turned(Shapes.Clipped(14, 2, 86, 36, 8)).Cut(RouteSigns.Blade),
        ],
        "archer" =>
        [
            WeaponSilhouettes.Bow.Line(5).With(WeaponSilhouettes.Bow).Moved(-2, 0).Drawn(PieceMaterial.Of(0xC98A45)),
            WeaponSilhouettes.Arrow.Line(4).With(WeaponSilhouettes.Arrow).Drawn(arrow),
        ],
        "swordsman" =>
        [
            Turned(Shapes.Polygon(41, 66, 41, 16, 50, -4, 59, 16, 59, 66)).Cut(RouteSigns.Blade),
            Turned(Shapes.Box(26, 66, 74, 76).With(Shapes.Box(44, 74, 56, 100))).Cut(PieceMaterial.Bronze),
        ],
        _ => throw new ArgumentException($"There is no garrison sign called {name}."),
    };

    private static SKPath Turned(SKPath shape) => Shapes.Turned(shape, 45);
}
