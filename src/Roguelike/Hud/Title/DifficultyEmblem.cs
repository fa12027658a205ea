namespace Roguelike.Hud;

/// <summary>A shield of a tier's metal with a chevron for every tier.</summary>
public sealed class DifficultyEmblem : Graphic
{
    private const float SwellSeconds = .25f;

    private static readonly Lazy<Sprite[]> Shields = new(static () => StoneBronzeUiTheme.Skin.Row("emblems"));

    private int tier = 1;

    public void SetTier(int shown, Colour metal)
    {
        (tier, Colour) = (shown, metal);
        Touch();
    }

    /// <summary>Quickly, so that one sees it has changed.</summary>
    public void Swell()
    {
        if (IsActiveAndEnabled) Run(Swelling());
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        var shield = Shields.Value[Math.Clamp(tier, 0, Shields.Value.Length - 1)];
        pen.Quad(low, size, shield.Uv, Colour, Material ?? PictureMaterial, shield.Texture);
    }

    private IEnumerator<Wait> Swelling()
    {
        for (var time = 0f; time < SwellSeconds; time += Clock.RealDelta)
        {
            Box.Scale = new(1 + .25f * MathF.Sin(4 * MathF.PI * time));
            yield return Wait.Frame;
        }
        Box.Scale = Vector2.One;
    }
}
