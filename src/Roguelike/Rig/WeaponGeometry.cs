namespace Roguelike.Rig;

/// <summary>Calculates where a weapon can touch the ground.</summary>
public static class WeaponGeometry
{
    /// <summary>
    /// Returns a reach from the shoulder, as long as the given one but turned so that it ends on the ground in front of the body.
    /// </summary>
    public static Vector3 GroundReach(Vector3 reach, float height, Vector3 forward)
    {
        var ahead = Ground.Flat(forward).Unit();
        var flat = Ground.Flat(reach);
        flat -= ahead * MathF.Min(Vector3.Dot(flat, ahead), 0);
        var length = reach.Length();
        if (height >= length) return -Vector3.UnitY * length;
        var way = flat.LengthSquared() > .04f * length * length ? flat.Unit() : ahead;
        return way * MathF.Sqrt(length * length - height * height) - Vector3.UnitY * height;
    }
}
