using System.Numerics;
using Engine;
using Engine.Graphics;

namespace Content.Bodies.Serpent;

/// <summary>
/// The serpent as it is modelled: coiled in a heap, its neck raised above it. It has no clips, since the game moves each bone.
/// </summary>
/// <param name="Joints">The joints from "Spine00" at the tip of the tail to "Spine19", then "Head" and "Jaw", without rotations.</param>
public sealed record SerpentBody(Mesh Skin, Vector3[] Joints)
{
    /// <summary>Number of joints from the tip of the tail to the end of the neck.</summary>
    public const int Spine = 20;

    /// <summary>Index of the joint at which the body leaves the coil. All later joints are raised.</summary>
    public const int NeckBase = 13;

    /// <summary>Indices of the joints of head and jaw, which follow those of the spine.</summary>
    public const int Head = Spine, Jaw = Spine + 1;

    /// <summary>Number of all joints.</summary>
    public const int Count = Spine + 2;

    /// <summary>Degrees by which the jaw is modelled open. A rig closes it from there.</summary>
    public const float JawDegrees = 28;

    public static string NameOf(int bone) => bone switch { Head => "Head", Jaw => "Jaw", _ => $"Spine{bone:00}" };

    public SkinnedMeshRenderer Spawn(Transform under, Material material)
    {
        var bones = new Transform[Count];
        for (var i = 0; i < Count; i++)
        {
            bones[i] = new SceneObject(NameOf(i), i == Jaw ? bones[Head] : under).Transform;
            bones[i].LocalPosition = Joints[i] - (i == Jaw ? Joints[Head] : default);
        }
        var skin = new SceneObject("Body", under).Add<SkinnedMeshRenderer>();
        (skin.Mesh, skin.Material, skin.Bones) = (Skin, material, bones);
        return skin;
    }
}
