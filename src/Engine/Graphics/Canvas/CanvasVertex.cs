using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>A vertex of the interface.</summary>
/// <param name="Place">In pixels from the lower left.</param>
/// <param name="Colour">As <see cref="Numerics.Colour.Packed"/> makes it; alpha isn't multiplied in.</param>
/// <param name="Uv">Texture coordinates, from the lower left.</param>
/// <param name="More">Free for the material.</param>
[StructLayout(LayoutKind.Sequential)]
public record struct CanvasVertex(Vector2 Place, uint Colour, Vector2 Uv, Vector4 More = default);
