using Engine.Graphics;

namespace Engine.Text;

/// <summary>
/// A typeface as one field of distances: each texel of its sheet holds the distance to the letter's rim, so one sheet serves all sizes.
/// </summary>
public sealed partial class Font
{
    private readonly FontSettings settings;

    /// <summary>Needed only for letters that the sheet lacks, and read then.</summary>
    private readonly Lazy<Typeface> typeface;
    private readonly Dictionary<char, Glyph> glyphs = [];
    private readonly OpticalKerning kerning = new();

    /// <param name="path">A TrueType or OpenType file.</param>
    public Font(string path, FontSettings settings)
    {
        (this.settings, typeface) = (settings, new(() => new(path)));
        ((Sheet, nextX, nextY, rowHeight), (glyphs, kerning, digitAdvance, CapitalHeight, SmallHeight)) =
            DiskCache.Get((settings, File.ReadAllBytes(path)), () =>
            {
                var sheet = MakeSheet();
                return ((sheet, nextX, nextY, rowHeight), (glyphs, kerning, digitAdvance, HeightOf('H'), HeightOf('x')));
            });
        LineHeight = settings.LineHeight;
        Baseline = (LineHeight - CapitalHeight) / 2;
    }

    /// <summary>Fonts that are asked for letters which neither a font nor its own fallbacks have.</summary>
    public static IList<Font> CommonFallbacks { get; } = [];

    public string Name => settings.Name;

    /// <summary>Fonts that are asked in turn for letters which this one lacks.</summary>
    public IList<Font> Fallbacks { get; } = [];

    /// <summary>The font for bold text; without one, the letters of this font grow heavier.</summary>
    public Font? Bold { get; set; }

    /// <summary>One byte a texel: 128 on the rim, more inside.</summary>
    public Texture Sheet { get; }

    /// <summary>Texels of an em on the sheet.</summary>
    public int TexelsPerEm => settings.TexelsPerEm;

    /// <summary>Texels around each letter that hold the distance to its rim.</summary>
    public int Spread => settings.Spread;

    /// <summary>Height of a line in ems.</summary>
    public float LineHeight { get; }

    /// <summary>Ems from a line's lower edge up to its baseline.</summary>
    public float Baseline { get; }

    /// <summary>Height of an H in ems.</summary>
    public float CapitalHeight { get; }

    /// <summary>Height of an x in ems.</summary>
    public float SmallHeight { get; }

    /// <summary>Whether this font itself can write the letter; fallbacks don't count.</summary>
    public bool Has(char letter) => glyphs.ContainsKey(letter) || CanMake(letter);

    /// <summary>Returns how far a letter moves when it follows another one, in ems.</summary>
    public float KerningBetween(char first, char second) => kerning.Between(first, second);

    /// <summary>Returns the letter from this font or the first fallback that has it, else a question mark.</summary>
    public Glyph Find(char letter, out Font font)
    {
        font = this;
        if (TryMake(letter, out var glyph)) return glyph;
        foreach (var other in Fallbacks)
            if ((font = other).TryMake(letter, out glyph)) return glyph;
        foreach (var other in CommonFallbacks)
            if ((font = other).TryMake(letter, out glyph)) return glyph;
        font = this;
        return glyphs['?'];
    }

    private float HeightOf(char letter) => -typeface.Value.Shape(letter).TightBounds.Top;
}
