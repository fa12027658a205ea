using Engine.Graphics;

namespace Content.Armies.BakedPoses;

/// <summary>The mesh of a body in one degree of detail, and a texture with the place of each vertex in every pose.</summary>
public sealed record BakedMesh(Mesh Mesh, Texture Poses);
