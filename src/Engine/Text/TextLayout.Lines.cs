namespace Engine.Text;

/// <summary>Breaks letters into lines.</summary>
public sealed partial class TextLayout
{
    /// <param name="Width">Without the spaces at its end.</param>
    /// <param name="Baseline">Height of the baseline above the line's lower edge.</param>
    private readonly record struct Line(int First, int Count, float Width, float Height, float Baseline);

    /// <param name="broken">Whether a single word was too long for a line and had to be broken.</param>
    private void Break(in TextStyle style, float size, float room, out bool broken)
    {
        (lineCount, broken) = (0, false);
        if (!style.Wraps) room = float.PositiveInfinity;
        int start = 0, rest = -1;
        float width = 0, inked = 0, inkedAtRest = 0;
        for (var i = 0; i < letterCount; i++)
        {
            ref readonly var letter = ref letters[i];
            if (letter.Sign == '\n')
            {
                End(start, i, inked, i, style, size);
                (start, rest, width, inked) = (i + 1, -1, 0, 0);
                continue;
            }
            if (letter.Sign == ' ')
            {
                // A run of spaces is one place to break.
                if (i == start || letters[i - 1].Sign != ' ') (rest, inkedAtRest) = (i, inked);
                width += letter.Step(size, first: i == start);
                continue;
            }
            var next = width + letter.Step(size, first: i == start);
            if (next > room + Tolerance && i > start)
            {
                if (rest > start)
                {
                    End(start, rest, inkedAtRest, rest, style, size);
                    start = rest;
                    while (letters[start].Sign == ' ') start++;
                    width = 0;
                    for (var k = start; k < i; k++) width += letters[k].Step(size, first: k == start);
                }
                else
                {
                    End(start, i, inked, i, style, size);
                    (start, width, broken) = (i, 0, true);
                }
                rest = -1;
                next = width + letter.Step(size, first: i == start);
                if (next > room + Tolerance && i > start)
                {
                    // The word that was carried over is itself too long.
                    End(start, i, width, i, style, size);
                    (start, broken) = (i, true);
                    next = letter.Step(size, first: true);
                }
            }
            width = inked = next;
        }
        End(start, letterCount, inked, letterCount - 1, style, size);
    }

    /// <param name="sample">A letter that gives an empty line its height.</param>
    private void End(int first, int end, float width, int sample, in TextStyle style, float size)
    {
        float height = 0, baseline = 0;
        for (var i = first; i < end; i++) Take(letters[i].Font, letters[i].SizeIn(size));
        if (first >= end)
            if (sample >= 0 && sample < letterCount) Take(letters[sample].Font, letters[sample].SizeIn(size));
            else Take(style.Font, size);
        if (lineCount == lines.Length) Array.Resize(ref lines, lines.Length * 2);
        lines[lineCount++] = new(first, end - first, width, height, baseline);

        void Take(Font font, float own)
        {
            // A line is as high as its highest letter, whichever font that comes from.
            height = MathF.Max(height, font.LineHeight * own);
            baseline = MathF.Max(baseline, font.Baseline * own);
        }
    }
}
