using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    private Mesh? owned;

    /// <summary>Other renderers may show the same one.</summary>
    public Mesh? Mesh { get; set; }

    public Bounds LocalBounds => Mesh?.Bounds ?? default;

    public override Bounds Bounds => LocalBounds.Moved(Transform.ToWorld);

    /// <summary>A copy of the mesh that is this renderer's alone, made at the first call.</summary>
    public Mesh? OwnMesh()
    {
        if (Mesh is not null && !ReferenceEquals(Mesh, owned)) Mesh = owned = Mesh.Copy();
        return Mesh;
    }
}
