using Content.Effects;

namespace Roguelike.World;

/// <summary>Small textures that many effects share.</summary>
public static class WorldTextures
{
    private static Texture? dot;

    /// <summary>A soft round dot.</summary>
    public static Texture Dot() => dot ??= Painting.Mask("Dot", 32, static (u, v) =>
        1 - 4 * ((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f)));
}
