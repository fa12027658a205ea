namespace Roguelike.Feel;

/// <summary>
/// Hides a health bar in the world while the camera is near enough to see the wounds. The foe whom the hero fights stands just about at that
/// distance, so the bar fades instead of blinking.
/// </summary>
public sealed class HealthBarFader : Component
{
    /// <summary>Metres over which the bar fades.</summary>
    private const float Rim = .5f;

    private readonly List<(SpriteRenderer Sprite, Colour Colour)> sprites = [];
    private Camera? view;

    /// <summary>Metres from the camera up to which the bar is hidden; 0 if it never is.</summary>
    public float HideDistance { get; set; } = 8.5f;

    protected override void OnCreate()
    {
        foreach (var sprite in Owner.GetAllInChildren<SpriteRenderer>(includeInactive: true)) sprites.Add((sprite, sprite.Colour));
    }

    protected override void OnLateUpdate()
    {
        if (view == null) view = Camera.Main;
        if (view == null) return;
        var share = Math.Clamp((Vector3.Distance(view.Transform.Position, Transform.Position) - HideDistance) / Rim, 0, 1);
        foreach (var (sprite, colour) in sprites)
            if (sprite != null) (sprite.Enabled, sprite.Colour) = (share > 0, colour.Faded(share));
    }
}
