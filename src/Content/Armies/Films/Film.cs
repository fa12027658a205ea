using Engine.Graphics;

namespace Content.Armies.Films;

/// <summary>One degree of detail of a body: its corners, and where they are in every row of every take.</summary>
public sealed record Film(Mesh Mesh, Texture Poses)
{
    public int Triangles => Mesh.Triangles.Length / 3;
}
