namespace Roguelike.Hero;

/// <summary>Blood that stays on the ground for a while.</summary>
public static partial class BloodSplats
{
    public static void Kill(Vector3 at, Vector3 blow, float bodyScale) { }

    public static void Wound(Vector3 at, Vector3 blow, bool heavy, float bodyScale) { }

    public static void Pool(Vector3 at, float size) { }

    public static bool Ground(Vector3 at, out Vector3 point, out Vector3 normal)
    {
        point = normal = default;
        return false;
    }
}
