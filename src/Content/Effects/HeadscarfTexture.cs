using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>A mother's white headscarf: silk in soft folds, a woven border and a fringe.</summary>
public static class HeadscarfTexture
{
    /// <summary>Share of the cloth's side from its edge to the inner end of the fringe.</summary>
    private const float Fringe = .1f;

    /// <summary>Share of the cloth's side from its edge to the inner end of the woven border, which begins at the fringe.</summary>
    private const float Border = .17f;

    private static readonly Colour Silk = new(.98f, .96f, .92f), Thread = new(.66f, .3f, .28f);

    private static Texture? picture;

    public static Texture Picture => picture ??= TexturePainter.Square("Headscarf", 128, Weave);

    private static Colour Weave(float u, float v)
    {
        // Depth of a place inside the cloth, and its distance along the nearest edge.
        float across = MathF.Min(u, 1 - u), along = MathF.Min(v, 1 - v), depth = MathF.Min(across, along), position = across < along ? v : u;
        if (depth < Fringe) return Silk with { A = MathF.Sin(position * 150) > -.1f ? .75f * depth / Fringe + .25f : 0 };
        if (depth < Border && MathF.Abs(MathF.Sin(position * 60)) > (depth - Fringe) / (Border - Fringe)) return Thread;
        var fold = .93f + .07f * MathF.Sin(11 * u + 5 * v) * MathF.Cos(7 * v - 3 * u);
        return new(Silk.R * fold, Silk.G * fold, Silk.B * fold);
    }
}
