using System.Numerics;

namespace Engine.Graphics;

/// <summary>Since when something stands still: what does for a while keeps its shadow from frame to frame.</summary>
internal sealed class Stillness
{
    public Matrix4x4 Place { get; set; }

    public Mesh? Mesh { get; set; }

    public int MeshVersion { get; set; }

    public int Since { get; set; } = int.MinValue;
}
