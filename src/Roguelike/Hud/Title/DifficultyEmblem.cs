namespace Roguelike.Hud;

/// <summary>A shield in the metal of a difficulty's tier, with a chevron for each tier.</summary>
public sealed class DifficultyEmblem : Graphic
{
    private const float PulseSeconds = .25f;

    private Sprite shield = ShieldOf(RunDifficulty.Min);

    public void SetTier(int tier, Colour metal)
    {
        (shield, Colour) = (ShieldOf(tier), metal);
        MarkChanged();
    }

    /// <summary>Makes the shield swell for a moment, so that a change is noticed.</summary>
    public void Pulse()
    {
        if (IsActiveAndEnabled) Run(PulseRoutine());
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size) =>
        pen.Quad(low, size, shield.Uv, Colour, Material ?? DefaultMaterial, shield.Texture);

    private static Sprite ShieldOf(int tier) => StoneBronzeUiTheme.Skin.InRow("emblems", RunDifficulty.Clamp(tier));

    private IEnumerator<Wait> PulseRoutine()
    {
        try
        {
            for (var time = 0f; time < PulseSeconds; time += Clock.RealDelta)
            {
                Box.Scale = new(1 + .25f * MathF.Sin(4 * MathF.PI * time));
                yield return Wait.Frame;
            }
        }
        finally
        {
            Box.Scale = Vector2.One;
        }
    }
}
