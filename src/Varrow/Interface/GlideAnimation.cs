using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Moves a box smoothly from where it stood to its new place.</summary>
[OnlyOne]
public sealed class GlideAnimation : Component
{
    private const float Seconds = .22f;

    private Vector2 start, end;
    private double startedAt;

    public static void From(Box box, Vector2 start)
    {
        if (box.Position == start) return;
        var glide = box.Add<GlideAnimation>();
        (glide.start, glide.end, glide.startedAt, glide.Enabled) = (start, box.Position, Clock.RealNow, true);
        box.Position = start;
    }

    protected override void OnUpdate()
    {
        var remaining = 1 - Math.Clamp((float)(Clock.RealNow - startedAt) / Seconds, 0, 1);
        Get<Box>()!.Position = Vector2.Lerp(end, start, remaining * remaining * remaining);
        if (remaining == 0) Enabled = false;
    }
}
