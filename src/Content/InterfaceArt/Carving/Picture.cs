using Engine.Graphics;
using SkiaSharp;

namespace Content.InterfaceArt.Carving;

/// <summary>Finished pixels, whose red, green and blue are already multiplied by alpha. The first row is the top one.</summary>
/// <param name="Density">Pixels per unit of the page, so that a piece keeps its size whatever detail it was made in.</param>
/// <param name="Border">Width of the four edges that keep their size when the picture is stretched, in units of the page.</param>
public sealed record Picture(int Width, int Height, byte[] Pixels, float Density = 1, float Border = 0)
{
    public Picture(int width, int height, float density = 1)
        : this(width, height, new byte[width * height * 4], density)
    {
    }

    /// <summary>Paints a picture with vector shapes. The brush works in units of the page.</summary>
    public static unsafe Picture Paint(float width, float height, float density, Action<SKCanvas> brush)
    {
        Picture picture = new((int)MathF.Round(width * density), (int)MathF.Round(height * density), density);
        fixed (byte* first = picture.Pixels)
        {
            SKImageInfo layout = new(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var surface = SKSurface.Create(layout, (nint)first, picture.Width * 4);
            surface.Canvas.Scale(density);
            brush(surface.Canvas);
        }
        return picture;
    }

    /// <summary>Returns the picture as a texture for the renderer, which wants the lowest row first.</summary>
    public Texture ToTexture(string name)
    {
        var row = Width * 4;
        var pixels = new byte[Pixels.Length];
        for (var y = 0; y < Height; y++) Pixels.AsSpan(y * row, row).CopyTo(pixels.AsSpan((Height - 1 - y) * row));
        return new(Width, Height, pixels, name: name) { Repeats = false };
    }
}
