using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>Textures of dust, torn ground and a shock wave.</summary>
public static class ImpactTextures
{
    private const int Branches = 5;
    private static Texture? puff, crack, ring;

    /// <summary>A puff of dust: a soft blob with a wavy rim, lighter towards the upper left.</summary>
    public static Texture Puff => puff ??= TexturePainter.Square("Puff", 64, static (u, v) =>
    {
        var angle = MathF.Atan2(v - .5f, u - .5f);
        var rim = .86f + .09f * MathF.Sin(5 * angle + 1) + .05f * MathF.Sin(9 * angle);
        var grey = .68f + .32f * Math.Clamp((v - u) * .9f + .55f, 0, 1);
        return new(grey, grey, grey, Smooth.Ease((1 - TexturePainter.FromMiddle(u, v) / rim) * 2.2f));
    });

    /// <summary>Cracked ground: a white mask of a spot with five tapering cracks.</summary>
    public static Texture Crack => crack ??= TexturePainter.Mask("Crack", 128, static (u, v) =>
    {
        float distance = TexturePainter.FromMiddle(u, v), angle = MathF.Atan2(v - .5f, u - .5f);
        var dark = .6f * Math.Clamp((.4f + .05f * MathF.Sin(6 * angle + 2) - distance) * 5, 0, 1);
        for (var i = 0; i < Branches; i++)
        {
            // The cracks are a fifth of a full turn apart, 1.257 radians. Sines make them uneven.
            var direction = 1.257f * i + .45f * MathF.Sin(12.9f * i) + .16f * MathF.Sin(14 * distance + 3 * i);
            var length = .7f + .25f * MathF.Abs(MathF.Sin(7.3f * i));
            var offAxis = MathF.Abs(MathF.IEEERemainder(direction - angle, MathF.Tau));
            if (distance < length && distance * offAxis < .075f * (1 - distance / length)) dark = MathF.Max(dark, .95f);
        }
        return dark * Math.Clamp((1 - distance) * 4, 0, 1);
    });

    /// <summary>A shock wave: a thin soft ring.</summary>
    public static Texture Ring => ring ??= TexturePainter.Mask("ShockRing", 64, static (u, v) =>
    {
        var near = Math.Clamp(1 - MathF.Abs(TexturePainter.FromMiddle(u, v) - .85f) / .13f, 0, 1);
        return near * near;
    });
}
