using System.Numerics;
using Engine.Numerics;

namespace Engine.Desktop.Rendering;

/// <summary>A rectangle of a picture, in its pixels from the lower left; right and high are the first beyond it.</summary>
internal readonly record struct PixelBox(int Left, int Low, int Right, int High)
{
    public bool IsEmpty => Right <= Left || High <= Low;

    /// <summary>Returns the part of the picture in which a box of the world is seen, plus a margin in pixels.</summary>
    public static PixelBox Of(in Bounds bounds, in Matrix4x4 toPicture, int width, int height, int margin)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var corner = 0; corner < 8; corner++)
        {
            Vector3 place = new(
                (corner & 1) == 0 ? bounds.Low.X : bounds.High.X, (corner & 2) == 0 ? bounds.Low.Y : bounds.High.Y,
                (corner & 4) == 0 ? bounds.Low.Z : bounds.High.Z);
            var seen = Vector4.Transform(new Vector4(place, 1), toPicture);
            // A box that reaches behind the eye may cover any part of the picture.
            if (seen.W < .01f) return new(0, 0, width, height);
            var projected = new Vector2(seen.X, seen.Y) / seen.W;
            (low, high) = (Vector2.Min(low, projected), Vector2.Max(high, projected));
        }
        return new(
            ToPixel((low.X + 1) / 2 * width - margin, width), ToPixel((low.Y + 1) / 2 * height - margin, height),
            ToPixel((high.X + 1) / 2 * width + margin, width), ToPixel((high.Y + 1) / 2 * height + margin, height));

        static int ToPixel(float pixel, int size) => (int)Math.Clamp(pixel, 0, size);
    }

    public PixelBox With(in PixelBox other) =>
        IsEmpty ? other : other.IsEmpty ? this
        : new(Math.Min(Left, other.Left), Math.Min(Low, other.Low), Math.Max(Right, other.Right), Math.Max(High, other.High));

    public bool Touches(in PixelBox other) =>
        !IsEmpty && Left < other.Right && other.Left < Right && Low < other.High && other.Low < High;
}
