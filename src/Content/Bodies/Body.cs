using System.Numerics;
using Content.Rigging;
using Engine;
using Engine.Animation;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>A finished body: one skin over all its bones, those of its cloth included.</summary>
/// <param name="Gear">The tools and weapons that it carries.</param>
public sealed record Body(string Name, Skeleton Skeleton, Mesh Skin, Gear[] Gear)
{
    /// <summary>Number of bodies that were created.</summary>
    private static int spawned;

    /// <summary>Creates the body under an object, with bones that play the animations of its kind.</summary>
    public SkinnedMeshRenderer Spawn(Transform under, AnimationSet animations, Material material)
    {
        // The skin comes first, so that a search among the children finds it before those of things in the hands.
        var skin = new SceneObject("Body", under).Add<SkinnedMeshRenderer>();
        var bones = new Transform[Skeleton.Count];
        for (var i = 0; i < Skeleton.Bones; i++)
        {
            var parent = Skeleton.Parent(i);
            bones[i] = new SceneObject(((Bone)i).ToString(), parent < 0 ? under : bones[parent]).Transform;
            bones[i].LocalPosition = Skeleton[(Bone)i] - (parent < 0 ? default : Skeleton[(Bone)parent]);
        }
        var next = Skeleton.Bones;
        foreach (var strand in Skeleton.Strands)
            for (var link = 0; link < strand.Links; link++)
            {
                var root = (int)strand.Root;
                bones[next] = new SceneObject("Cloth", bones[root]).Transform;
                bones[next++].LocalPosition = strand.Joints[link] - Skeleton[strand.Root];
            }
        (skin.Mesh, skin.Material, skin.Bones) = (Skin, material, bones);
        foreach (var gear in Gear) gear.AttachTo(bones[(int)gear.Bone], material);
        var animator = under.Owner.Add<Animator>();
        animator.Animations = animations;
        // Steps of the golden ratio spread the bodies over the clip, so that those who come together don't move in step.
        animator.StartAt((float)(spawned++ * .618034 % 1));
        if (next > Skeleton.Bones) under.Owner.Add<HangingCloth>().AttachTo(Skeleton, skin, bones);
        return skin;
    }

    /// <summary>Puts this body, a dress, over another of the same build, as an object that can be switched on and off.</summary>
    public SkinnedMeshRenderer DressUp(SkinnedMeshRenderer body)
    {
        var dress = new SceneObject(Name, body.Transform.Parent).Add<SkinnedMeshRenderer>();
        (dress.Mesh, dress.Material, dress.Bones) = (Skin, body.Material, body.Bones);
        return dress;
    }

    /// <summary>Returns where the weapon in a hand ends and where its edge points, relative to the hand's bone.</summary>
    public (Vector3 Tip, Vector3 Edge) Weapon(bool right)
    {
        var hand = Skeleton.Of(Bone.LeftHand, right);
        var reach = Skeleton.Held(right).Ahead;
        if (reach <= 0) return default;
        var tip = Parts.Hands.PlaceOf(Skeleton, right, new(0, 0, reach / Skeleton.Size));
        return (tip - Skeleton[hand], Skeleton.Grip(right).Edge);
    }
}
