using Engine.Graphics;

namespace Engine.Text;

/// <summary>
/// A typeface as one field of distances: each texel of its sheet says how far the letter's rim is, so one sheet serves all sizes.
/// </summary>
public sealed partial class Font
{
    private readonly FontPlan plan;
    private readonly Typeface typeface;
    private readonly Dictionary<char, Glyph> glyphs = [];
    private readonly Fitting fitting = new();

    /// <param name="path">A TrueType or OpenType file.</param>
    public Font(string path, FontPlan plan)
    {
        (this.plan, typeface) = (plan, new(path));
        Sheet = MakeSheet();
        (CapitalHeight, SmallHeight) = (Reach('H'), Reach('x'));
        LineHeight = plan.LineHeight;
        Baseline = (LineHeight - CapitalHeight) / 2;
    }

    /// <summary>Asked for letters that neither a font nor its own fallbacks have.</summary>
    public static IList<Font> CommonFallbacks { get; } = [];

    public string Name => plan.Name;

    /// <summary>Asked in turn for letters that this font lacks.</summary>
    public IList<Font> Fallbacks { get; } = [];

    /// <summary>Writes what is bold; without one the letters of this font grow heavier.</summary>
    public Font? Bold { get; set; }

    /// <summary>One byte a texel: 128 on the rim, more inside.</summary>
    public Texture Sheet { get; }

    /// <summary>Texels that an em takes on the sheet.</summary>
    public int Em => plan.Em;

    /// <summary>How many texels around each letter tell of its rim.</summary>
    public int Spread => plan.Spread;

    /// <summary>In ems, as all that follow: a line, and where its baseline lies above its lower edge.</summary>
    public float LineHeight { get; }

    public float Baseline { get; }

    /// <summary>How high an H and an x reach.</summary>
    public float CapitalHeight { get; }

    public float SmallHeight { get; }

    /// <summary>Whether this very font can write the letter; fallbacks don't count.</summary>
    public bool Has(char letter) => glyphs.ContainsKey(letter) || CanMake(letter);

    /// <summary>How far a letter moves when it follows another one, in ems.</summary>
    public float Between(char first, char second) => fitting.Between(first, second);

    /// <summary>The letter from this font or the first fallback that has it; else a question mark.</summary>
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

    private float Reach(char letter) => -typeface.Shape(letter).TightBounds.Top;
}
