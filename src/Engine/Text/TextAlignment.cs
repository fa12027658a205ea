namespace Engine.Text;

/// <summary>Place of a text in its box. The value modulo 3 is the side, the value divided by 3 the height.</summary>
public enum TextAlignment
{
    TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight,
}
