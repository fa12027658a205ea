using SkiaSharp;

namespace Engine.Text;

/// <summary>Settings for making a font's sheet from a typeface.</summary>
/// <param name="Letters">The letters that are drawn at once; others that the typeface has follow when they are first written.</param>
public sealed record FontSettings(string Name, string Letters)
{
    /// <summary>Texels of an em on the sheet.</summary>
    public int TexelsPerEm { get; init; } = 64;

    /// <summary>Texels around each letter that hold the distance to its rim.</summary>
    public int Spread { get; init; } = 8;

    /// <summary>Height of a line in ems. Capitals stand in its middle.</summary>
    public float LineHeight { get; init; } = 1.26f;

    /// <summary>Changes the letters' shapes, which are an em high with y running down from the baseline.</summary>
    public Func<SKPath, SKPath>? Hand { get; init; }

    /// <summary>Signs that the typeface lacks, shaped like its letters, and the width of each.</summary>
    public IReadOnlyDictionary<char, (SKPath Shape, float Advance)> Signs { get; init; } = new Dictionary<char, (SKPath, float)>();
}
