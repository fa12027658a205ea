
namespace Roguelike.Hud;

/// <summary>A triangle that points to the left or to the right.</summary>
public sealed class DifficultyArrow : Graphic
{
    private static readonly Lazy<Sprite> Picture = new(static () => StoneBronzeUiTheme.Skin.Sprite("arrow")!);

    public bool Right { get; set; }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        var uv = Right ? new Vector4(0, 0, 1, 1) : new(1, 0, 0, 1);
        pen.Quad(low, size, uv, Colour, Material ?? DefaultMaterial, Picture.Value.Texture);
    }
}
