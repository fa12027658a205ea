using System.Numerics;
using Engine.Graphics;

namespace Engine.Canvas;

/// <summary>A texture that repeats along its rectangle.</summary>
public sealed class Band : Graphic
{
    private Texture? texture;
    private Vector4 uv = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => texture;
        set
        {
            texture = value;
            MarkChanged();
        }
    }

    /// <summary>The part of the texture that is shown: left, low, right, top. Beyond 1 the texture repeats.</summary>
    public Vector4 Uv
    {
        get => uv;
        set
        {
            if (uv == value) return;
            uv = value;
            MarkChanged();
        }
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size) =>
        pen.Quad(low, size, uv, Colour, Material ?? DefaultMaterial, texture ?? Graphics.Texture.White);
}
