namespace Roguelike.Rig;

/// <summary>Where a weapon can touch the ground.</summary>
public static class WeaponGeometry
{
    /// <summary>The same reach from the shoulder, turned so that it ends on the ground before the body.</summary>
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
