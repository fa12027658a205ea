using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Text;

/// <summary>Passes the laid text to the renderer.</summary>
public sealed partial class TextLayout
{
    /// <summary>Ems that a stroke grows on each side when there is no bold font.</summary>
    private const float Heaviness = .016f;

    /// <summary>Size in pixels below which an x is stretched so that it ends on a whole pixel.</summary>
    private const float SmallText = 40;

    private CanvasVertex[] corners = new CanvasVertex[128];
    private int[] triangles = new int[192];

    /// <summary>
    /// Adds the laid text to an interface. Its material reads the font's sheet as main texture, and gets with every vertex (in
    /// <see cref="CanvasVertex.More"/>) the pixels from one end of the sheet's values to the other, the pixels by which strokes grow,
    /// and the size of a pixel on the sheet across and up.
    /// </summary>
    /// <param name="toPixels">
    /// The matrix from the text's box to pixels. Text that stands upright is set on whole pixels, which keeps it sharp.
    /// </param>
    public void Draw(CanvasBatch canvas, in Matrix3x2 toPixels, Colour colour, Material? material, in CanvasClip clip)
    {
        if (corners.Length < glyphCount * 4)
        {
            Array.Resize(ref corners, glyphs.Length * 4);
            Array.Resize(ref triangles, glyphs.Length * 6);
        }
        for (int start = 0, end; start < glyphCount; start = end)
        {
            var font = glyphs[start].Font;
            for (end = start; end < glyphCount && ReferenceEquals(glyphs[end].Font, font); end++)
                Write(glyphs[end], end - start, toPixels, colour);
            canvas.Add(corners.AsSpan(0, (end - start) * 4), triangles.AsSpan(0, (end - start) * 6), material, font.Sheet, clip);
        }
    }

    private void Write(in PlacedGlyph letter, int number, in Matrix3x2 toPixels, Colour colour)
    {
        var font = letter.Font;
        var box = letter.Glyph.Box * letter.Size;
        var cell = letter.Glyph.Cell;
        var pixels = new Vector2(toPixels.M21, toPixels.M22).Length() * letter.Size;
        var texels = font.TexelsPerEm / MathF.Max(pixels, 1);
        Vector4 forMaterial = new(
            2 * font.Spread / texels, letter.Heavy ? Heaviness * pixels : 0, texels / font.Sheet.Width, texels / font.Sheet.Height);
        var paint = (letter.Tint is { } tint ? tint.Faded(colour.A) : colour).Packed();

        var start = Vector2.Transform(new(letter.X, letter.Baseline), toPixels);
        Vector2 across = new(toPixels.M11, toPixels.M12), up = new(toPixels.M21, toPixels.M22);
        if (toPixels is { M12: 0, M21: 0 })
        {
            start.Y = MathF.Round(start.Y);
            var smallHeight = pixels * font.SmallHeight;
            if (pixels < SmallText && smallHeight > 1) up *= MathF.Round(smallHeight) / smallHeight;
        }
        var at = number * 4;
        corners[at] = new(start + across * box.X + up * box.Y, paint, new(cell.X, cell.Y), forMaterial);
        corners[at + 1] = new(start + across * box.X + up * box.W, paint, new(cell.X, cell.W), forMaterial);
        corners[at + 2] = new(start + across * box.Z + up * box.W, paint, new(cell.Z, cell.W), forMaterial);
        corners[at + 3] = new(start + across * box.Z + up * box.Y, paint, new(cell.Z, cell.Y), forMaterial);
        ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
        for (var i = 0; i < quad.Length; i++) triangles[number * 6 + i] = at + quad[i];
    }
}
