using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// A vertex of a shape that is built anew for every picture. GraphicsDevice in Engine.Desktop names by number the byte at which each field
/// begins, so both change together.
/// </summary>
/// <param name="Uv">Texture coordinates; z and w are free for the shader.</param>
/// <param name="Normal">Only needed by lit materials.</param>
[StructLayout(LayoutKind.Sequential)]
public record struct BatchVertex(Vector3 Position, Vector4 Colour, Vector4 Uv, Vector3 Normal = default);
