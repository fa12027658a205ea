namespace Roguelike.Rig;

/// <summary>Calculates where a weapon can touch the ground.</summary>
public static class WeaponGeometry
{
    /// <summary>
    /// Returns a reach from the shoulder, as long as the given one but turned so that it ends on the ground in front of the body.
    /// </summary>
    /// <param name="shoulderHeight">Metres of the shoulder above the ground.</param>
    public static Vector3 GroundReach(Vector3 toTip, float shoulderHeight, Vector3 forward)
    {
        var ahead = Ground.Flat(forward).Unit();
        var side = Ground.Flat(toTip);
        // A weapon that is held behind the body comes down beside it, or else in front.
        side -= ahead * MathF.Min(Vector3.Dot(side, ahead), 0);
        var length = toTip.Length();
        // Too short to reach the ground, so it points straight down.
        if (shoulderHeight >= length) return -Vector3.UnitY * length;
        var direction = side.LengthSquared() > .04f * length * length ? side.Unit() : ahead;
        return direction * MathF.Sqrt(length * length - shoulderHeight * shoulderHeight) - Vector3.UnitY * shoulderHeight;
    }
}
