using System.Numerics;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Text;

/// <summary>The sheet that holds a font's letters, row by row.</summary>
public sealed partial class Font
{
    /// <summary>Texels in a row of the sheet.</summary>
    private const int Columns = 2048;

    /// <summary>Width of the widest digit, in ems.</summary>
    private float digitAdvance;

    /// <summary>Texels from the sheet's lower left to where the next letter goes.</summary>
    private int nextX, nextY;

    /// <summary>Texels of the highest letter so far in the row that is being filled.</summary>
    private int rowHeight;

    /// <summary>A letter's shape, ready to be drawn: its width and its box are in ems.</summary>
    private readonly record struct Cut(char Letter, SKPath Shape, float Advance, SKRect Box);

    private bool CanMake(char letter) => !char.IsControl(letter) && (settings.Signs.ContainsKey(letter) || typeface.Value.Has(letter));

    private Texture MakeSheet()
    {
        char[] known = [.. settings.Letters.Append('?').Append('H').Append('x').Distinct().Where(CanMake)];
        var cuts = new Cut[known.Length];
        for (var i = 0; i < known.Length; i++) cuts[i] = Prepare(known[i]);
        digitAdvance = cuts.Where(cut => char.IsAsciiDigit(cut.Letter)).Select(cut => cut.Advance).DefaultIfEmpty().Max();

        // Tall letters come first, so that rows waste little.
        Array.Sort(cuts, static (a, b) => b.Box.Height.CompareTo(a.Box.Height));
        var cells = new (int X, int Y)[cuts.Length];
        for (var i = 0; i < cuts.Length; i++) cells[i] = MakeRoom(cuts[i].Box, int.MaxValue)!.Value;
        // A last row stays free for letters that weren't planned, which are up to 1.3 ems high.
        var height = nextY + rowHeight + CellTexels(1.3f);
        Texture sheet = new(Columns, height, format: TextureFormat.Grey, name: Name) { Repeats = false, Mipmaps = false };
        AllCores.For(0, cuts.Length, i => Draw(cuts[i], cells[i], sheet));
        for (var i = 0; i < cuts.Length; i++) AddGlyph(cuts[i], cells[i], sheet);
        return sheet;
    }

    /// <summary>Returns a letter from the sheet, and draws it first if the typeface has it and there is room.</summary>
    private bool TryMake(char letter, out Glyph glyph)
    {
        if (glyphs.TryGetValue(letter, out glyph)) return true;
        if (!CanMake(letter)) return false;
        var cut = Prepare(letter);
        if (MakeRoom(cut.Box, Sheet.Height) is not { } cell) return false;
        Draw(cut, cell, Sheet);
        AddGlyph(cut, cell, Sheet);
        Sheet.MarkChanged();
        glyph = glyphs[letter];
        return true;
    }

    private Cut Prepare(char letter)
    {
        var (shape, advance) = settings.Signs.TryGetValue(letter, out var own) ? own : (typeface.Value.Shape(letter), typeface.Value.Advance(letter));
        if (settings.Hand is { } hand && !settings.Signs.ContainsKey(letter)) shape = hand(shape);
        return new(letter, shape, advance, shape.TightBounds);
    }

    /// <summary>Returns the side of a cell for a shape of that length in ems, with the margin for its distances.</summary>
    private int CellTexels(float length) => length <= 0 ? 0 : (int)MathF.Ceiling(length * TexelsPerEm) + 2 * Spread;

    /// <summary>Reserves a cell for a letter; returns null when it would reach beyond the limit of rows.</summary>
    private (int X, int Y)? MakeRoom(SKRect box, int limit)
    {
        int width = CellTexels(box.Width), height = CellTexels(box.Height);
        var (x, y, row) = nextX + width > Columns ? (0, nextY + rowHeight, height) : (nextX, nextY, Math.Max(rowHeight, height));
        if (y + row > limit) return null;
        (nextX, nextY, rowHeight) = (x + width, y, row);
        return (x, y);
    }

    private void Draw(in Cut cut, (int X, int Y) cell, Texture sheet)
    {
        if (cut.Box.Width <= 0) return;
        // Straight edges stand for the curves, to within a twentieth of a texel.
        Outline outline = new(cut.Shape, .05f / TexelsPerEm);
        float texel = 1f / TexelsPerEm, reach = Spread * texel;
        Span<float> row = stackalloc float[CellTexels(cut.Box.Width)];
        for (int y = 0, height = CellTexels(cut.Box.Height); y < height; y++)
        {
            // The sheet begins with its lowest row, the shape with its highest.
            outline.Measure(cut.Box.Bottom - (y + .5f - Spread) * texel, cut.Box.Left + (.5f - Spread) * texel, texel, reach, row);
            var texels = sheet.Pixels.AsSpan((cell.Y + y) * Columns + cell.X, row.Length);
            for (var x = 0; x < row.Length; x++) texels[x] = (byte)Math.Clamp(127.5f + 127.5f * row[x] / reach, 0, 255);
        }
    }

    private void AddGlyph(in Cut cut, (int X, int Y) cell, Texture sheet)
    {
        // All digits take the same room, so that running numbers never push their neighbours.
        var advance = char.IsAsciiDigit(cut.Letter) ? digitAdvance : cut.Advance;
        float edge = (float)Spread / TexelsPerEm, left = cut.Box.Left - edge + (advance - cut.Advance) / 2, low = -cut.Box.Bottom - edge;
        int width = CellTexels(cut.Box.Width), height = CellTexels(cut.Box.Height);
        Glyph glyph = new(
            advance, new(left, low, left + (float)width / TexelsPerEm, low + (float)height / TexelsPerEm),
            new Vector4(cell.X, cell.Y, cell.X + width, cell.Y + height) / new Vector4(Columns, sheet.Height, Columns, sheet.Height));
        glyphs[cut.Letter] = glyph;
        if (width > 0) AddKerning(cut.Letter, glyph, cell, width, height, sheet);
    }

    /// <summary>Reads the letter's rows of ink back from its finished distances.</summary>
    private void AddKerning(char letter, in Glyph glyph, (int X, int Y) cell, int width, int height, Texture sheet)
    {
        Span<(float, float, float)> rows = stackalloc (float, float, float)[height];
        var count = 0;
        for (var y = 0; y < height; y++)
        {
            ReadOnlySpan<byte> texels = sheet.Pixels.AsSpan((cell.Y + y) * Columns + cell.X, width);
            int first = texels.IndexOfAnyInRange((byte)128, (byte)255), last = texels.LastIndexOfAnyInRange((byte)128, (byte)255);
            if (first >= 0)
                rows[count++] = (
                    glyph.Box.Y + (y + .5f) / TexelsPerEm, glyph.Box.X + (float)first / TexelsPerEm,
                    glyph.Advance - glyph.Box.X - (last + 1f) / TexelsPerEm);
        }
        kerning.Add(letter, rows[..count]);
    }
}
