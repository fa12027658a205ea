using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Boxes around short stretches of a large mesh, such as a meadow, a ring of stakes or all the stones of a passage, so that a picture
/// can skip the stretches beyond its edge. Triangles keep their order, so a mesh has to be built with neighbours one after the other.
/// </summary>
internal sealed class MeshStretches
{
    /// <summary>Triangles or points in a stretch; shorter stretches cost more than they save.</summary>
    private const int ShapesPerStretch = 96;

    /// <summary>Width in metres up to which a mesh is drawn as a whole or not at all.</summary>
    private const float MaxWholeWidth = 9;

    private readonly Bounds[][] parts;
    private readonly int indicesEach, indicesPerStretch;
    private uint[] counts = new uint[8];
    private nint[] firsts = new nint[8];

    private MeshStretches(Mesh mesh)
    {
        indicesEach = mesh.IndicesEach;
        indicesPerStretch = indicesEach * ShapesPerStretch;

        // A mesh that sways in a shader reaches beyond its points, as far as its own box does.
        var resting = Bounds.Of(mesh.Positions);
        Vector3 below = Vector3.Max(resting.Low - mesh.Bounds.Low, default), above = Vector3.Max(mesh.Bounds.High - resting.High, default);
        parts = [.. mesh.Parts.Select(part => new Bounds[(part.Length + indicesPerStretch - 1) / indicesPerStretch])];
        for (var part = 0; part < parts.Length; part++)
            for (var i = 0; i < parts[part].Length; i++)
            {
                var indices = mesh.Parts[part].AsSpan(i * indicesPerStretch);
                var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
                foreach (var index in indices[..Math.Min(indicesPerStretch, indices.Length)])
                    (low, high) = (Vector3.Min(low, mesh.Positions[index]), Vector3.Max(high, mesh.Positions[index]));
                parts[part][i] = new(low - below, high + above);
            }
    }

    /// <summary>Number of index ranges that <see cref="Find"/> found.</summary>
    public int Found { get; private set; }

    /// <summary>Number of indices in each range.</summary>
    public ReadOnlySpan<uint> Counts => counts;

    /// <summary>Byte of the index buffer at which each range begins.</summary>
    public ReadOnlySpan<nint> Firsts => firsts;

    /// <summary>Returns null for a mesh that is small, or posed anew for every picture.</summary>
    public static MeshStretches? Of(Mesh mesh) =>
        mesh.Weights.Length == 0 && MathF.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) > MaxWholeWidth
        && mesh.Parts.Any(part => part.Length > 2 * ShapesPerStretch * mesh.IndicesEach) ? new(mesh) : null;

    /// <summary>Finds the visible stretches of a part, and returns how many triangles they have.</summary>
    /// <param name="first">The part's first index in the buffer; <paramref name="end"/> is the first one after it.</param>
    /// <param name="size">Bytes of an index.</param>
    /// <param name="seen">The camera's view, in the mesh's own space.</param>
    /// <param name="eye">The camera's position, in the same space.</param>
    /// <param name="reach">Metres from the eye up to which stretches are visible.</param>
    public int Find(int part, int first, int end, int size, in Frustum seen, Vector3 eye, float reach)
    {
        (Found, var visibleIndices, var wasSeen) = (0, 0, false);
        foreach (var box in parts[part])
        {
            var length = Math.Min(indicesPerStretch, end - first);
            var isSeen = seen.Touches(box) && (reach == float.PositiveInfinity || box.Distance(eye) < reach);
            if (isSeen && wasSeen) counts[Found - 1] += (uint)length;
            else if (isSeen)
            {
                if (Found == counts.Length)
                {
                    Array.Resize(ref counts, Found * 2);
                    Array.Resize(ref firsts, Found * 2);
                }
                (counts[Found], firsts[Found]) = ((uint)length, first * size);
                Found++;
            }
            if (isSeen) visibleIndices += length;
            wasSeen = isSeen;
            first += length;
        }
        return visibleIndices / indicesEach;
    }
}
