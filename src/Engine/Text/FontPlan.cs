using SkiaSharp;

namespace Engine.Text;

/// <summary>How a font's sheet is made from a typeface.</summary>
/// <param name="Letters">Made at once; others that the typeface has follow when they are first written.</param>
public sealed record FontPlan(string Name, string Letters)
{
    /// <summary>Texels that an em takes on the sheet.</summary>
    public int Em { get; init; } = 64;

    /// <summary>How many texels around each letter tell of its rim.</summary>
    public int Spread { get; init; } = 8;

    /// <summary>Height of a line in ems. Capitals stand in its middle.</summary>
    public float LineHeight { get; init; } = 1.26f;

    /// <summary>Changes the letters' shapes, which are an em high with y running down from the baseline.</summary>
    public Func<SKPath, SKPath>? Hand { get; init; }

    /// <summary>Signs that the typeface lacks, shaped like its letters, and the room that each takes.</summary>
    public IReadOnlyDictionary<char, (SKPath Shape, float Advance)> Signs { get; init; } = new Dictionary<char, (SKPath, float)>();
}
