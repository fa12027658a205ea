namespace Roguelike.Maps;

/// <summary>Steers walkers around obstacles, and frees those that are stuck.</summary>
public static class SteerAssist
{
    /// <summary>Metres of the radius of the sphere that is sent ahead of a walker.</summary>
    private const float ProbeRadius = .55f;

    /// <summary>Metres up to which a place counts as ground. What is higher is the top of a rock or wall.</summary>
    private const float HighestGround = .3f;

    /// <summary>All layers but the one that rays ignore.</summary>
    private const int Scenery = ~(1 << 2);

    private static readonly Vector3 Chest = new(0, .9f, 0);

    /// <summary>Degrees away from the wanted direction, in the order in which a walker tries them.</summary>
    private static readonly float[] TryAngles = [35, -35, 70, -70, 110, -110];

    /// <summary>Degrees away from the wanted direction, in the order in which free ground is looked for around a stuck body.</summary>
    private static readonly float[] EscapeAngles = [0, -30, 30, -60, 60, -90, 90, -120, 120, -150, 150, 180];

    private static readonly Collider[] Touched = new Collider[16];

    private static readonly Hit[] Met = new Hit[32];

    /// <summary>
    /// Returns the wanted direction if it is free, otherwise the nearest one that is. It leads through fire only if all others are
    /// blocked.
    /// </summary>
    public static Vector3 Around(Vector3 position, Vector3 desired, float lookAhead)
    {
        desired.Y = 0;
        if (desired.LengthSquared() < 1e-4f) return desired;
        var chest = position + Chest;
        var burnAhead = MathF.Min(lookAhead, 2);
        var clear = IsClear(chest, desired, lookAhead);
        if (clear && !HazardPatch.PathBurns(position, desired, burnAhead)) return desired;
        Vector3? burning = null;
        foreach (var angle in TryAngles)
        {
            var candidate = Vector3.Transform(desired, Rotations.About(Vector3.UnitY, angle));
            if (!IsClear(chest, candidate, lookAhead)) continue;
            if (!HazardPatch.PathBurns(position, candidate, burnAhead)) return candidate;
            burning ??= candidate;
        }
        return clear ? desired : burning ?? desired;
    }

    /// <summary>Whether nothing blocks a walker in this direction. Other fighters don't count as obstacles.</summary>
    public static bool IsClear(Vector3 origin, Vector3 direction, float lookAhead) =>
        !Cast.Sphere(origin, ProbeRadius, direction, lookAhead, out var hit) || hit.Collider.IsTrigger || IsFighter(hit.Collider);

    /// <summary>Whether neither scenery nor fire is in a body's way from a point. Other fighters don't count as obstacles.</summary>
    /// <param name="reach">Metres from the end of the way from which the body needn't get nearer.</param>
    public static bool IsFree(CharacterBody body, Vector3 from, Vector3 way, float reach)
    {
        var (direction, length) = (way.Unit(), way.Length() - reach);
        // A cast doesn't find what it touches at its start, so the sphere is a little slimmer than the body.
        var radius = body.Radius * body.Transform.Scale.X - .05f;
        var count = length <= 0 ? 0 : Cast.Sphere(
            from + new Vector3(0, radius + HighestGround, 0), radius, direction, length, Met, Scenery, triggers: false);
        foreach (var hit in Met.AsSpan(0, count))
            if (!IsFighter(hit.Collider)) return false;
        for (var metres = 1; metres < length; metres++)
            if (HazardPatch.PathBurns(from, direction, metres)) return false;
        return true;
    }

    /// <summary>
    /// Lifts a body that is stuck in scenery, or paces in front of it, to the nearest free ground. Returns whether the body was moved.
    /// </summary>
    /// <param name="toward">Direction in which the body wants to go.</param>
    public static bool Unwedge(CharacterBody body, Vector3 toward)
    {
        var transform = body.Transform;
        Vector3 from = transform.Position, scale = transform.Scale;
        var radius = body.Radius * MathF.Max(scale.X, scale.Z);
        var height = MathF.Max(body.Height * scale.Y, 2 * radius);
        var heading = Ground.Flat(toward).Unit();
        if (heading == Vector3.Zero) heading = transform.Forward;
        // A body that touches no scenery and has a free way ahead isn't stuck.
        if (!Touches(from, radius + .35f, MathF.Max(radius + .35f, height - radius), radius + .3f, onlyScenery: true)
            && IsClear(from + Chest, heading, 2.5f)) return false;
        // The nearest free ground wins, and in each circle the one that is nearest to the wanted direction.
        foreach (var distance in (ReadOnlySpan<float>)[2 * radius + 1, 2 * radius + 2.5f, 2 * radius + 4.5f])
            foreach (var angle in EscapeAngles)
            {
                var spot = from + Vector3.Transform(heading, Rotations.About(Vector3.UnitY, angle)) * distance;
                if (!Cast.Ray(spot + new Vector3(0, 3, 0), -Vector3.UnitY, 6, out var ground, Scenery, triggers: false)
                    || ground.Point.Y > HighestGround || IsFighter(ground.Collider)
                    || Touches(ground.Point, radius + .1f, height - radius, radius, onlyScenery: false)) continue;
                ArenaMapDirector.MoveBody(body, ground.Point, transform.Rotation);
                Log.Info($"[Roguelike] {body.Name} wedged at {from.Format()} for {WedgeWatch.Seconds:0} s: lifted out to {ground.Point.Format()}");
                return true;
            }
        Log.Warning($"[Roguelike] {body.Name} wedged at {from.Format()}: no free ground near");
        return false;
    }

    private static bool IsFighter(Collider collider) => collider.Owner.GetInParents<CombatTargetComponent>() != null;

    /// <summary>Whether an upright capsule above a point touches anything, or any scenery.</summary>
    /// <param name="lowest">
    /// Metres from the point up to the middle of the capsule's lower end; <paramref name="highest"/> is for the upper one.
    /// </param>
    private static bool Touches(Vector3 foot, float lowest, float highest, float radius, bool onlyScenery)
    {
        var count = Overlap.Capsule(
            foot + new Vector3(0, lowest, 0), foot + new Vector3(0, highest, 0), radius, Touched, Scenery, triggers: false);
        foreach (var collider in Touched.AsSpan(0, count))
            if (!onlyScenery || collider is not CharacterBody && !IsFighter(collider)) return true;
        return false;
    }
}
