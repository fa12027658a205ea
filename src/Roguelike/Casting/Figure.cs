using Content.Shaders;
using Content.Bodies;
using Content.Clips;
using Content.Motion;

namespace Roguelike.Casting;

/// <summary>A body with all that it can do. Everyone who looks alike shares one.</summary>
public sealed record Figure(Body Body, Repertoire Can, RigProfile Rig)
{
    private static Material? skin, kinSkin;

    /// <summary>Everybody wears the same surface; the colours are in the bodies.</summary>
    public static Material Skin => skin ??= new(ContentShaders.Find("Roguelike/Character")) { Instancing = false };

    /// <summary>Kinsmen stand out less from the ground than their hero.</summary>
    public static Material KinSkin
    {
        get
        {
            if (kinSkin is null) (kinSkin = new(Skin)).Set("_Rim", .5f);
            return kinSkin;
        }
    }

    public static Figure Of(Body body, RigProfile rig) =>
        new(body, Repertoires.Of(Rigs.All[rig.Clips], body.Skeleton, rig.OverLegs), rig);

    /// <summary>Puts the body under an object and tells the rig about it.</summary>
    public SkinnedMeshRenderer Stand(Transform visual, RigAnimator rig)
    {
        SceneObject model = new("Model", visual);
        var (tip, edge) = Body.Weapon(right: true);
        (rig.Rig, rig.WeaponTipLocal, rig.WeaponEdgeLocal, rig.OffWeaponTipLocal) =
            (Rig, tip, edge, Body.Weapon(right: false).Tip);
        return Body.Stand(model.Transform, Can, Skin);
    }
}
