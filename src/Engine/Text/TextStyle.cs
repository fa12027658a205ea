using System.Numerics;

namespace Engine.Text;

/// <summary>Settings for laying out a text. Sizes are in the units of its box.</summary>
public record struct TextStyle(Font Font, float Size)
{
    public TextAlignment Alignment { get; set; } = TextAlignment.TopLeft;

    public TextOverflow Overflow { get; set; }

    /// <summary>Whether lines also break where the box ends, and not only where the text says so.</summary>
    public bool Wraps { get; set; } = true;

    /// <summary>Additional room between letters, in hundredths of the size.</summary>
    public float LetterSpacing { get; set; }

    /// <summary>Additional room between lines, in hundredths of the size.</summary>
    public float LineSpacing { get; set; }

    public bool Bold { get; set; }

    /// <summary>
    /// Whether tags like &lt;b&gt; are obeyed instead of shown, and a pad's buttons are called as on the player's. Off for text that other people
    /// wrote.
    /// </summary>
    public bool Tags { get; set; } = true;

    /// <summary>When set, the text takes the largest size from here to <see cref="Size"/> with which it fits its box.</summary>
    public float SmallestSize { get; set; }

    /// <summary>Room that stays free inside the box: left, low, right, top.</summary>
    public Vector4 Margins { get; set; }
}
