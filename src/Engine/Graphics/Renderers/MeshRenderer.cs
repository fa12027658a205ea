using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a mesh at its object's place.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>The mesh to show; several renderers may share it.</summary>
    public Mesh? Mesh { get; set; }

    public Bounds LocalBounds => Mesh?.Bounds ?? default;

    public override Bounds Bounds => LocalBounds.Transformed(Transform.ToWorld);
}
