using Content.Bodies;
using Content.Clips;
using Content.Motion;
using Content.Shaders;

namespace Roguelike.Scenes;

/// <summary>A body with its animations and its rig. All characters who look alike share one.</summary>
public sealed record AnimatedBody(Body Body, AnimationSet Animations, RigProfile Rig)
{
    private static Material? skin, kinSkin;

    /// <summary>Material of all characters; their colours are in the meshes.</summary>
    public static Material Skin => skin ??= new(ContentShaders.Find("Roguelike/Character")) { Instancing = false };

    /// <summary>Material of kinsmen, with a weaker rim light, so that the hero stands out more.</summary>
    public static Material KinSkin
    {
        get
        {
            if (kinSkin is not null) return kinSkin;
            kinSkin = new(Skin);
            kinSkin.Set("_Rim", .5f);
            return kinSkin;
        }
    }

    public static AnimatedBody Of(Func<Blueprint> plan, RigProfile rig)
    {
        var (clips, overLegs) = (rig.Clips, rig.OverLegs);
        var (body, animations) = DiskCache.Get(() =>
        {
            var built = BodyBuilder.Build([plan()])[0];
            return (built, AnimationBuilder.Of(AllBodyClips.All[clips], built.Skeleton, overLegs));
        });
        return new(body, animations, rig);
    }

    /// <summary>Adds the body below an object, and gives the rig its animations and weapons.</summary>
    public SkinnedMeshRenderer AddBody(Transform visual, RigAnimator rig)
    {
        SceneObject model = new("Model", visual);
        var (tip, edge) = Body.Weapon(right: true);
        (rig.Rig, rig.WeaponTipLocal, rig.WeaponEdgeLocal, rig.OffWeaponTipLocal) =
            (Rig, tip, edge, Body.Weapon(right: false).Tip);
        return Body.Spawn(model.Transform, Animations, Skin);
    }
}
