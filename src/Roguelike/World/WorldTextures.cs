using Content.Effects;

namespace Roguelike.World;

/// <summary>Small textures that many effects share, each painted when it is first asked for.</summary>
public static partial class WorldTextures
{
    private static Texture? dot, leaf, birds, butterflies, birdShadow;

    /// <summary>Returns a soft round dot.</summary>
    public static Texture Dot() => dot ??= Draw("Dot", 32, 32, Colour.White, static (u, v) =>
        1 - 4 * ((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f)));

    /// <summary>Returns a pointed leaf with its midrib, upright.</summary>
    public static Texture Leaf() => leaf ??= Draw("Leaf", 32, 32, Colour.White, static (u, v) =>
    {
        float x = MathF.Abs(u - .5f) * 2, y = (v - .5f) * 2;
        var blade = Share(((1 - y * y) * .55f - x) * 12);
        return MathF.Abs(y) < .85f && x < .05f ? blade * .7f : blade;
    });

    /// <summary>Returns a bird with its wings up on the left, and down on the right.</summary>
    public static Texture BirdSheet() => birds ??= Draw("BirdSheet", 64, 32, Colour.White, static (u, v) =>
    {
        float across = u % .5f * 4 - 1, aside = MathF.Abs(across), y = 2 * v - 1;
        var wing = u < .5f ? aside * .65f - .1f : .1f - aside * .35f;
        var wings = aside < .92f ? Share((.16f - MathF.Abs(y - wing)) * 14) : 0;
        return MathF.Max(wings, Share((.22f - Length(1.6f * across, y + .02f)) * 10));
    });

    /// <summary>Returns a butterfly with its wings open on the left, and nearly closed on the right.</summary>
    public static Texture ButterflySheet() => butterflies ??= Draw("ButterflySheet", 64, 32, Colour.White, static (u, v) =>
    {
        float aside = MathF.Abs(u % .5f * 4 - 1), y = 2 * v - 1, x = u < .5f ? aside : aside / .3f;
        var body = MathF.Abs(y) < .7f && aside < .07f ? 1 : 0;
        var upper = Share((.5f - Length(x - .45f, y - .25f)) * 8);
        var lower = Share((.36f - Length(x - .35f, y + .35f)) * 8);
        return MathF.Max(body, MathF.Max(upper, lower));
    });

    /// <summary>Returns the shadow of a bird that flies towards the top, for darkening the ground.</summary>
    public static Texture BirdShadow() => birdShadow ??= Draw("BirdShadow", 64, 32, new(.6f, .6f, .62f), static (u, v) =>
    {
        float x = 2 * u - 1, y = 2 * v - 1, aside = MathF.Abs(x);
        var wings = Share(((1 - x * x) * .5f - MathF.Abs(y - (aside * .15f - .05f))) * 4);
        var body = Share((.6f - Length(2.6f * x, y)) * 3);
        return MathF.Max(wings, body) * Share((1 - aside) * 4);
    });

    private static Texture Draw(string name, int width, int height, Colour tint, Func<float, float, float> alpha) =>
        TexturePainter.Sheet(name, width, height, (u, v) => tint with { A = Share(alpha(u, v)) });

    private static float Share(float value) => Math.Clamp(value, 0, 1);

    private static float Length(float x, float y) => MathF.Sqrt(x * x + y * y);
}
