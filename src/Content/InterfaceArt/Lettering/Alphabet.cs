using Content.InterfaceArt.Carving;
using Engine.Text;
using SkiaSharp;

namespace Content.InterfaceArt.Lettering;

/// <summary>Every character that the interface writes with, and how the weights of the typeface are cut.</summary>
public static class Alphabet
{
    public static readonly string Letters = string.Concat(Run(' ', '~'), Run('А', 'я'), "ЁёӀӏ", "«»°±·×÷", "–—’“”•…‹›№−→▼");

    /// <summary>Characters that the typeface lacks, one em high, with the width they take.</summary>
    private static readonly Dictionary<char, (SKPath Shape, float Advance)> DrawnSigns = new()
    {
        ['→'] = (
            Shapes.Polygon(
                .06f, -.39f, .60f, -.39f, .47f, -.53f, .60f, -.53f, .82f, -.35f,
                .60f, -.17f, .47f, -.17f, .60f, -.31f, .06f, -.31f),
            .88f),
        ['▼'] = (Shapes.Polygon(.06f, -.60f, .70f, -.60f, .38f, -.08f), .76f),
    };

    public static readonly FontSettings Regular = new("StoneBronze Regular", Letters)
    {
        TexelsPerEm = 56, Spread = 7, Signs = DrawnSigns, Hand = letter => Chisel.Open(letter, stem: .092f, flare: .014f),
    };

    public static readonly FontSettings SemiBold = new("StoneBronze SemiBold", Letters)
    {
        TexelsPerEm = 80, Spread = 9, Signs = DrawnSigns, Hand = letter => Chisel.Open(letter, stem: .118f, flare: .032f),
    };

    /// <summary>Font for names on small cards.</summary>
    public static readonly FontSettings Narrow = new("StoneBronze Narrow", Letters) { TexelsPerEm = 56, Spread = 7, Signs = DrawnSigns };

    private static string Run(char first, char last) =>
        string.Concat(Enumerable.Range(first, last - first + 1).Select(code => (char)code));
}
