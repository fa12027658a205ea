using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Canvas;

/// <summary>
/// Shows a sprite, or one even colour without any. A sprite with edges that keep their size is laid out in nine parts, and only then the
/// material gets more with every vertex (in <see cref="CanvasVertex.More"/>): the share of the rectangle's height, <see cref="Mark"/>, and
/// the place within the sprite across and up.
/// </summary>
public sealed class Image : Graphic
{
    private Sprite? sprite, temporarySprite;
    private ImageFill fill;
    private float amount = 1, edgeScale = 1, mark;
    private (float X, float Y) flip = (1, 1);

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            MarkChanged();
        }
    }

    /// <summary>Shown in place of the sprite while it is set.</summary>
    public Sprite? TemporarySprite
    {
        get => temporarySprite;
        set
        {
            if (temporarySprite == value) return;
            temporarySprite = value;
            MarkChanged();
        }
    }

    /// <summary>The way in which the picture is cut when <see cref="Amount"/> is less than 1.</summary>
    public ImageFill Fill
    {
        get => fill;
        set
        {
            fill = value;
            MarkChanged();
        }
    }

    public float Amount
    {
        get => amount;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (amount == value) return;
            amount = value;
            MarkChanged();
        }
    }

    /// <summary>Divides the width of the edges that keep their size: 2 makes them half as wide.</summary>
    public float EdgeScale
    {
        get => edgeScale;
        set
        {
            edgeScale = value;
            MarkChanged();
        }
    }

    /// <summary>Whether only the edges are shown, if the sprite has any.</summary>
    public bool IsHollow { get; set; }

    /// <summary>A number for the material of a sprite in nine parts; 0 while <see cref="TemporarySprite"/> is set.</summary>
    public float Mark
    {
        get => mark;
        set
        {
            mark = value;
            MarkChanged();
        }
    }

    /// <summary>Mirrors the picture across, up, or both.</summary>
    public void Flip(bool across, bool up)
    {
        flip = (across ? -1 : 1, up ? -1 : 1);
        MarkChanged();
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        if (Colour.A <= 0) return;
        var material = Material ?? DefaultMaterial;
        var shown = temporarySprite ?? sprite;
        if (shown is null)
        {
            (low, size) = pen.Sharpen(low, size);
            pen.Quad(low, size, new(.5f), Colour, material, Texture.White);
        }
        else if (shown.Border != default) Slice(pen, low, size, shown, material);
        else if (fill is ImageFill.WithTheClock or ImageFill.AgainstTheClock) Pie(pen, low, size, shown, material);
        else
        {
            var uv = shown.Uv;
            var share = fill == ImageFill.FromLeft ? amount : 1;
            if (share <= 0) return;
            if (flip.X < 0) (uv.X, uv.Z) = (uv.Z, uv.X);
            if (flip.Y < 0) (uv.Y, uv.W) = (uv.W, uv.Y);
            pen.Quad(low, size with { X = size.X * share }, uv with { Z = uv.X + (uv.Z - uv.X) * share }, Colour, material, shown.Texture);
        }
    }

    /// <summary>Draws nine parts: four corners that keep their size, four edges that stretch one way, and the middle.</summary>
    private void Slice(in Pen pen, Vector2 low, Vector2 size, Sprite shown, Material? material)
    {
        var whole = shown.Size / shown.PixelsPerUnit;
        var border = shown.Border.X / shown.PixelsPerUnit;
        var edge = MathF.Min(border / edgeScale, MathF.Min(size.X, size.Y) / 2);
        ReadOnlySpan<float> x = [0, edge, size.X - edge, size.X], y = [0, edge, size.Y - edge, size.Y];
        var (left, right) = Middle(whole.X, x[2] - x[1]);
        var (lower, upper) = Middle(whole.Y, y[2] - y[1]);
        float borderU = border / whole.X, borderV = border / whole.Y;
        ReadOnlySpan<(float From, float To)> u = [(0, borderU), (left, right), (1 - borderU, 1)];
        ReadOnlySpan<(float From, float To)> v = [(0, borderV), (lower, upper), (1 - borderV, 1)];
        var paint = pen.Paint(Colour);
        Span<CanvasVertex> vertices = stackalloc CanvasVertex[9 * 4];
        Span<int> indices = stackalloc int[9 * 6];
        for (var part = 0; part < 9; part++)
        {
            var (column, row) = (part % 3, part / 3);
            var first = part * 4;
            vertices[first] = At(pen, x[column], y[row], u[column].From, v[row].From);
            vertices[first + 1] = At(pen, x[column], y[row + 1], u[column].From, v[row].To);
            vertices[first + 2] = At(pen, x[column + 1], y[row + 1], u[column].To, v[row].To);
            vertices[first + 3] = At(pen, x[column + 1], y[row], u[column].To, v[row].From);
            ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++) indices[part * 6 + i] = IsHollow && part == 4 ? first : first + quad[i];
        }
        pen.Batch.Add(vertices, indices, material, shown.Texture, pen.Clip);

        // A middle with little room shows only its own middle, since it would blur if it were squeezed.
        (float, float) Middle(float length, float room)
        {
            var half = MathF.Min(.5f - border / length, MathF.Max(room, .5f) * edgeScale / length / 2);
            return (.5f - half, .5f + half);
        }

        CanvasVertex At(in Pen pen, float across, float up, float atU, float atV)
        {
            Vector4 forMaterial = new(up / MathF.Max(size.Y, 1), temporarySprite is null ? mark : 0, atU, atV);
            return pen.Corner(low + new Vector2(across, up), paint, new(atU, atV), forMaterial);
        }
    }

    /// <summary>Draws a share of the rectangle, swept about its middle from the top.</summary>
    private void Pie(in Pen pen, Vector2 low, Vector2 size, Sprite shown, Material? material)
    {
        var uv = shown.Uv;
        const int Steps = 48;
        var count = (int)MathF.Ceiling(Steps * amount);
        if (count == 0) return;
        var paint = pen.Paint(Colour);
        Span<CanvasVertex> vertices = stackalloc CanvasVertex[Steps + 2];
        Span<int> indices = stackalloc int[Steps * 3];
        vertices[0] = At(pen, default);
        for (var i = 0; i <= count; i++)
        {
            var angle = MathF.Tau * MathF.Min(i / (float)Steps, amount) * (fill == ImageFill.WithTheClock ? 1 : -1);
            Vector2 rim = new(MathF.Sin(angle), MathF.Cos(angle));
            vertices[i + 1] = At(pen, rim * (.5f / MathF.Max(MathF.Abs(rim.X), MathF.Abs(rim.Y))));
            if (i < count) (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        }
        pen.Batch.Add(vertices[..(count + 2)], indices[..(count * 3)], material, shown.Texture, pen.Clip);

        CanvasVertex At(in Pen pen, Vector2 fromMiddle)
        {
            var share = fromMiddle + new Vector2(.5f);
            return pen.Corner(low + size * share, paint, new(float.Lerp(uv.X, uv.Z, share.X), float.Lerp(uv.Y, uv.W, share.Y)));
        }
    }
}
