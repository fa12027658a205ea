using Engine.Graphics;

namespace Content.Land;

/// <summary>One layer of the far scenery, which neither casts nor takes shadows.</summary>
public readonly record struct VistaPiece(string Name, Mesh Mesh, Material Material);
