namespace Battlefield.Hud;

/// <summary>Graphic that fades from one colour at its lower edge into another at its upper edge.</summary>
public sealed class VerticalGradient : Graphic
{
    private static readonly int[] CornerTriangles = [0, 1, 2, 0, 2, 3];

    public Colour BottomColour { get; set; }

    public Colour TopColour { get; set; }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size) => pen.Shape(
        [(low, BottomColour), (low + size with { X = 0 }, TopColour), (low + size, TopColour), (low + size with { Y = 0 }, BottomColour)],
        CornerTriangles, Material ?? DefaultMaterial);
}
