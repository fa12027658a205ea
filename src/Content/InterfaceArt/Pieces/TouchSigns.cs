using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Glyphs of the touch buttons, by the names that the buttons give them. White, to be tinted.</summary>
public static class TouchSigns
{
    private static readonly OrderedDictionary<string, Func<SKPath>> Signs = new()
    {
        ["Attack"] = static () => Shapes.Turned(WeaponSilhouettes.Sabre, 45).With(Sweep(radius: 46, from: 200, turn: 62)),
        ["Heavy"] = static () => Shapes.Turned(WeaponSilhouettes.Sabre, turn: 45, scale: .94f).With(Sweep(48, 186, 78)).With(Sweep(38, 192, 64)),
        ["Guard"] = static () => WeaponSilhouettes.Shield,
        ["Dodge"] = static () => Runner(),
        ["Lock"] = static () => Shapes.Union(Shapes.Diamond(50, 50, 20, 20), Corner(0), Corner(90), Corner(180), Corner(270)),
        ["Charge"] = static () => Shapes.Union(Chevron(4), Chevron(32), Chevron(60)),
        ["Volley"] = static () => Shapes.Union(Stone(30, 62, radius: 17), Stone(66, 44, 13), Stone(72, 82, 10), Trail(38, 38, length: 20),
        Trail(74, 22, 16), Trail(80, 62, 12)),
        ["Pause"] = static () => Shapes.Box(26, 16, 43, 84).With(Shapes.Box(57, 16, 74, 84)),
        ["Bow"] = static () => Shapes.Turned(WeaponSilhouettes.Bow, 45),
        ["BowHeavy"] = static () => Shapes.Turned(WeaponSilhouettes.Bow.Without(WeaponSilhouettes.Arrow.Line(7)).With(WeaponSilhouettes.Arrow), 45),
        ["Axe"] = static () => Shapes.Turned(WeaponSilhouettes.Axe, 24),
        ["AxeHeavy"] = static () => Shapes.Turned(WeaponSilhouettes.Axe, 24, .9f).With(Sweep(47, 160, 74)),
        ["Kinzhal"] = static () => Shapes.Turned(WeaponSilhouettes.Dagger, 45),
        ["Knives"] = static () => Shapes.Union(
            Shapes.Turned(WeaponSilhouettes.Dagger, -32, .82f).Moved(-17, 4), Shapes.Turned(WeaponSilhouettes.Dagger, 32, .82f).Moved(17, 4),
            Shapes.Turned(WeaponSilhouettes.Dagger, 0, .82f).Moved(0, -6)),
        ["Vanish"] = static () => WeaponSilhouettes.Hood,
    };

    public static string[] Names => [.. Signs.Keys];

    public static Picture Make(string name) =>
        Picture.Paint(width: 100, height: 100, density: 1.28f, canvas => Ornaments.Fill(canvas, Signs[name]()));

    /// <summary>Returns a man in full stride, who leans away from a blow.</summary>
    public static SKPath Runner() => Shapes.Union(
        Shapes.Disc(70, 15, 10), Shapes.Traced("M 60 30 L 44 57").Line(16, SKStrokeCap.Round),
        Limb("M 61 31 L 76 46 L 91 40", 8), Limb("M 58 30 L 36 31 L 27 46", 8), Limb("M 46 58 L 66 68 L 62 92", 10),
        Limb("M 43 58 L 30 76 L 8 78", 10));

    private static SKPath Limb(string path, float width) => Shapes.Traced(path).Line(width, SKStrokeCap.Round, SKStrokeJoin.Round);

    /// <summary>Returns the path that a blade leaves in the air, thin at its start.</summary>
    public static SKPath Sweep(float radius, float from, float turn) => Shapes.Draw(pen =>
    {
        SKRect outer = new(50 - radius, 50 - radius, 50 + radius, 50 + radius), inner = outer;
        inner.Inflate(-6, -6);
        inner.Offset(2.5f, 2.5f);
        pen.ArcTo(outer, from, turn, true);
        pen.ArcTo(inner, from + turn, -turn, false);
        pen.Close();
    });

    private static SKPath Corner(float turn) =>
        Shapes.Polygon(-44, -44, -14, -44, -22, -34, -34, -34, -34, -22, -44, -14).Moved(50, 50, 1, turn);

    private static SKPath Chevron(float left) =>
        Shapes.Polygon(left, 14, left + 14, 14, left + 36, 50, left + 14, 86, left, 86, left + 20, 50);

    internal static SKPath Stone(float x, float y, float radius) => Shapes.Polygon(
        x - radius, y + .2f * radius, x - .5f * radius, y - .8f * radius, x + .4f * radius, y - radius, x + radius, y - .2f * radius,
        x + .7f * radius, y + .8f * radius, x - .3f * radius, y + radius);

    private static SKPath Trail(float x, float y, float length) =>
        Shapes.Polygon(x - 3, y, x + 3, y + 3, x + .5f * length, y - length);
}
