using Engine.Graphics;

namespace Content.Effects;

/// <summary>
/// Shapes on the ground that warn of a blow: a pale inside and a strong rim, so that the edge of the danger is seen first. Some have a
/// dark line along the rim, since players who can't tell red from green see the rim in the colour of the grass.
/// </summary>
public static class MarkerTextures
{
    /// <summary>Share of a marker's radius at which its rim begins.</summary>
    private const float Rim = .91f;

    /// <summary>Share of a sector's radius that stays free around its point.</summary>
    private const float Hub = .12f;

    /// <summary>Share of a marker's radius that its dark line is broad.</summary>
    private const float Outline = .035f;

    /// <summary>Opacity of a marker's inside.</summary>
    private const float Inside = .1f;

    /// <summary>Opacity of its dark line.</summary>
    private const float Darkness = .75f;

    /// <summary>Number of links into which the hero's ring is cut.</summary>
    private const int HeroLinks = 24;

    /// <summary>Pixels along each side of a warning. It can be as large as a giant, so a coarser one would show steps along its rim.</summary>
    private const int DangerSize = 192;

    private static readonly Dictionary<int, Texture> Sectors = [];
    private static Texture? dangerRing, warningRing, thinRing, ember, heroRing, lane;

    public static Texture DangerRing => dangerRing ??= TexturePainter.Mask("DangerRing", DangerSize, static (u, v) =>
        Disc(TexturePainter.FromMiddle(u, v)));

    /// <summary>The disc of <see cref="DangerRing"/> with a dark line along its rim.</summary>
    public static Texture WarningRing => warningRing ??= Outlined("WarningRing", DangerSize, static (u, v) =>
    {
        var distance = TexturePainter.FromMiddle(u, v);
        return (Disc(distance), Within(Rim - distance) - Within(Rim - Outline - distance));
    });

    /// <summary>A soft ring with a dark line inside it, which ends on that of <see cref="WarningRing"/>.</summary>
    public static Texture ThinRing => thinRing ??= Outlined("ThinRing", DangerSize, static (u, v) =>
    {
        var distance = TexturePainter.FromMiddle(u, v);
        // The clear inside counts as dark as well. Otherwise its white would show as a bright hairline along the dark line, since pixels are
        // blended with their neighbours.
        var inside = distance < .888f ? .001f : 0;
        return (Math.Clamp(1 - MathF.Abs(distance - .93f) / .05f, 0, 1), MathF.Max(Line(distance, at: .888f, half: .018f), inside));
    });

    /// <summary>A soft disc, brightest in its middle.</summary>
    public static Texture Ember => ember ??= TexturePainter.Mask("Ember", 64, static (u, v) =>
    {
        var distance = TexturePainter.FromMiddle(u, v);
        return distance > 1 ? 0 : .75f - .55f * distance * distance;
    });

    /// <summary>A strip between two strong lines that covers all the ground a blow along it will hit.</summary>
    public static Texture Lane => lane ??= Outlined("DangerLane", DangerSize, static (u, v) =>
    {
        var side = 1 - MathF.Abs(2 * u - 1);
        return (side < .14f ? Math.Clamp(side * 32, 0, 1) : Inside, side is > .14f and < .21f ? 1 : 0);
    });

    /// <summary>
    /// The ring under the player's hero and his chosen target: a band between two fine lines, cut into links. Dark lines beside the band
    /// set it off from snow.
    /// </summary>
    public static Texture HeroRing => heroRing ??= Outlined("HeroRing", 256, static (u, v) =>
    {
        var distance = TexturePainter.FromMiddle(u, v);
        var turn = MathF.Atan2(u - .5f, v - .5f) / MathF.Tau * HeroLinks;
        var gap = MathF.Abs(turn - MathF.Round(turn));
        var link = Line(distance, at: .87f, half: .045f) * Math.Clamp((gap - .05f) * 30, 0, 1);
        var light = MathF.Max(MathF.Max(link, .75f * Line(distance, .965f, .012f)), .55f * Line(distance, .775f, .01f));
        return (light, MathF.Max(Line(distance, .934f, .02f), Line(distance, .806f, .02f)));
    }, mipmaps: true);

    /// <summary>Returns a sector of the disc that opens upwards, rounded to steps of five degrees.</summary>
    public static Texture Sector(float degrees)
    {
        var key = 5 * (int)MathF.Round(degrees / 5);
        if (Sectors.TryGetValue(key, out var sector)) return sector;
        return Sectors[key] = Outlined($"DangerSector{key}", DangerSize, (u, v) =>
        {
            var distance = TexturePainter.FromMiddle(u, v);
            // Radians between the place and the nearer side of the sector; below 0 it lies outside.
            var inside = key * MathF.PI / 360 - MathF.Abs(MathF.Atan2(u - .5f, v - .5f));
            var side = key >= 360 ? 1 : Within(distance * MathF.Sin(Math.Clamp(inside, -MathF.PI / 2, MathF.PI / 2)));
            // The sides are as strong as the arc, since they show as well where it is safe.
            var within = key >= 360 ? 1 : distance * MathF.Sin(Math.Clamp(inside, 0, MathF.PI / 2)) - (1 - Rim) * .7f;
            var light = MathF.Max(Disc(distance), (1 - Within(within)) * Within(1 - distance));
            var dark = Within(MathF.Min(Rim - distance, within)) - Within(MathF.Min(Rim - distance, within) - Outline);
            return (light * Within(distance - Hub) * side, dark * Within(distance - Hub) * side);
        });
    }

    /// <summary>Makes a texture of white light with dark parts beside it.</summary>
    private static Texture Outlined(
        string name, int size, Func<float, float, (float Light, float Dark)> shape, bool mipmaps = false)
    {
        var texture = TexturePainter.Square(name, size, (u, v) =>
        {
            var (light, dark) = shape(u, v);
            var solid = MathF.Min(light + Darkness * dark, 1);
            var white = solid > light ? light / solid : 1;
            return new(white, white, white, solid);
        });
        texture.Mipmaps = mipmaps;
        return texture;
    }

    private static float Line(float distance, float at, float half) => Math.Clamp((half - MathF.Abs(distance - at)) * 90 + .5f, 0, 1);

    private static float Disc(float distance) => Within(1 - distance) * (Inside + (1 - Inside) * Within(distance - Rim));

    /// <summary>
    /// Returns how visible a point is that lies so far inside an edge, as a share of the marker's half. Edges are two pixels wide,
    /// since sharper ones look jagged in a marker 20 metres wide, as under a great boss's breath.
    /// </summary>
    private static float Within(float depth) => Math.Clamp(depth * DangerSize / 4, 0, 1);
}
