using System.Numerics;
using Engine.Input;
using Engine.Text;

namespace Engine.Canvas;

/// <summary>A text. It is laid out anew only when the text, its style, its room or the player's pad has changed.</summary>
public sealed class Label : Graphic
{
    private readonly TextLayout layout = new();
    private string text = "";
    private TextStyle style;
    private Vector2 laidFor = new(-1);
    private string? laidOnPad;
    private (string Text, float Width, Vector2 Size) measured;

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            Invalidate();
        }
    }

    public TextStyle Style
    {
        get => style;
        set
        {
            if (style == value) return;
            style = value;
            Invalidate();
        }
    }

    /// <summary>Size of the text if its lines could be as long as they like.</summary>
    public Vector2 PreferredSize => PreferredSizeAt(float.PositiveInfinity);

    /// <summary>The actual size of the font, whether the text overflows its room, and the text's own size.</summary>
    public (float FontSize, bool Overflows, Vector2 Size) LayoutResult
    {
        get
        {
            LayFor(Box.Size);
            return (layout.FontSize, layout.Overflows, layout.Size);
        }
    }

    /// <summary>Returns the lower left and the upper right of the letters on the screen, whatever room the label has.</summary>
    public (Vector2 Low, Vector2 High) LettersOnScreen()
    {
        LayFor(Box.Size);
        Vector2 low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
        foreach (ref readonly var letter in layout.Glyphs)
        {
            Vector2 start = new(letter.X, letter.Baseline);
            low = Vector2.Min(low, start);
            high = Vector2.Max(high, start + new Vector2(letter.Glyph.Advance, letter.Font.CapitalHeight) * letter.Size);
        }
        if (low.X > high.X) low = high = Box.Size / 2;
        var toScreen = Matrix3x2.CreateTranslation(Box.Low) * Box.ToScreen;
        return (Vector2.Transform(low, toScreen), Vector2.Transform(high, toScreen));
    }

    /// <summary>Returns the width that another text would have here, on one line.</summary>
    public float WidthOf(string other)
    {
        laidFor = new(-1);
        return other.Length == 0 ? 0 : layout.Measure(other, style).X;
    }

    public Vector2 PreferredSizeAt(float width)
    {
        if (measured.Text == text && measured.Width == width) return measured.Size;
        var size = text.Length == 0 ? default : layout.Measure(text, style, width);
        laidFor = new(-1);
        measured = (text, width, size);
        return size;
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        if (text.Length == 0 || Colour.A <= 0) return;
        LayFor(size);
        layout.Draw(pen.Batch, Matrix3x2.CreateTranslation(low) * pen.Place, Colour.Faded(pen.Alpha), Material, pen.Clip);
    }

    private void LayFor(Vector2 size)
    {
        if (laidFor == size && laidOnPad == KeyCaps.OnPad) return;
        layout.Lay(text, style, size);
        (laidFor, laidOnPad) = (size, KeyCaps.OnPad);
    }

    private void Invalidate()
    {
        (laidFor, measured) = (new(-1), default);
        MarkChanged();
    }
}
