using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>
/// Shows many copies of one mesh in one call, each in a pose of its own that was computed beforehand. The material's texture "_Film"
/// holds the poses: a row for each moment, a column for each vertex, with its place and its packed normal.
/// </summary>
/// <remarks>
/// The fourth column of a copy's matrix, which no placement needs, names its pose: the first row and how far the pose has gone on to
/// the second, then the second row. The last two numbers are free for the shader.
/// </remarks>
public sealed class CrowdRenderer : Renderer
{
    /// <summary>Metres that a body may reach from its own place.</summary>
    public const float Reach = 8;

    private Matrix4x4[] copies = new Matrix4x4[64];

    public Mesh? Mesh { get; set; }

    public int Count { get; private set; }

    /// <summary>The box around all copies, as given by the code that adds them.</summary>
    public Bounds Around { get; set; }

    public override Bounds Bounds => Around;

    internal ReadOnlySpan<Matrix4x4> Copies => copies.AsSpan(0, Count);

    /// <summary>Removes all copies, for the next picture.</summary>
    public void Clear() => Count = 0;

    /// <summary>Adds a copy by its matrix, whose fourth column names the pose.</summary>
    public void Add(in Matrix4x4 copy)
    {
        if (Count == copies.Length) Array.Resize(ref copies, Count * 2);
        copies[Count++] = copy;
    }

    /// <summary>
    /// Packs a vertex of a pose as the texture holds it: its place to a quarter of a millimetre, within <see cref="Reach"/> metres of
    /// where the copy stands, and its normal folded onto a square. "posedAt" in head.glsl unpacks it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ulong Pack(Vector3 place, Vector3 normal)
    {
        var at = Vector3.Clamp((place / Reach + Vector3.One) * 32767.5f, Vector3.Zero, new(65535));
        normal /= MathF.Abs(normal.X) + MathF.Abs(normal.Y) + MathF.Abs(normal.Z);
        var (x, y) = normal.Z >= 0 ? (normal.X, normal.Y)
            : ((1 - MathF.Abs(normal.Y)) * (normal.X < 0 ? -1 : 1), (1 - MathF.Abs(normal.X)) * (normal.Y < 0 ? -1 : 1));
        // Sixteen bits for each coordinate of the place, then eight for each of the folded normal.
        return Whole(at.X) | Whole(at.Y) << 16 | Whole(at.Z) << 32 | Whole(x * 127 + 127) << 48 | Whole(y * 127 + 127) << 56;

        // Few processors turn fractions into large whole numbers by themselves.
        static ulong Whole(float number) => (uint)(int)MathF.Round(number);
    }
}
