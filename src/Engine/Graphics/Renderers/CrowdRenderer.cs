using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>
/// Shows one mesh many times in one go, each copy in a pose of its own that was worked out beforehand. The material's texture
/// "_Film" holds the poses: a row for each moment, a column for each corner, with its place and its packed normal.
/// </summary>
/// <remarks>
/// A placement's fourth column, which no placement needs, says which pose it is: the first row and how far it has gone on to the
/// second, then the second row. The last two numbers are free for the shader.
/// </remarks>
public sealed class CrowdRenderer : Renderer
{
    /// <summary>How far from its own place a body may reach, in metres.</summary>
    public const float Reach = 8;

    private Matrix4x4[] copies = new Matrix4x4[64];

    public Mesh? Mesh { get; set; }

    public int Count { get; private set; }

    /// <summary>The box around all copies; whoever adds them knows it.</summary>
    public Bounds Around { get; set; }

    public override Bounds Bounds => Around;

    internal ReadOnlySpan<Matrix4x4> Copies => copies.AsSpan(0, Count);

    /// <summary>Begins anew, for the next picture.</summary>
    public void Clear() => Count = 0;

    public void Add(in Matrix4x4 copy)
    {
        if (Count == copies.Length) Array.Resize(ref copies, Count * 2);
        copies[Count++] = copy;
    }

    /// <summary>
    /// A corner of a pose as the texture holds it: its place to a quarter of a millimetre, within <see cref="Reach"/> metres of where
    /// the copy stands, and its normal folded onto a square.
    /// </summary>
    public static ulong Pack(Vector3 place, Vector3 normal)
    {
        var at = Vector3.Clamp((place / Reach + Vector3.One) * 32767.5f, Vector3.Zero, new(65535));
        normal /= MathF.Abs(normal.X) + MathF.Abs(normal.Y) + MathF.Abs(normal.Z);
        var (x, y) = normal.Z >= 0 ? (normal.X, normal.Y)
            : ((1 - MathF.Abs(normal.Y)) * (normal.X < 0 ? -1 : 1), (1 - MathF.Abs(normal.X)) * (normal.Y < 0 ? -1 : 1));
        return (ulong)MathF.Round(at.X) | (ulong)MathF.Round(at.Y) << 16 | (ulong)MathF.Round(at.Z) << 32
            | (ulong)MathF.Round(x * 127 + 127) << 48 | (ulong)MathF.Round(y * 127 + 127) << 56;
    }
}
