using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// A mesh as OpenGL takes it: its vertices interleaved and packed as tightly as their values allow. Any thread may make one. Most are
/// made while a scene starts, when general methods on spans haven't been optimized yet, so this uses pointers.
/// </summary>
internal sealed unsafe class PackedMesh
{
    /// <summary>Byte of a vertex, and of a <see cref="PosedPoint"/>, at which the packed normal begins, right after the position.</summary>
    public const int NormalOffset = 12;

    public PackedMesh(Mesh mesh)
    {
        mesh.Complete();
        int[][] rows = [.. mesh.Parts, .. mesh.CoarseIndices];
        RowStarts = new int[rows.Length + 1];
        for (var i = 0; i < rows.Length; i++) RowStarts[i + 1] = RowStarts[i] + rows[i].Length;
        WideIndices = mesh.Positions.Length > ushort.MaxValue + 1;
        Stretches = MeshStretches.Of(mesh);
        Indices = PackIndices(rows);
        Vertices = RenderSettings.IsSoftware ? PackAlike(mesh) : PackVertices(mesh);
    }

    public byte[] Vertices { get; }

    /// <summary>Bytes of a vertex.</summary>
    public int Stride { get; private set; }

    /// <summary>Numbers, type and first byte of each vertex attribute; one without numbers is left out.</summary>
    public (int Parts, VertexAttribPointerType Type, int Offset)[] Layout { get; private set; } = [];

    /// <summary>The indices of all parts, followed by those of their coarse triangles.</summary>
    public byte[] Indices { get; }

    /// <summary>Whether indices take four bytes instead of two, because there are too many vertices.</summary>
    public bool WideIndices { get; }

    /// <summary>First index of each row, and the end of the last.</summary>
    public int[] RowStarts { get; }

    public MeshStretches? Stretches { get; }

    /// <summary>Returns how many numbers of each vector have to be kept, since the rest are 0 in all of them.</summary>
    private static int CountNumbers(Vector4[] vectors)
    {
        var numbers = vectors.Length == 0 ? 0 : 2;
        foreach (var value in vectors)
            if (value.W != 0) return 4;
            else if (value.Z != 0) numbers = 3;
        return numbers;
    }

    private static bool ExceedsOne(Vector4[] colours) =>
        Array.Exists(colours, static colour => colour.X > 1 || colour.Y > 1 || colour.Z > 1 || colour.W > 1);

    /// <summary>Returns a colour as exactly as the other layout keeps it, so that all renderers show the same.</summary>
    private static Vector4 Rounded(Vector4 colour, bool exceedsOne)
    {
        if (exceedsOne) return new((float)(Half)colour.X, (float)(Half)colour.Y, (float)(Half)colour.Z, (float)(Half)colour.W);
        var packed = ((Numerics.Colour)colour).Packed();
        return new Vector4(packed & 255, packed >> 8 & 255, packed >> 16 & 255, packed >> 24) * (1f / 255);
    }

    /// <summary>Writes a vertex's normal and free number into four bytes.</summary>
    private static void WriteNormal(sbyte* into, Mesh mesh, int vertex)
    {
        Vector4 signed = new(
            mesh.Normals.Length > 0 ? mesh.Normals[vertex] : Vector3.UnitY, mesh.ShaderValues.Length > 0 ? mesh.ShaderValues[vertex] : 0);
        signed = Vector4.Round(Vector4.Clamp(signed, -Vector4.One, Vector4.One) * 127);
        for (var part = 0; part < 4; part++) into[part] = (sbyte)((float*)&signed)[part];
    }

    private byte[] PackIndices(int[][] rows)
    {
        var bytes = new byte[RowStarts[^1] * (WideIndices ? 4 : 2)];
        var next = 0;
        fixed (byte* first = bytes)
            foreach (var row in rows)
                foreach (var index in row)
                    if (WideIndices) ((int*)first)[next++] = index;
                    else ((ushort*)first)[next++] = (ushort)index;
        return bytes;
    }

