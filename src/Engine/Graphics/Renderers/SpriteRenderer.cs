using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a sprite in its object's x–y plane, from both sides.</summary>
public sealed class SpriteRenderer : BatchRenderer
{
    private static readonly PropertyId MainTexture = "_MainTexture";
    private readonly ValueBlock picture = new();
    private Sprite? sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            sprite = value;
            if (value is null) return;
            picture.Set(MainTexture, value.Texture);
            Write(picture);
        }
    }

    public Colour Colour { get; set; } = Colour.White;

    public override Bounds Bounds
    {
        get
        {
            if (sprite is null) return default;
            var (low, high) = Corners();
            return new Bounds(new(low, 0), new(high, 0)).Transformed(Transform.ToWorld);
        }
    }

    protected override void OnCreate() => Material ??= new(Shader.Find("Sprites/Default"));

    protected internal override void Fill(Camera view, BatchBuffer corners)
    {
        if (sprite is null) return;
        var (low, high) = Corners();
        var (uv, toWorld) = (sprite.Uv, Transform.ToWorld);
        var room = corners.Quads(1);
        room[0] = new(Vector3.Transform(new(low, 0), toWorld), Colour, new(uv.X, uv.Y, 0, 0));
        room[1] = new(Vector3.Transform(new(low.X, high.Y, 0), toWorld), Colour, new(uv.X, uv.W, 0, 0));
        room[2] = new(Vector3.Transform(new(high, 0), toWorld), Colour, new(uv.Z, uv.W, 0, 0));
        room[3] = new(Vector3.Transform(new(high.X, low.Y, 0), toWorld), Colour, new(uv.Z, uv.Y, 0, 0));
    }

    private (Vector2 Low, Vector2 High) Corners()
    {
        var size = sprite!.Size / sprite.PixelsPerUnit;
        return (-sprite.Pivot * size, (Vector2.One - sprite.Pivot) * size);
    }
}
