using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Weapons and gear as silhouettes in a square of 100 by 100, standing upright.</summary>
public static class WeaponSilhouettes
{
    public static SKPath SabreBlade => Shapes.Traced("M 45.5 76 C 38 50 44 22 68 1 C 65 28 54.5 52 54 76 Z");
    public static SKPath SabreHilt =>
        Shapes.Traced("M 43 77.5 L 56.5 77.5 L 56 80.5 L 53.5 81.5 L 53 90 C 53 97 45 99 40 95 L 45.5 89 L 45.5 81.5 L 43 80.5 Z");
    public static SKPath Sabre => SabreBlade.With(SabreHilt);

    public static SKPath Dagger => Shapes.Union(
        Shapes.Traced("M 41.5 60 L 43.5 26 L 50 3 L 56.5 26 L 58.5 60 Z").Without(Shapes.Traced("M 49 55 L 49.3 26 L 50.7 26 L 51 55 Z")),
        Shapes.Traced("M 40 62.5 L 60 62.5 L 55 68 L 54 78 L 59 84 L 50 95 L 41 84 L 46 78 L 45 68 Z"));

    public static SKPath AxeHead => Shapes.Traced("M 44 14 C 58 17 70 12 80 3 C 92 18 92 40 80 55 C 72 43 60 37 44 36 Z");
    public static SKPath AxeHaft => Shapes.Traced("M 41 4 L 50 4 L 52 50 L 55 95 L 44 97 L 42 50 Z");

    public static SKPath Axe => AxeHaft.Without(AxeHead.Line(4).With(AxeHead)).With(AxeHead).Moved(-6, 0);

    public static SKPath Bow => Shapes.Union(
        Shapes.Traced("M 66 3 C 61 5 60 9 62 13 C 42 20 30 34 30 50 C 30 66 42 80 62 87 C 60 91 61 95 66 97 C 67 92 68 "
            + "88 70 84 C 50 76 39 65 39 50 C 39 35 50 24 70 16 C 68 12 67 8 66 3 Z"),
        Shapes.Polygon(66, 12, 68, 12, 68, 88, 66, 88));

    public static SKPath Arrow => Shapes.Union(
        Shapes.Polygon(2, 50, 20, 41, 16, 48, 84, 48, 84, 52, 16, 52, 20, 59),
        Shapes.Polygon(80, 48, 88, 41, 98, 41, 92, 50, 98, 59, 88, 59, 80, 52));

    public static SKPath Shield => Shapes.Union(
        Shapes.Ring(50, 50, 46, 38), Shapes.Ring(50, 50, 34, 15), Shapes.Disc(50, 50, 10))
        .Without(Shapes.Union(Stud(-45), Stud(45), Stud(135), Stud(225)));

    public static SKPath Hood => Shapes.Traced("M 50 4 C 27 12 22 40 25 60 L 10 96 L 90 96 L 75 60 C 78 40 73 12 50 4 Z")
        .Without(Shapes.Traced("M 50 27 C 38 32 35 46 37 58 C 40 68 46 72 50 74 C 54 72 60 68 63 58 C 65 46 62 32 50 27 Z"))
        .With(Shapes.Traced("M 40 48 L 48 52 L 47 56 L 41 54 Z")).With(Shapes.Traced("M 60 48 L 52 52 L 53 56 L 59 54 Z"));

    private static SKPath Stud(float turn) => Shapes.Disc(24.5f, 0, 3.6f).Moved(50, 50, 1, turn);
}
