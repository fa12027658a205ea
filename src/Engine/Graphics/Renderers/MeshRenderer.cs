using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>Other renderers may show the same one.</summary>
    public Mesh? Mesh { get; set; }

    public Bounds LocalBounds => Mesh?.Bounds ?? default;

    public override Bounds Bounds => LocalBounds.Moved(Transform.ToWorld);
}
