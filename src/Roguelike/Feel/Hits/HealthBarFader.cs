namespace Roguelike.Feel;

/// <summary>Hides a health bar in the world while the camera is near enough to see the wounds.</summary>
public sealed class HealthBarFader : Component
{
    private readonly List<SpriteRenderer> sprites = [];
    private Camera? view;

    /// <summary>Metres from the camera up to which the bar is hidden; 0 if it never is.</summary>
    public float HideDistance { get; set; } = 8.5f;

    protected override void OnCreate() => Owner.GetAllInChildren(sprites, includeInactive: true);

    protected override void OnLateUpdate()
    {
        if (view == null) view = Camera.Main;
        if (view == null) return;
        var shows = Vector3.DistanceSquared(view.Transform.Position, Transform.Position) > HideDistance * HideDistance;
        foreach (var sprite in sprites)
            if (sprite != null) sprite.Enabled = shows;
    }
}
