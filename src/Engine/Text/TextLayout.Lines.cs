namespace Engine.Text;

/// <summary>Breaks letters into lines.</summary>
public sealed partial class TextLayout
{
    /// <summary>Share of the longest line below which the last line counts as short.</summary>
    private const float ShortLine = .5f;

    /// <param name="Width">Without the spaces at its end.</param>
    /// <param name="Baseline">Height of the baseline above the line's lower edge.</param>
    private readonly record struct Line(int First, int Count, float Width, float Height, float Baseline);

    /// <param name="broken">Whether a single word was too long for a line and had to be broken.</param>
    private void BreakLines(in TextStyle style, float size, float maxWidth, out bool broken)
    {
        (lineCount, broken) = (0, false);
        if (!style.Wraps) maxWidth = float.PositiveInfinity;
        // The width up to the last letter that isn't a space, now and at the last place to break.
        int start = 0, lastSpace = -1;
        float width = 0, inkedWidth = 0, inkedAtSpace = 0;
        for (var i = 0; i < letterCount; i++)
        {
            var sign = letters[i].Sign;
            if (sign == '\n')
            {
                EndLine(start, i, inkedWidth, style, size);
                (start, lastSpace, width, inkedWidth) = (i + 1, -1, 0, 0);
                continue;
            }
            width += letters[i].Step(size, first: i == start);
            if (sign == ' ')
            {
                // A run of spaces is one place to break.
                if (i == start || letters[i - 1].Sign != ' ') (lastSpace, inkedAtSpace) = (i, inkedWidth);
            }
            else if (width <= maxWidth + Tolerance || i == start) inkedWidth = width;
            else
            {
                if (lastSpace > start)
                {
                    EndLine(start, lastSpace, inkedAtSpace, style, size);
                    start = lastSpace;
                    while (letters[start].Sign == ' ') start++;
                }
                else
                {
                    EndLine(start, i, inkedWidth, style, size);
                    (start, broken) = (i, true);
                }
                // What has been carried over is measured again, as the beginning of the next line.
                (i, lastSpace, width) = (start - 1, -1, 0);
            }
        }
        EndLine(start, letterCount, inkedWidth, style, size);
    }

    /// <summary>
    /// Breaks a text that ends in a short line anew, into as many lines of about the same length. In centred text a single word below long
    /// lines looks lost.
    /// </summary>
    private void EvenOutLines(in TextStyle style)
    {
        if (lineCount < 2) return;
        var count = lineCount;
        ref readonly var last = ref lines[count - 1];
        float narrow = 0, wide = SizeOf(style, FontSize, count).X;
        if (last.Count == 0 || last.Width > wide * ShortLine || letters[last.First - 1].Sign != ' ') return;
        while (wide - narrow > FontSize * .1f)
        {
            var middle = (narrow + wide) / 2;
            BreakLines(style, FontSize, middle, out var broken);
            if (broken || lineCount > count) narrow = middle;
            else wide = middle;
        }
        BreakLines(style, FontSize, wide, out _);
    }

    private void EndLine(int first, int end, float width, in TextStyle style, float size)
    {
        float height = 0, baseline = 0;
        for (var i = first; i < end; i++) Take(letters[i].Font, letters[i].SizeIn(size));
        if (letterCount == 0) Take(style.Font, size);
        else if (first == end)
        {
            // An empty line is as high as the sign that ends it. The last one is as high as the sign before.
            ref readonly var ending = ref letters[Math.Min(end, letterCount - 1)];
            Take(ending.Font, ending.SizeIn(size));
        }
        if (lineCount == lines.Length) Array.Resize(ref lines, lines.Length * 2);
        lines[lineCount++] = new(first, end - first, width, height, baseline);

        void Take(Font font, float letterSize)
        {
            // A line is as high as its highest letter, whichever font that comes from.
            height = MathF.Max(height, font.LineHeight * letterSize);
            baseline = MathF.Max(baseline, font.Baseline * letterSize);
        }
    }
}
