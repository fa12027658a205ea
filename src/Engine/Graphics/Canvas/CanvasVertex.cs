using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// A vertex of the interface. CanvasBuffer in Engine.Desktop names by number the byte at which each field begins, so both change together.
/// </summary>
/// <param name="Place">In pixels from the lower left.</param>
/// <param name="Colour">As <see cref="Numerics.Colour.Packed"/> makes it; alpha isn't multiplied in.</param>
/// <param name="Uv">Texture coordinates, from the lower left.</param>
/// <param name="More">Four numbers that are free for the material's shader, which reads them as "uv1".</param>
[StructLayout(LayoutKind.Sequential)]
public record struct CanvasVertex(Vector2 Place, uint Colour, Vector2 Uv, Vector4 More = default);
