namespace Engine.Graphics;

/// <summary>A run of triangles that are drawn alike.</summary>
/// <param name="Material">Null draws the texture times the vertices' colours.</param>
/// <param name="Texture">Replaces the material's main texture.</param>
public readonly record struct CanvasCommand(
    int FirstIndex, int IndexCount, Material? Material, Texture? Texture, CanvasClip Clip);
