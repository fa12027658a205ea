using System.Numerics;

namespace Content.Rigging;

/// <summary>
/// A strip of cloth or a lock of hair: a short chain that hangs from a bone and swings. Places are those of the resting
/// body; the first joint is sewn to the bone.
/// </summary>
/// <param name="Outward">The way from the body to the open air: limbs push the strand out this way.</param>
public sealed record Strand(Bone Root, Vector3[] Joints, Vector3 Outward, Weave Weave, Limb[] Limbs)
{
    public int Links => Joints.Length - 1;

    public Strand Resized(float size) =>
        this with { Joints = [.. Joints.Select(joint => joint * size)], Limbs = [.. Limbs.Select(limb => limb.Resized(size))] };
}

/// <summary>What a strand is made of.</summary>
/// <param name="Stiffness">How hard it pulls back to its cut, in 1/s².</param>
/// <param name="Damping">How soon its swing dies, in 1/s.</param>
/// <param name="Air">How much the air holds it back, in 1/s.</param>
/// <param name="Play">How far it may swing out of its cut, in degrees.</param>
public readonly record struct Weave(float Stiffness, float Damping, float Air, float Play)
{
    public static readonly Weave Wool = new(75, 9, .7f, 50);
    public static readonly Weave Silk = new(7, 5, 2.2f, 105);
    public static readonly Weave Rags = new(22, 5, 1.0f, 70);
    public static readonly Weave Felt = new(26, 8, .9f, 40);
    public static readonly Weave Cloak = new(15, 6, 1.1f, 46);
    public static readonly Weave Hide = new(20, 4, .4f, 60);
    public static readonly Weave Leather = new(10, 4, .3f, 80);
    public static readonly Weave Hair = new(160, 7, .9f, 40);
}

/// <summary>A part of a body that cloth lies on: a bone with flesh around it.</summary>
public readonly record struct Limb(Bone From, Bone To, float Radius)
{
    public Limb Resized(float size) => this with { Radius = Radius * size };
}
