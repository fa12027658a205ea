using SharedKernel.Geometry;

namespace Battlefield.Forces;

/// <summary>Tells where a battle's ground can be walked on, and which part of it the player looks at.</summary>
[OnlyOne]
public sealed class PlayableSurface : Component, IPlayableSurfaceQuery, IViewportGroundTargetQuery
{
    /// <summary>The player's camera. Abilities are aimed at the middle of its picture.</summary>
    public Camera? ViewportCamera { get; set; }

    public bool TrySample(GroundTargetPoint approximatePoint, double maximumDistance, out GroundTargetPoint sampledPoint)
    {
        sampledPoint = default;
        var arena = BattleArena.Of(this);
        if (!approximatePoint.IsFinite || !double.IsFinite(maximumDistance) || maximumDistance < 0 || arena == null) return false;
        if (!arena.TryFindWalkable(approximatePoint.ToVector(), (float)maximumDistance, out var found)) return false;
        sampledPoint = found.ToTarget();
        return true;
    }

    public bool TrySampleViewportCenter(double maximumDistance, out GroundTargetPoint sampledPoint)
    {
        sampledPoint = default;
        var arena = BattleArena.Of(this);
        if (ViewportCamera == null || arena == null) return false;
        var ray = ViewportCamera.ViewportToRay(new(.5f));
        return arena.TryHit(ray, out var point) && TrySample(point.ToTarget(), maximumDistance, out sampledPoint);
    }
}
