using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a mesh that bones move. Only the bones' places matter, not the object's own.</summary>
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

    /// <summary>The bone that the bounds move with; the first one when none is set.</summary>
    public Transform? Root { get; set; }

    /// <summary>A box around all poses, in the resting mesh's space; computed from the mesh when none is set.</summary>
    public Bounds? LocalBounds { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (mesh is null) return default;
            var box = LocalBounds ?? mesh.Bounds.Grown(mesh.Bounds.Size.Length() * Reach);
            var root = Root is null ? 0 : Math.Max(Array.IndexOf(Bones, Root), 0);
            return box.Transformed(SkinOf(root));
        }
    }

    /// <summary>The points as they were last drawn or posed.</summary>
    public ReadOnlySpan<PosedPoint> Posed => posed.AsSpan(0, mesh?.Positions.Length ?? 0);

    /// <summary>Byte in the renderer's buffer at which this picture's posed points begin.</summary>
    internal int StreamOffset { get; set; } = -1;

    internal ReadOnlySpan<Matrix4x4> Skin => skin;

    internal Span<PosedPoint> PosedPoints => posed;

    /// <summary>Moves the points to where the bones are now.</summary>
    public void Pose() => MeshSkinning.Pose([this]);

    /// <summary>Writes the present pose into a mesh, relative to this object, so that the mesh fits when it is placed like the object.</summary>
    /// <param name="withScale">Whether the object's scale will be applied again when the mesh is placed.</param>
    public void Bake(Mesh into, bool withScale = true)
    {
        if (mesh is null) return;
        Pose();
        var place = withScale
            ? Transform.ToWorld
            : Matrix4x4.CreateFromQuaternion(Transform.Rotation) * Matrix4x4.CreateTranslation(Transform.Position);
        Matrix4x4.Invert(place, out var toLocal);
        var (points, normals) = (new Vector3[Posed.Length], new Vector3[Posed.Length]);
        for (var i = 0; i < points.Length; i++)
        {
            points[i] = Vector3.Transform(posed[i].Position, toLocal);
            normals[i] = Vector3.Normalize(Vector3.TransformNormal(posed[i].Normal, toLocal));
        }
        (into.Positions, into.Normals, into.Parts) = (points, normals, mesh.Parts);
        (into.Colours, into.Uv0, into.Uv1, into.Uv2, into.ShaderValues) = (mesh.Colours, mesh.Uv0, mesh.Uv1, mesh.Uv2, mesh.ShaderValues);
        into.WithBounds().MarkChanged();
    }

    /// <summary>
    /// Computes the matrices that carry resting points into the world. For the main thread only, since reading a place may update it.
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
