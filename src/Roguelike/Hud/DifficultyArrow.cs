namespace Roguelike.Hud;

/// <summary>A triangle that points to the left or to the right.</summary>
public sealed class DifficultyArrow : Graphic
{
    public bool Right { get; set; }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        float tip = low.X + (Right ? size.X : 0), back = low.X + (Right ? 0 : size.X);
        pen.Triangles(
            [(new(tip, low.Y + size.Y / 2), Colour), (new(back, low.Y + size.Y), Colour), (new(back, low.Y), Colour)], Material ?? PictureMaterial);
    }
}
