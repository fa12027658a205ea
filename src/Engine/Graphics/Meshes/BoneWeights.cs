namespace Engine.Graphics;

/// <summary>The four bones that move a point of a skinned mesh, and their shares, which add up to 1.</summary>
public readonly record struct BoneWeights(
    byte Bone0, byte Bone1, byte Bone2, byte Bone3, float Share0, float Share1, float Share2, float Share3);
