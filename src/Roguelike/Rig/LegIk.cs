namespace Roguelike.Rig;

/// <summary>Bends a leg so that its foot reaches a point.</summary>
public static class LegIk
{
    public static void Reach(Transform thigh, Transform knee, Transform foot, Vector3 target, Vector3 fallbackAxis)
    {
        Vector3 up = thigh.Position - knee.Position, down = foot.Position - knee.Position;
        float upper = up.Length(), lower = down.Length();
        if (upper < 1e-4f || lower < 1e-4f) return;
        var reach = Math.Clamp(Vector3.Distance(thigh.Position, target), .05f * (upper + lower), upper + lower - .001f);
        var bend = MathF.Acos(Math.Clamp((upper * upper + lower * lower - reach * reach) / (2 * upper * lower), -1, 1));
        var axis = Vector3.Cross(up, down);
        axis = axis.LengthSquared() > 1e-8f ? axis.Unit() : fallbackAxis;
        knee.Rotation = Rotations.About(axis, bend * Angles.ToDegrees - Angles.Between(up, down)) * knee.Rotation;
        thigh.Rotation = Rotations.FromTo(foot.Position - thigh.Position, target - thigh.Position) * thigh.Rotation;
    }
}
