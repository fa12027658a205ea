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
            ref readonly var letter = ref letters[i];
            if (letter.Sign == '\n')
            {
                EndLine(start, i, inkedWidth, i, style, size);
                (start, lastSpace, width, inkedWidth) = (i + 1, -1, 0, 0);
                continue;
            }
            if (letter.Sign == ' ')
            {
                // A run of spaces is one place to break.
                if (i == start || letters[i - 1].Sign != ' ') (lastSpace, inkedAtSpace) = (i, inkedWidth);
                width += letter.Step(size, first: i == start);
                continue;
            }
            var widthWithLetter = width + letter.Step(size, first: i == start);
            if (widthWithLetter > maxWidth + Tolerance && i > start)
            {
                if (lastSpace > start)
                {
                    EndLine(start, lastSpace, inkedAtSpace, lastSpace, style, size);
                    start = lastSpace;
                    while (letters[start].Sign == ' ') start++;
                    width = 0;
                    for (var k = start; k < i; k++) width += letters[k].Step(size, first: k == start);
                }
                else
                {
                    EndLine(start, i, inkedWidth, i, style, size);
                    (start, width, broken) = (i, 0, true);
                }
                lastSpace = -1;
                widthWithLetter = width + letter.Step(size, first: i == start);
                if (widthWithLetter > maxWidth + Tolerance && i > start)
                {
                    // The word that was carried over is itself too long.
                    EndLine(start, i, width, i, style, size);
                    (start, broken) = (i, true);
                    widthWithLetter = letter.Step(size, first: true);
                }
            }
            width = inkedWidth = widthWithLetter;
        }
        EndLine(start, letterCount, inkedWidth, letterCount - 1, style, size);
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

    /// <param name="sample">A letter that gives an empty line its height.</param>
    private void EndLine(int first, int end, float width, int sample, in TextStyle style, float size)
    {
        float height = 0, baseline = 0;
        for (var i = first; i < end; i++) Take(letters[i].Font, letters[i].SizeIn(size));
        if (first >= end)
            if (sample >= 0 && sample < letterCount) Take(letters[sample].Font, letters[sample].SizeIn(size));
            else Take(style.Font, size);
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
