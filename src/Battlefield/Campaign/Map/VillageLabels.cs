namespace Battlefield.Campaign;

/// <summary>
/// Keeps the villages' signs under their villages, and hides those that would overlap another sign, an obstacle or the screen's edge.
/// </summary>
[Order(100)]
public sealed class VillageLabels : Component
{
    /// <summary>Space between a village and its sign, and around obstacles.</summary>
    private const float GapBelow = 8, ObstacleMargin = 4;

    private readonly List<(Vector2 Low, Vector2 High)> taken = [];

    public Camera? View { get; set; }

    public float Density { get; set; } = 1;

    public List<VillageLabel> Labels { get; } = [];

    public List<Box> Obstacles { get; } = [];

    protected override void OnLateUpdate()
    {
        if (View == null) return;
        taken.Clear();
        foreach (var obstacle in Obstacles)
        {
            if (!obstacle.Owner.Active) continue;
            var (low, high) = obstacle.OnScreen();
            taken.Add((low - new Vector2(ObstacleMargin * Density), high + new Vector2(ObstacleMargin * Density)));
        }
        var safe = MapMeasures.ClampSafeArea(Screen.Width, Screen.Height, Screen.SafeArea);
        foreach (var label in Labels)
        {
            var screenPoint = View.WorldToScreen(label.Village);
            var box = label.Get<Box>()!;
            var size = box.ExtraSize * box.Scale * Density;
            Vector2 low = new(screenPoint.X - size.X / 2, screenPoint.Y - size.Y - GapBelow * Density), high = low + size;
            var shown = screenPoint.Z > 0 && low.X >= safe.X && low.Y >= safe.Y && high.X < safe.X + safe.Z && high.Y < safe.Y + safe.W
                && IsFree(low, high);
            if (label.Owner.ActiveSelf != shown) label.Owner.SetActive(shown);
            if (!shown) continue;
            taken.Add((low, high));
            box.MoveTo(new(screenPoint.X, high.Y));
        }
    }

    private bool IsFree(Vector2 low, Vector2 high)
    {
        foreach (var other in taken)
            if (low.X < other.High.X && high.X > other.Low.X && low.Y < other.High.Y && high.Y > other.Low.Y) return false;
        return true;
    }
}
