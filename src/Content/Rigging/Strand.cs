using System.Numerics;

namespace Content.Rigging;

/// <summary>
/// Strip of cloth or lock of hair: a short chain of bones that hangs from another bone and swings. The joints are given for the resting
/// body; the first one is sewn to the bone.
/// </summary>
/// <param name="Outward">Direction from the body to the open air, in which limbs push the strand.</param>
public sealed record Strand(Bone Root, Vector3[] Joints, Vector3 Outward, ClothPhysics Physics, Limb[] Limbs)
{
    /// <summary>Number of bones in the chain, each between two joints.</summary>
    public int Links => Joints.Length - 1;

    public Strand Resized(float size) =>
        this with { Joints = [.. Joints.Select(joint => joint * size)], Limbs = [.. Limbs.Select(limb => limb.Resized(size))] };
}

/// <summary>How the material of a strand moves. Its cut is the shape in which it hangs at rest.</summary>
/// <param name="Stiffness">Strength of the pull back to its cut, in 1/s².</param>
/// <param name="Damping">Rate at which its swing dies away, in 1/s.</param>
/// <param name="Air">Drag: the rate at which the air slows it down, in 1/s.</param>
/// <param name="Play">Most degrees that it may swing away from its cut.</param>
public readonly record struct ClothPhysics(float Stiffness, float Damping, float Air, float Play)
{
    public static readonly ClothPhysics Wool = new(Stiffness: 75, Damping: 9, Air: .7f, Play: 50);
    public static readonly ClothPhysics Silk = new(7, 5, 2.2f, 105);
    public static readonly ClothPhysics Rags = new(22, 5, 1.0f, 70);
    public static readonly ClothPhysics Felt = new(26, 8, .9f, 40);
    public static readonly ClothPhysics Cloak = new(15, 6, 1.1f, 46);
    public static readonly ClothPhysics Hide = new(20, 4, .4f, 60);
    public static readonly ClothPhysics Leather = new(10, 4, .3f, 80);
    public static readonly ClothPhysics Hair = new(160, 7, .9f, 40);
}

/// <summary>Part of a body that cloth lies on: a bone with flesh around it.</summary>
public readonly record struct Limb(Bone From, Bone To, float Radius)
{
    public Limb Resized(float size) => this with { Radius = Radius * size };
}
