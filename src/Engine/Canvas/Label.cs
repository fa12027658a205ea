using System.Numerics;
using Engine.Text;

namespace Engine.Canvas;

/// <summary>A text. It is set anew only when it, its style or its room changed.</summary>
public sealed class Label : Graphic
{
    private readonly TextLayout layout = new();
    private string text = "";
    private TextStyle style;
    private Vector2 laidFor = new(-1);
    private (string Text, float Width, Vector2 Size) measured;

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            Relay();
        }
    }

    public TextStyle Style
    {
        get => style;
        set
        {
            if (style == value) return;
            style = value;
            Relay();
        }
    }

    /// <summary>How large it would be if its lines could be as long as they like.</summary>
    public Vector2 Preferred => PreferredAt(float.PositiveInfinity);

    /// <summary>The size that its letters really have, and whether they found room.</summary>
    public (float FontSize, bool Overflows, Vector2 Size) Laid
    {
        get
        {
            LayFor(Box.Size);
            return (layout.FontSize, layout.Overflows, layout.Size);
        }
    }

    public Vector2 PreferredAt(float width)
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
        if (laidFor == size) return;
        layout.Lay(text, style, size);
        laidFor = size;
    }

    private void Relay()
    {
        (laidFor, measured) = (new(-1), default);
        Touch();
    }
}
