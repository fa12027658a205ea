using System.Numerics;

namespace Harness.Capture;

/// <summary>Heights of a body's lowest foot, of its skin's lowest point and of the ground below it, at one moment.</summary>
internal readonly record struct LandedSample(float? FeetY, float? MeshY, float GroundY, string Surface)
{
    private const float MaxGroundDistance = 8;

    private static readonly Hit[] Below = new Hit[8];

    /// <summary>Measures a body, or returns null if there is no ground below it.</summary>
    public static LandedSample? Measure(SceneObject actor)
    {
        if (GroundUnder(actor) is not { } ground) return null;
        var parent = ground.Collider.Transform.Parent;
        var surface = parent != null && parent.Name != "Arena" ? $"{parent.Name}/{ground.Collider.Name}" : ground.Collider.Name;
        return new(FeetOf(actor), SkinOf(actor), ground.Point.Y, surface);
    }

    /// <summary>Returns the height of the lowest point of a body's skin, as it is posed now.</summary>
    public static float? SkinOf(SceneObject body) =>
        body.GetAllInChildren<SkinnedMeshRenderer>().Where(static skin => skin.Enabled).Min(SkinOf);

    /// <inheritdoc cref="SkinOf(SceneObject)"/>
    public static float? SkinOf(SkinnedMeshRenderer skin)
    {
        if (skin.Mesh is not { Positions.Length: > 0 }) return null;
        skin.Pose();
        var lowest = float.PositiveInfinity;
        foreach (ref readonly var point in skin.Posed) lowest = MathF.Min(lowest, point.Position.Y);
        return lowest;
    }

    private static float? FeetOf(SceneObject actor)
    {
        float? lowest = null;
        foreach (var bone in actor.GetAllInChildren<Transform>())
            if ((bone.Name.Contains("Foot", StringComparison.OrdinalIgnoreCase) || bone.Name.Contains("Toe", StringComparison.OrdinalIgnoreCase))
                && (lowest is null || bone.Position.Y < lowest)) lowest = bone.Position.Y;
        return lowest;
    }

    private static Hit? GroundUnder(SceneObject actor)
    {
        var origin = actor.Transform.Position + actor.Transform.Scale.Y / 2 * Vector3.UnitY;
        var count = Cast.Ray(origin, -Vector3.UnitY, MaxGroundDistance, Below, triggers: false);
        Hit? nearest = null;
        foreach (var hit in Below.AsSpan(0, count))
            if (hit.Collider is not CharacterBody && !hit.Collider.Transform.IsUnder(actor.Transform)
                && (nearest is null || hit.Distance < nearest.Value.Distance)) nearest = hit;
        return nearest;
    }
}
