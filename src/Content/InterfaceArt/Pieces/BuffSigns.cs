using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>Pictures of the buffs that a village can buy, by their names.</summary>
public static class BuffSigns
{
    private static readonly PieceMaterial Gold = PieceMaterial.Of(0xC79A3E, 1), Steel = PieceMaterial.Of(0x7D878F, .8f);

    private static readonly OrderedDictionary<string, Func<Part[]>> Signs = new()
    {
        ["Damage Boost"] = static () => Small(RouteSigns.Sabre(42), 49, 51, scale: 1.14f),
        ["Speed Boost"] = static () => [TouchSigns.Runner().Flat(PieceMaterial.Moss)],
        ["Attack Speed Boost"] = static () =>
            [TouchSigns.Sweep(radius: 47, from: 186, turn: 80).Flat(Gold), TouchSigns.Sweep(36, 194, 64).Flat(Gold), .. RouteSigns.Sabre(45)],
        ["Armor Boost"] = static () => [Shapes.Disc(50, 50, 45).Cut(Steel), Shapes.Ring(50, 50, 36, 31).Cut(PieceMaterial.Bronze),
            Shapes.Disc(50, 50, 13).Full(PieceMaterial.Bronze)],
        ["Health Boost"] = static () => [Heart.Full(PieceMaterial.Blood)],
        ["Warrior's Blessing"] = static () => [Sun(50, 50, radius: 46), .. RouteSigns.Sabre(38)],
        ["Berserker Rage"] = static () => [Flame.Full(PieceMaterial.Ember, 6), Shapes.Turned(WeaponSilhouettes.AxeHaft, 20).Flat(RouteSigns.Shade),
            Shapes.Turned(WeaponSilhouettes.AxeHead, 20).Cut(Steel)],
        ["Stone Skin"] = static () => [.. Blocks],
        ["Tower Damage Boost"] = static () => [.. Tower, .. Small(RouteSigns.Sabre(20), 70, 60)],
        ["Tower Range Boost"] = static () => [.. Tower, Arc(34), Arc(50), Arc(66)],
        ["Tower Fire Rate"] = static () => [.. Tower, Flying(28), Flying(48), Flying(68)],
        ["Tower Fortification"] = static () => [.. Tower, Shapes.Traced("M 52 46 L 96 46 L 93 76 L 74 95 L 55 76 Z").Cut(Steel),
            Shapes.Traced("M 61 54 L 87 54 L 85 73 L 74 84 L 63 73 Z").Cut(PieceMaterial.Bronze)],
        ["Gold Rush"] = static () => [.. Coin(30, 70, radius: 25), .. Coin(70, 70, 25), .. Coin(50, 34, 27)],
        ["Bounty Hunter"] = static () => [.. Coin(50, 50, 44), Shapes.Turned(WeaponSilhouettes.Dagger, turn: 0, scale: .8f).Cut(Steel)],
        ["Tower Mastery"] = static () => [Sun(50, 46, 48), .. RouteSigns.Watchtower],
        ["Economic Boom"] = static () => [.. Coin(26, 76, 21), .. Coin(58, 78, 19),
            Shapes.Traced("M 12 52 L 40 26 L 52 38 L 74 16 L 64 6 L 95 5 L 94 36 L 84 26 L 52 57 L 40 45 L 22 62 Z").Cut(PieceMaterial.Moss)],
    };

    public static string[] Names => [.. Signs.Keys];

    internal static SKPath Heart =>
        Shapes.Traced("M 50 92 C 12 66 2 34 20 18 C 34 8 47 16 50 30 C 53 16 66 8 80 18 C 98 34 88 66 50 92 Z");

    public static Picture Make(string name) => Inlaid.Make(margin: 5, Signs[name]());

    private static SKPath Flame =>
        Shapes.Traced("M 50 98 C 16 96 8 62 26 40 C 30 52 36 52 37 42 C 36 24 46 12 60 2 C 58 20 92 36 90 66 C 88 88 70 98 50 98 Z");

    private static Part[] Tower => Small(RouteSigns.Watchtower, 28, 50, 1);

    private static IEnumerable<Part> Blocks
    {
        get
        {
            foreach ((float left, float top, float right, float bottom) in new[] { (6f, 10f, 52f, 34f), (55, 10, 94, 34), (14, 37, 40, 61),
                (43, 37, 86, 61), (22, 64, 56, 90), (59, 64, 78, 90) })
                yield return Shapes.Clipped(left, top, right, bottom, 4).Full(PieceMaterial.GreyStone, 4);
        }
    }

    internal static Part Sun(float x, float y, float radius) => Shapes.Union(
        [Shapes.Disc(x, y, radius * .66f), .. Enumerable.Range(0, 12)
            .Select(i => Shapes.Polygon(-7, -radius * .6f, 0, -radius, 7, -radius * .6f).Moved(x, y, 1, i * 30))]).Cut(Gold);

    private static Part Arc(float radius) => TouchSigns.Sweep(radius, -42, 84).Moved(-8, -4, .8f).Flat(Gold);

    private static Part Flying(float y) => WeaponSilhouettes.Arrow.Mirrored(50).Moved(50, y - 23, .46f).Flat(PieceMaterial.Bronze);

    internal static Part[] Coin(float x, float y, float radius) =>
        [Shapes.Disc(x, y, radius).Cut(Gold),
            Shapes.Diamond(x, y, radius * .8f, radius * .9f).Without(Shapes.Diamond(x, y, radius * .4f, radius * .45f)).Cut(PieceMaterial.Bronze)];

    private static Part[] Small(Part[] parts, float x, float y, float scale = .78f) =>
        [.. parts.Select(part => part with { Shape = part.Shape.Moved(-50, -50).Moved(x, y, scale) })];
}
