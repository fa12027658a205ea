using Engine.Graphics;

namespace Content.Effects;

/// <summary>The shapes that warn of a blow: a pale inside and a strong rim, so that the edge of the danger reads first.</summary>
public static class MarkerTextures
{
    private const float Rim = .91f, Inside = .1f, Hub = .12f;
    private const int HeroLinks = 24;

    /// <summary>A warning lies under a whole giant: coarser ones have steps along their rim.</summary>
    private const int DangerSize = 192;

    private static readonly Dictionary<int, Texture> Sectors = [];
    private static Texture? dangerRing, thinRing, ember, heroRing, lane;

    public static Texture DangerRing => dangerRing ??= Painting.Mask("DangerRing", DangerSize, static (u, v) => Disc(Painting.FromMiddle(u, v)));

    public static Texture ThinRing => thinRing ??=
        Painting.Mask("ThinRing", 128, static (u, v) => 1 - MathF.Abs(Painting.FromMiddle(u, v) - .93f) / .05f);

    /// <summary>A soft disc, brightest in its middle.</summary>
    public static Texture Ember => ember ??= Painting.Mask("Ember", 64, static (u, v) =>
        Painting.FromMiddle(u, v) is var far && far > 1 ? 0 : .75f - .55f * far * far);

    /// <summary>A strip between two strong lines, with all the ground that a blow along it will meet.</summary>
    public static Texture Lane => lane ??= Painting.Mask("DangerLane", 64, static (u, v) =>
        1 - MathF.Abs(2 * u - 1) is var side && side < .14f ? Math.Clamp(side * 32, 0, 1) : Inside);

    /// <summary>A plain band between two fine lines, cut into links.</summary>
    public static Texture HeroRing => heroRing ??= Painting.Mask("HeroRing", 256, static (u, v) =>
    {
        var far = Painting.FromMiddle(u, v);
        var turn = MathF.Atan2(u - .5f, v - .5f) / MathF.Tau * HeroLinks;
        var gap = MathF.Abs(turn - MathF.Round(turn));
        var link = Line(far, .87f, .045f) * Math.Clamp((gap - .05f) * 30, 0, 1);
        return MathF.Max(MathF.Max(link, .75f * Line(far, .965f, .012f)), .55f * Line(far, .775f, .01f));
    }, mipmaps: true);

    /// <summary>A part of the disc that opens upwards. Angles are taken in steps of five degrees.</summary>
    public static Texture Sector(float degrees)
    {
        var key = 5 * (int)MathF.Round(degrees / 5);
        if (Sectors.TryGetValue(key, out var known)) return known;
        return Sectors[key] = Painting.Mask($"DangerSector{key}", DangerSize, (u, v) =>
        {
            var (far, inside) = (Painting.FromMiddle(u, v), key * MathF.PI / 360 - MathF.Abs(MathF.Atan2(u - .5f, v - .5f)));
            var side = key >= 360 ? 1 : Within(far * MathF.Sin(Math.Clamp(inside, -MathF.PI / 2, MathF.PI / 2)));
            // Its sides are as strong as its arc, or one couldn't tell where it is safe.
            var edge = key >= 360 ? 0 : 1 - Within(far * MathF.Sin(Math.Clamp(inside, 0, MathF.PI / 2)) - (1 - Rim) * .7f);
            return MathF.Max(Disc(far), edge * Within(1 - far)) * Within(far - Hub) * side;
        });
    }

    private static float Line(float far, float at, float half) => Math.Clamp((half - MathF.Abs(far - at)) * 90 + .5f, 0, 1);

    private static float Disc(float far) => Within(1 - far) * (Inside + (1 - Inside) * Within(far - Rim));

    /// <summary>How much of a pixel lies inside an edge that is so far away, as a share of the marker's half.</summary>
    private static float Within(float depth) => Math.Clamp(depth * DangerSize / 2, 0, 1);
}
