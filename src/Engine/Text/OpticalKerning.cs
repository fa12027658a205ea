using System.Runtime.CompilerServices;

namespace Engine.Text;

/// <summary>
/// Kerning by eye, for typefaces whose files carry none: pairs of letters are moved together by the white space between them. Each
/// letter is known by the distance of its ink from both sides of its room, band by band.
/// </summary>
internal sealed class OpticalKerning
{
    private const int Bands = 32;

    /// <summary>Ems from the baseline to where the lowest band begins.</summary>
    private const float Lowest = -.26f;

    /// <summary>Height of a band in ems.</summary>
    private const float Band = .032f;

    /// <summary>Most ems of white space that count in a band, however deep the notch is.</summary>
    private const float Deepest = .27f;

    /// <summary>Least ems that stay between the ink of two letters.</summary>
    private const float Closest = .05f;

    /// <summary>Most ems by which a pair is moved together.</summary>
    private const float Furthest = .11f;

    /// <summary>Ems up to which a pair isn't moved at all.</summary>
    private const float LeastMove = .008f;

    private readonly Dictionary<char, Sides> letters = [];

    /// <summary>White space between two upright strokes, as in HH, which all other pairs are brought near to.</summary>
    private float usualSpace;

    /// <summary>Adds a letter as rows of ink: height above the baseline, and free room to the left and right.</summary>
    public void Add(char letter, ReadOnlySpan<(float Height, float Left, float Right)> rows)
    {
        float[] left = new float[Bands], right = new float[Bands], narrowest = new float[Bands];
        Array.Fill(left, Deepest);
        Array.Fill(right, Deepest);
        int bottom = Bands, top = -1;
        foreach (var row in rows)
        {
            var band = Math.Clamp((int)((row.Height - Lowest) / Band), 0, Bands - 1);
            (left[band], right[band]) = (MathF.Min(left[band], row.Left), MathF.Min(right[band], row.Right));
            (bottom, top) = (Math.Min(bottom, band), Math.Max(top, band));
        }
        if (top < 0) return;
        for (var band = 0; band < Bands; band++)
            narrowest[band] = left[Math.Max(0, band - 2)..Math.Min(Bands, band + 3)].Min();
        letters[letter] = new(left, right, narrowest, bottom, top);
        // A little more than between two H, so that pairs which are hardly wider apart aren't moved.
        if (letter == 'H') usualSpace = SpaceBetween(letters[letter], letters[letter]).Mean + .02f;
    }

    /// <summary>Returns how far the second letter moves, in ems; below zero is towards the first.</summary>
    public float Between(char first, char second)
    {
        if (char.IsAsciiDigit(first) && char.IsAsciiDigit(second)) return 0;
        if (!letters.TryGetValue(first, out var left) || !letters.TryGetValue(second, out var right)) return 0;
        var (mean, least) = SpaceBetween(left, right);
        // A tenth of the additional space stays.
        var move = MathF.Min((mean - usualSpace) * .9f, MathF.Min(least - Closest, Furthest));
        return move > LeastMove ? -move : 0;
    }

    /// <summary>
    /// Returns the mean white space between two letters over the heights that both of them reach, and the width of its narrowest place.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static (float Mean, float Least) SpaceBetween(in Sides first, in Sides second)
    {
        int bottom = Math.Max(first.Bottom, second.Bottom), top = Math.Min(first.Top, second.Top);
        if (top < bottom) return (0, 0);
        float sum = 0, least = Deepest;
        for (var band = bottom; band <= top; band++)
            sum += MathF.Min(first.Right[band] + second.Left[band], Deepest);
        for (var band = 0; band < Bands; band++)
            least = MathF.Min(least, first.Right[band] + second.Reach[band]);
        return (sum / (top - bottom + 1), least);
    }

    /// <param name="Reach">The left side again, each band as narrow as the narrowest of its neighbours.</param>
    private readonly record struct Sides(float[] Left, float[] Right, float[] Reach, int Bottom, int Top);
}
