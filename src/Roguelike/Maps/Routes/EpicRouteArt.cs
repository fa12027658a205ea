namespace Roguelike.Maps;

/// <summary>Draws the emblems and rings that mark the routes to great bosses, white with an outline of ink.</summary>
public static class EpicRouteArt
{
    private const float Outline = .03f, Sharpness = 90;

    private static readonly Colour Ink = new(.17f, .13f, .1f);
    private static readonly Dictionary<string, Texture> Drawn = [];

    /// <summary>Returns how far a point lies inside a shape that has grown by this much; below 0 it lies outside.</summary>
    /// <param name="across">Distance from the middle to the right, as a share of the picture's height.</param>
    /// <param name="up">Distance from the lower edge, as a share of the height as well.</param>
    public delegate float Outlined(float across, float up, float grow);

    public static Texture Ring => Draw("ring", 96, 96, static (u, v, grow) => Band(u, v, grow, .4f));

    public static Texture ThickRing => Draw("thickring", 96, 96, static (u, v, grow) => Band(u, v, grow, .34f));

    public static Texture Sign(UltimateBoss boss) => Draw(boss.TrailSign, 48, 64, boss.Emblem);

    private static Texture Draw(string key, int width, int height, Outlined shape)
    {
        if (Drawn.TryGetValue(key, out var known)) return known;
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            float u = (i % width + .5f - width / 2f) / height, v = (i / width + .5f) / height;
            var colour = shape(u, v, 0) > 0 ? Colour.White : Ink;
            BitConverter.TryWriteBytes(pixels.AsSpan(i * 4), (colour with { A = Math.Clamp(Sharpness * shape(u, v, Outline), 0, 1) }).Packed());
        }
        return Drawn[key] = new(width, height, pixels, name: key) { Repeats = false, Mipmaps = false };
    }

    private static float Band(float u, float v, float grow, float inner)
    {
        var radius = MathF.Sqrt(u * u + (v - .5f) * (v - .5f));
        return MathF.Min(grow - inner + radius, grow + .48f - radius);
    }

    public static float Sword(float u, float v, float grow)
    {
        var side = MathF.Abs(u);
        var blade = MathF.Min(grow + .07f - side - .6f * MathF.Max(v - .82f, 0), MathF.Min(v - .3f, .96f - v) + grow);
        var guard = MathF.Min(grow + .3f - side, grow + .04f - MathF.Abs(v - .27f));
        var grip = MathF.Min(grow + .045f - side, grow + .08f - MathF.Abs(v - .16f));
        var pommel = grow + .065f - MathF.Sqrt(u * u + (v - .06f) * (v - .06f));
        return MathF.Max(MathF.Max(blade, guard), MathF.Max(grip, pommel));
    }

    public static float Flame(float u, float v, float grow)
    {
        var above = v - .3f;
        u += .08f * Math.Clamp(above / .7f, 0, 1) * MathF.Sin(-3.2f * v);
        var bulb = grow + .27f - MathF.Sqrt(above * above + u * u);
        if (v < .3f) return bulb;
        return MathF.Max(bulb, (grow + .27f) * MathF.Pow(Math.Clamp(1 - above / (grow + .68f), 0, 1), .85f) - MathF.Abs(u));
    }

    public static float Waves(float u, float v, float grow)
    {
        var inside = -1f;
        foreach (var height in (ReadOnlySpan<float>)[.24f, .5f, .76f])
            inside = MathF.Max(inside, MathF.Min(
                grow + .055f - MathF.Abs(v - height - .05f * MathF.Sin(18 * u)), grow + .34f - MathF.Abs(u)));
        return inside;
    }
}
