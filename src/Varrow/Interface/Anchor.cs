namespace Varrow.Interface;

/// <summary>Points of a rectangle, as shares of its size.</summary>
public static class Anchor
{
    public static readonly Vector2 Middle = new(.5f), Left = new(0, .5f), Right = new(1, .5f), Top = new(.5f, 1), Bottom = new(.5f, 0),
        TopLeft = new(0, 1), TopRight = new(1, 1), BottomLeft = new(0, 0), BottomRight = new(1, 0);
}
