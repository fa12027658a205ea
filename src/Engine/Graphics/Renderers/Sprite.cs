using System.Numerics;

namespace Engine.Graphics;

/// <summary>A part of a texture that is shown by itself.</summary>
/// <param name="Area">Left, low, width and height in pixels of the texture.</param>
/// <param name="Pivot">The point that stands where the sprite is placed, from (0, 0), the lower left, to (1, 1).</param>
/// <param name="PixelsPerUnit">Pixels that make a metre.</param>
/// <param name="Border">The edges that keep their size when the sprite is stretched: left, low, right, top, in pixels.</param>
public sealed record Sprite(Texture Texture, Vector4 Area, Vector2 Pivot, float PixelsPerUnit = 100, Vector4 Border = default)
{
    public Sprite(Texture texture)
        : this(texture, new(0, 0, texture.Width, texture.Height), new(.5f))
    {
    }

    public Vector2 Size => new(Area.Z, Area.W);

    /// <summary>The area in texture coordinates: left, low, right, top.</summary>
    public Vector4 Uv => new(
        Area.X / Texture.Width, Area.Y / Texture.Height, (Area.X + Area.Z) / Texture.Width, (Area.Y + Area.W) / Texture.Height);
}
