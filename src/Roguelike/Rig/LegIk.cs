namespace Roguelike.Rig;

/// <summary>Bends a leg so that its foot reaches a point.</summary>
public static class LegIk
{
    /// <summary>Turns thigh and knee. The knee's angle follows from the three lengths by the law of cosines.</summary>
    /// <param name="fallbackAxis">Axis about which the knee of a straight leg bends.</param>
    public static void Reach(Transform thigh, Transform knee, Transform foot, Vector3 target, Vector3 fallbackAxis)
    {
        Vector3 toThigh = thigh.Position - knee.Position, toFoot = foot.Position - knee.Position;
        float thighLength = toThigh.Length(), shinLength = toFoot.Length();
        if (thighLength < 1e-4f || shinLength < 1e-4f) return;
        var distance = Math.Clamp(Vector3.Distance(thigh.Position, target), .05f * (thighLength + shinLength), thighLength + shinLength - .001f);
        var kneeCosine = (thighLength * thighLength + shinLength * shinLength - distance * distance) / (2 * thighLength * shinLength);
        var kneeAngle = MathF.Acos(Math.Clamp(kneeCosine, -1, 1));
        var axis = Vector3.Cross(toThigh, toFoot);
        axis = axis.LengthSquared() > 1e-8f ? axis.Unit() : fallbackAxis;
        knee.Rotation = Rotations.About(axis, kneeAngle * Angles.ToDegrees - Angles.Between(toThigh, toFoot)) * knee.Rotation;
        thigh.Rotation = Rotations.FromTo(foot.Position - thigh.Position, target - thigh.Position) * thigh.Rotation;
    }
}
