using SkiaSharp;

namespace Engine.Text;

/// <summary>The shapes and widths of a typeface's letters as its file gives them, in ems.</summary>
public sealed class Typeface
{
    private readonly SKTypeface face;
    private readonly SKFont font;

    public Typeface(string path)
    {
        if (!File.Exists(path)) throw new FileNotFoundException($"There is no typeface at {path}.", path);
        face = SKTypeface.FromFile(path) ?? throw new InvalidDataException($"{path} is no typeface.");
        font = new(face, face.UnitsPerEm) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
    }

    /// <summary>
    /// Loads the list of the system's fonts, which the library needs before it opens the first typeface. With thousands of fonts that takes
    /// a second.
    /// </summary>
    public static void Prepare() => _ = SKFontManager.Default;

    public bool Has(char letter) => font.ContainsGlyph(letter);

    public float Advance(char letter) => font.GetGlyphWidths([letter])[0] / face.UnitsPerEm;

    /// <summary>Returns the letter's shape, with the baseline at 0 and y running down.</summary>
    public SKPath Shape(char letter)
    {
        var path = font.GetGlyphPath(font.GetGlyph(letter));
        if (path is null) return new();
        var small = SKMatrix.CreateScale(1f / face.UnitsPerEm, 1f / face.UnitsPerEm);
        using (path)
        using (SKPathBuilder pen = new() { FillType = path.FillType })
        {
            pen.AddPath(path, in small, SKPathAddMode.Append);
            return pen.Detach();
        }
    }
}