    /// <summary>
    /// Packs vertices in a layout that depends on nothing but the number of texture coordinates. A software renderer compiles a shader anew for
    /// each layout, and reads four floats as fast as four bytes.
    /// </summary>
    private byte[] PackAlike(Mesh mesh)
    {
        const int ColourOffset = NormalOffset + 4, UvOffset = ColourOffset + 16;
        int uv0Numbers = CountNumbers(mesh.Uv0), uv1Numbers = CountNumbers(mesh.Uv1), uv2Numbers = CountNumbers(mesh.Uv2);
        var uvs = uv2Numbers > 0 ? 3 : uv1Numbers > 0 ? 2 : 1;
        var exceedsOne = ExceedsOne(mesh.Colours);
        Stride = UvOffset + uvs * 16;
        var bytes = new byte[Stride * mesh.Positions.Length];
        fixed (byte* first = bytes)
            for (var i = 0; i < mesh.Positions.Length; i++)
            {
                var vertex = first + i * Stride;
                *(Vector3*)vertex = mesh.Positions[i];
                WriteNormal((sbyte*)vertex + NormalOffset, mesh, i);
                *(Vector4*)(vertex + ColourOffset) = mesh.Colours.Length == 0 ? Vector4.One : Rounded(mesh.Colours[i], exceedsOne);
                var uv = (Vector4*)(vertex + UvOffset);
                uv[0] = Complete(mesh.Uv0, i, uv0Numbers);
                if (uvs > 1) uv[1] = Complete(mesh.Uv1, i, uv1Numbers);
                if (uvs > 2) uv[2] = Complete(mesh.Uv2, i, uv2Numbers);
            }
        Layout =
        [
            (3, VertexAttribPointerType.Float, 0), (4, VertexAttribPointerType.Byte, NormalOffset), (4, VertexAttribPointerType.Float, ColourOffset),
            .. Enumerable.Range(0, uvs).Select(static set => (4, VertexAttribPointerType.Float, UvOffset + set * 16)),
        ];
        return bytes;

        // OpenGL reads 1 as the fourth of fewer numbers.
        static Vector4 Complete(Vector4[] values, int at, int numbers) =>
            numbers switch { 0 => default, 4 => values[at], _ => values[at] with { W = 1 } };
    }

    /// <summary>Packs position, normal and free number, colour and texture coordinates; what the mesh lacks is left out.</summary>
    private byte[] PackVertices(Mesh mesh)
    {
        var count = mesh.Positions.Length;
        var exceedsOne = ExceedsOne(mesh.Colours);
        int uv0Numbers = CountNumbers(mesh.Uv0), uv1Numbers = CountNumbers(mesh.Uv1), uv2Numbers = CountNumbers(mesh.Uv2);
        var colourOffset = NormalOffset + (mesh.Normals.Length + mesh.ShaderValues.Length > 0 ? 4 : 0);
        var uvOffset = colourOffset + (mesh.Colours.Length == 0 ? 0 : exceedsOne ? 8 : 4);
        var stride = uvOffset + (uv0Numbers + uv1Numbers + uv2Numbers) * 4;
        var bytes = new byte[stride * count];
        fixed (byte* first = bytes)
            for (var i = 0; i < count; i++)
            {
                var vertex = first + i * stride;
                *(Vector3*)vertex = mesh.Positions[i];
                if (colourOffset > NormalOffset) WriteNormal((sbyte*)vertex + NormalOffset, mesh, i);
                if (exceedsOne)
                    for (var part = 0; part < 4; part++) ((Half*)(vertex + colourOffset))[part] = (Half)mesh.Colours[i][part];
                else if (mesh.Colours.Length > 0) *(uint*)(vertex + colourOffset) = ((Numerics.Colour)mesh.Colours[i]).Packed();
                var numbers = (float*)(vertex + uvOffset);
                numbers = Write(numbers, mesh.Uv0, i, uv0Numbers);
                numbers = Write(numbers, mesh.Uv1, i, uv1Numbers);
                Write(numbers, mesh.Uv2, i, uv2Numbers);
            }
        Stride = stride;
        // In the order of the attributes in head.glsl: position, normal, colour and three sets of texture coordinates.
        Layout =
        [
            (3, VertexAttribPointerType.Float, 0), (colourOffset > NormalOffset ? 4 : 0, VertexAttribPointerType.Byte, NormalOffset),
            (uvOffset > colourOffset ? 4 : 0, exceedsOne ? VertexAttribPointerType.HalfFloat : VertexAttribPointerType.UnsignedByte, colourOffset),
            (uv0Numbers, VertexAttribPointerType.Float, uvOffset), (uv1Numbers, VertexAttribPointerType.Float, uvOffset + uv0Numbers * 4),
            (uv2Numbers, VertexAttribPointerType.Float, uvOffset + (uv0Numbers + uv1Numbers) * 4),
        ];
        return bytes;

        static float* Write(float* into, Vector4[] values, int at, int parts)
        {
            if (parts == 0) return into;
            var value = values[at];
            for (var part = 0; part < parts; part++) into[part] = ((float*)&value)[part];
            return into + parts;
        }
    }
}
