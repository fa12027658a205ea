using System.Numerics;

namespace Engine.Text;

/// <summary>
/// Lays out text in boxes. Measuring and laying take the same steps, so a text is never larger than it was measured. The memory is
/// kept: another text of the same length allocates nothing.
/// </summary>
public sealed partial class TextLayout
{
    /// <summary>The most that rounding may add to a width that was measured before.</summary>
    private const float Tolerance = .01f;

    private Letter[] letters = new Letter[32];
    private Line[] lines = new Line[4];
    private PlacedGlyph[] glyphs = new PlacedGlyph[32];
    private int letterCount, lineCount, glyphCount;

    /// <summary>The letters that have ink, from the last <see cref="Lay"/>.</summary>
    public ReadOnlySpan<PlacedGlyph> Glyphs => glyphs.AsSpan(0, glyphCount);

    /// <summary>The size that was used, which automatic sizing may have made smaller.</summary>
    public float FontSize { get; private set; }

    /// <summary>Width and height of the laid text.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Whether the box was too small, whatever became of the rest of the text.</summary>
    public bool Overflows { get; private set; }

    /// <summary>Returns the width and height of a text whose lines may be as long as they like, or no longer than a width.</summary>
    public Vector2 Measure(ReadOnlySpan<char> text, in TextStyle style, float width = float.PositiveInfinity)
    {
        Read(text, style);
        BreakLines(style, style.Size, width - style.Margins.X - style.Margins.Z, out _);
        return SizeOf(style, style.Size, lineCount) + new Vector2(style.Margins.X + style.Margins.Z, style.Margins.Y + style.Margins.W);
    }

    /// <summary>Puts every letter of a text in its place in a box.</summary>
    public void Lay(ReadOnlySpan<char> text, in TextStyle style, Vector2 box)
    {
        var margins = style.Margins;
        Vector2 room = new(box.X - margins.X - margins.Z, box.Y - margins.Y - margins.W);
        Read(text, style);
        FontSize = style.SmallestSize > 0 ? BestSize(style, room) : style.Size;
        var fits = Fits(style, FontSize, room);
        Overflows = !fits;
        if (fits && style.Wraps && (int)style.Alignment % 3 == 1) EvenOutLines(style);
        var shown = fits || style.Overflow == TextOverflow.Show ? lineCount : LinesIn(style, room.Y);
        Size = SizeOf(style, FontSize, shown);
        if (style.Overflow != TextOverflow.Show) Size = Size with { X = MathF.Min(Size.X, MathF.Max(room.X, 0)) };
        glyphCount = 0;
        var (column, row) = ((int)style.Alignment % 3, (int)style.Alignment / 3);
        var top = margins.Y + room.Y - (room.Y - Size.Y) * row / 2;
        for (var i = 0; i < shown; i++)
        {
            var end = style.Overflow == TextOverflow.Show || fits ? default : CutLine(i, i == shown - 1 && shown < lineCount, style, room.X);
            PlaceLine(lines[i], end, margins.X, room.X, column, top);
            top -= lines[i].Height + style.LineSpacing / 100 * FontSize;
        }
    }

    /// <summary>Returns the largest size, in steps of half a unit, at which everything fits.</summary>
    private float BestSize(in TextStyle style, Vector2 room)
    {
        if (Fits(style, style.Size, room)) return style.Size;
        int low = 0, high = Math.Max(0, (int)((style.Size - style.SmallestSize) * 2));
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (Fits(style, style.SmallestSize + middle * .5f, room)) low = middle;
            else high = middle - 1;
        }
        return style.SmallestSize + low * .5f;
    }

    private bool Fits(in TextStyle style, float size, Vector2 room)
    {
        BreakLines(style, size, room.X, out var broken);
        var whole = SizeOf(style, size, lineCount);
        return !broken && whole.X <= room.X + Tolerance && whole.Y <= room.Y + Tolerance;
    }

    private int LinesIn(in TextStyle style, float height)
    {
        var count = lineCount;
        while (count > 1 && SizeOf(style, FontSize, count).Y > height + Tolerance) count--;
        return count;
    }

    private Vector2 SizeOf(in TextStyle style, float size, int count)
    {
        Vector2 whole = new(0, (count - 1) * style.LineSpacing / 100 * size);
        foreach (ref readonly var line in lines.AsSpan(0, count)) whole = new(MathF.Max(whole.X, line.Width), whole.Y + line.Height);
        return whole;
    }

    /// <summary>Finds where a line that is too long ends, and whether dots follow.</summary>
    /// <param name="isLastShown">Whether lines that found no room would follow.</param>
    private Ending CutLine(int number, bool isLastShown, in TextStyle style, float room)
    {
        ref readonly var line = ref lines[number];
        if (line.Width <= room + Tolerance && !(isLastShown && style.Overflow == TextOverflow.Ellipsis)) return default;
        if (line.Count == 0) return default;
        var last = letters[line.First + line.Count - 1];
        var dots = style.Overflow == TextOverflow.Ellipsis ? last.Font.Find('…', out _).Advance * last.SizeIn(FontSize) : 0;
        var (width, count) = (0f, 0);
        while (count < line.Count)
        {
            ref readonly var letter = ref letters[line.First + count];
            width += letter.Step(FontSize, first: count == 0);
            if (width + dots > room + Tolerance) break;
            count++;
        }
        while (count > 0 && letters[line.First + count - 1].Sign == ' ') count--;
        return new(true, count, style.Overflow == TextOverflow.Ellipsis);
    }

    private void PlaceLine(in Line line, Ending end, float left, float room, int column, float top)
    {
        var count = end.IsCut ? end.Count : line.Count;
        var width = 0f;
        if (end.IsCut)
            for (var i = 0; i < count; i++) width += letters[line.First + i].Step(FontSize, first: i == 0);
        else width = line.Width;
        Glyph dots = default;
        Font? dotFont = null;
        if (end.HasDots && line.Count > 0)
        {
            dots = letters[line.First].Font.Find('…', out dotFont);
            width += dots.Advance * letters[line.First].SizeIn(FontSize);
        }
        var x = left + (room - width) * column / 2;
        var baseline = top - line.Height + line.Baseline;
        for (var i = 0; i < count; i++)
        {
            ref readonly var letter = ref letters[line.First + i];
            var size = letter.SizeIn(FontSize);
            if (i > 0) x += letter.Lead * size;
            Put(new(letter.Font, letter.Glyph, x, baseline, size, letter.Tint, letter.Heavy));
            x += letter.Advance * size;
        }
        if (dotFont is null) return;
        ref readonly var last = ref letters[line.First + Math.Max(0, count - 1)];
        Put(new(dotFont, dots, x, baseline, last.SizeIn(FontSize), last.Tint, last.Heavy));
    }

    private void Put(in PlacedGlyph glyph)
    {
        if (!glyph.Glyph.HasInk) return;
        if (glyphCount == glyphs.Length) Array.Resize(ref glyphs, glyphs.Length * 2);
        glyphs[glyphCount++] = glyph;
    }

    private readonly record struct Ending(bool IsCut, int Count, bool HasDots);
}
