using System.Globalization;
using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Engine.Text;

/// <summary>The settings of the tags so far: &lt;b&gt;, &lt;color=#RRGGBB&gt;, &lt;size=20&gt; and &lt;size=80%&gt;.</summary>
internal struct TextTags
{
    private const int Deepest = 16;

    private Colours colours;
    private Scales scales;

    /// <summary>Numbers of open tags of each kind.</summary>
    private int colour, scale, bold;

    public readonly bool Bold => bold > 0;

    public readonly Colour? Tint => colour > 0 ? colours[colour - 1] : null;

    /// <summary>Above zero a share of the text's size, below zero a size of its own.</summary>
    public readonly float Scale => scale > 0 ? scales[scale - 1] : 1;

    /// <summary>Follows a tag, given without its brackets. False for an unknown one, which is text like any other.</summary>
    public bool TryApply(ReadOnlySpan<char> tag)
    {
        switch (tag)
        {
            case "b": bold++; return true;
            case "/b": bold = Math.Max(bold - 1, 0); return true;
            case "/color": colour = Math.Max(colour - 1, 0); return true;
            case "/size": scale = Math.Max(scale - 1, 0); return true;
        }
        if (tag.StartsWith("color=") && colour < Deepest && TryColour(tag[6..], out colours[colour]))
        {
            colour++;
            return true;
        }
        if (tag.StartsWith("size=") && scale < Deepest && TryScale(tag[5..], out scales[scale]))
        {
            scale++;
            return true;
        }
        return false;
    }

    private static bool TryColour(ReadOnlySpan<char> code, out Colour colour)
    {
        colour = default;
        if (code.Length != 7 || code[0] != '#' || !uint.TryParse(code[1..], NumberStyles.AllowHexSpecifier, null, out var bits)) return false;
        colour = new((bits >> 16) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
        return true;
    }

    private static bool TryScale(ReadOnlySpan<char> text, out float scale)
    {
        var share = text.EndsWith("%");
        if (!float.TryParse(share ? text[..^1] : text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out scale) || scale <= 0)
            return false;
        scale = share ? scale / 100 : -scale;
        return true;
    }

    [InlineArray(Deepest)]
    private struct Colours
    {
        private Colour first;
    }

    [InlineArray(Deepest)]
    private struct Scales
    {
        private float first;
    }
}
