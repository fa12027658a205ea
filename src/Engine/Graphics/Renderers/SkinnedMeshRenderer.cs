using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a mesh that bones move. The object's own place only matters for points whose bone is missing.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    /// <summary>Share of the mesh's size by which its box grows, since limbs reach further than in the resting mesh.</summary>
    private const float Reach = .35f;

    private Mesh? mesh;
    private Matrix4x4[] skin = [];
    private PosedPoint[] posed = [];

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            var points = value?.Positions.Length ?? 0;
            if (value is not null && (value.Weights.Length != points || value.Normals.Length != points))
                throw new ArgumentException($"\"{value.Name}\" needs bone weights and normals for all its points to be skinned.");
            mesh = value;
        }
    }

    /// <summary>The bones, in the order of the mesh's bind poses. Points of a missing one stay at this object's place.</summary>
    public Transform?[] Bones { get; set; } = [];

    /// <summary>The box moves with the first bone.</summary>
    public override Bounds Bounds => mesh?.Bounds.Grown(mesh.Bounds.Size.Length() * Reach).Transformed(SkinOf(0)) ?? default;

    /// <summary>The points as they were last drawn or posed.</summary>
    public ReadOnlySpan<PosedPoint> Posed => posed.AsSpan(0, mesh?.Positions.Length ?? 0);

    /// <summary>
    /// Byte at which the posed points begin in the buffer that the renderer fills for each picture; -1 when the picture lacks them.
    /// </summary>
    internal int StreamOffset { get; set; } = -1;

    /// <summary>For each bone, the matrix that carries resting points into the world.</summary>
    internal ReadOnlySpan<Matrix4x4> Skin => skin;

    /// <summary>The memory behind <see cref="Posed"/>, for writing; it may have room for more points than the mesh.</summary>
    internal Span<PosedPoint> PosedPoints => posed;

    /// <summary>Moves the points to where the bones are now.</summary>
    public void Pose() => MeshSkinning.Pose([this]);

    /// <summary>
    /// Computes <see cref="Skin"/>; returns false when there is nothing to pose. For the main thread only, since reading a place may update it.
    /// </summary>
    internal bool UpdateBones()
    {
        if (mesh is null || mesh.Positions.Length == 0) return false;
        if (skin.Length < mesh.BindPoses.Length) skin = new Matrix4x4[mesh.BindPoses.Length];
        if (posed.Length < mesh.Positions.Length) posed = new PosedPoint[mesh.Positions.Length];
        for (var i = 0; i < mesh.BindPoses.Length; i++) skin[i] = SkinOf(i);
        return true;
    }

    private Matrix4x4 SkinOf(int bone) =>
        bone < Bones.Length && Bones[bone] is { IsDestroyed: false } place
            ? mesh!.BindPoses[bone] * place.ToWorld
            : Transform.ToWorld;
}
