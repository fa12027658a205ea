using Engine.Input;
using Engine.Numerics;

namespace Engine.Text;

/// <summary>Reads a text with its tags into letters.</summary>
public sealed partial class TextLayout
{
    /// <param name="Advance">In ems, as <paramref name="Lead"/>.</param>
    /// <param name="Lead">Room that kerning and spacing put before the letter, unless it starts a line.</param>
    /// <param name="Scale">Above zero a share of the text's size, below zero a size of its own.</param>
    private readonly record struct Letter(
        char Sign, Font Font, Glyph Glyph, float Advance, float Lead, float Scale, Colour? Tint, bool Heavy)
    {
        public float SizeIn(float size) => Scale > 0 ? size * Scale : -Scale;

        public float Step(float size, bool first) => (Advance + (first ? 0 : Lead)) * SizeIn(size);
    }

    private void Read(ReadOnlySpan<char> text, in TextStyle style)
    {
        letterCount = 0;
        TextTags tags = default;
        var before = '\0';
        for (var i = 0; i < text.Length; i++)
        {
            var sign = style.Tags ? KeyCaps.OfPad(text[i]) : text[i];
            if (sign == '\r' || char.IsLowSurrogate(sign)) continue;
            if (sign == '<' && style.Tags && text[i..].IndexOf('>') is var end and > 0 && tags.TryApply(text.Slice(i + 1, end - 1)))
            {
                i += end;
                continue;
            }
            if (sign == '\t') sign = ' ';
            var bold = style.Bold || tags.Bold;
            var heavy = bold && style.Font.Bold is null;
            var font = bold && style.Font.Bold is { } sister ? sister : style.Font;
            var glyph = sign == '\n' ? default : font.Find(sign == '\u00A0' ? ' ' : sign, out font);
            var lead = font.KerningBetween(before, sign) + style.LetterSpacing / 100;
            if (letterCount == letters.Length) Array.Resize(ref letters, letters.Length * 2);
            letters[letterCount++] = new(
                sign, font, glyph, glyph.Advance + (heavy ? Heaviness * 2 : 0), lead, tags.Scale, tags.Tint, heavy);
            before = sign;
        }
    }
}
