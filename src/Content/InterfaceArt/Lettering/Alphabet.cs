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
        TexelsPerEm = 56, Spread = 7, Signs = Signs(stem: .092f), Hand = letter => Chisel.Open(letter, stem: .092f, flare: .014f),
    };

    public static readonly FontSettings SemiBold = new("StoneBronze SemiBold", Letters)
    {
        TexelsPerEm = 80, Spread = 9, Signs = Signs(stem: .118f), Hand = letter => Chisel.Open(letter, stem: .118f, flare: .032f),
    };

    /// <summary>Font for names on small cards.</summary>
    public static readonly FontSettings Narrow = new("StoneBronze Narrow", Letters) { TexelsPerEm = 56, Spread = 7, Signs = Signs(stem: .118f) };

    /// <summary>Returns the characters that the typeface lacks. Those on a pad's buttons have strokes as broad as the letters'.</summary>
    private static Dictionary<char, (SKPath Shape, float Advance)> Signs(float stem) => new(DrawnSigns)
    {
        ['✕'] = (Shapes.Stroke(.1f, -.657f, .7f, -.057f, stem).With(Shapes.Stroke(.1f, -.057f, .7f, -.657f, stem)), .8f),
        ['○'] = (Shapes.Ring(.4f, -.357f, .37f, .37f - stem), .8f),
        ['□'] = (Shapes.Box(.13f, -.627f, .67f, -.087f).Line(stem), .8f),
        ['△'] = (Shapes.Polygon(.114f, -.07f, .4f, -.565f, .686f, -.07f).Line(stem), .8f),
    };

    private static string Run(char first, char last) =>
        string.Concat(Enumerable.Range(first, last - first + 1).Select(code => (char)code));
}
