using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// A point of a skinned mesh in world space, as its bones have moved it. MeshBuffer in Engine.Desktop tells OpenGL how the fields lie in
/// memory, so both change together.
/// </summary>
/// <param name="Packed">The normal in three signed bytes, and its number from <see cref="Mesh.ShaderValues"/> in the fourth.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct PosedPoint(Vector3 Position, uint Packed)
{
    public Vector3 Normal => new Vector3((sbyte)Packed, (sbyte)(Packed >> 8), (sbyte)(Packed >> 16)) / 127;
}
