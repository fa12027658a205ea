namespace Roguelike.Rig;

/// <summary>Where a weapon ends, and where it can touch the ground.</summary>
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

    /// <summary>The point farthest from a bone that moves with it alone, as the bone sees it.</summary>
    public static Vector3 TipInBone(SkinnedMeshRenderer? skin, Transform bone)
    {
        if (skin == null || skin.Mesh is not { } mesh) return default;
        var index = Array.IndexOf(skin.Bones, bone);
        var tip = Vector3.Zero;
        for (var i = 0; index >= 0 && i < mesh.Weights.Length; i++)
        {
            if (mesh.Weights[i].Bone0 != index || mesh.Weights[i].Share0 < .5f) continue;
            var point = Vector3.Transform(mesh.Positions[i], mesh.BindPoses[index]);
            if (point.LengthSquared() > tip.LengthSquared()) tip = point;
        }
        return tip;
    }
}
