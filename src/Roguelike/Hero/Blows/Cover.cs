namespace Roguelike.Hero;

/// <summary>Stones, trees and walls, which stop missiles and protect whoever stands behind them.</summary>
public static class Cover
{
    /// <summary>Metres from the middle of a man to either side of his chest.</summary>
    private const float HalfChest = .3f;

    private static readonly Hit[] Between = new Hit[32];

    /// <summary>
    /// Whether a stone or a wall hides most of a body's chest, so that no missile can reach it. If a shoulder were enough, players would be
    /// hit by somebody of whom they see only the stone.
    /// </summary>
    /// <param name="from">Place on the ground from which the missile comes.</param>
    public static bool IsCovered(Vector3 from, CombatTargetComponent target)
    {
        var chest = from + Vector3.UnitY * MeleeStrike.ManAimHeight;
        var way = target.AimPoint.Position - chest;
        var (ahead, distance) = (Ground.Flat(way), Ground.Flat(way).Length());
        if (distance < HalfChest) return false;
        var aside = Vector3.Cross(Vector3.UnitY, ahead / distance) * HalfChest;
        bool left = Find(chest - aside, way) != null, right = Find(chest + aside, way) != null;
        return left && right || (left || right) && Find(chest, way) != null;
    }

    /// <summary>Returns the nearest thing but fighters that stands in the way from a place.</summary>
    public static Collider? Find(Vector3 from, Vector3 way)
    {
        var distance = way.Length();
        if (distance <= 0) return null;
        var count = Cast.Ray(from, way / distance, distance, Between, triggers: false);
        Hit? nearest = null;
        foreach (var hit in Between.AsSpan(0, count))
            if ((nearest is not { } best || hit.Distance < best.Distance) && hit.Collider.Owner.GetInParents<CombatTargetComponent>() == null)
                nearest = hit;
        Array.Clear(Between, 0, count);
        return nearest?.Collider;
    }
}
