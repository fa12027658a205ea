using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>A mesh in OpenGL buffers: its vertices interleaved and packed as tightly as their values allow.</summary>
internal sealed unsafe class MeshBuffer : DeviceResource
{
    /// <summary>Byte of a vertex, and of a <see cref="PosedPoint"/>, at which the packed normal begins, right after the position.</summary>
    private const int NormalOffset = 12;

    /// <summary>Number of the first of four vertex attributes that hold the matrix of an instance.</summary>
    private const uint InstanceMatrix = 8;

    private readonly GL gl;
    private readonly uint vertexBuffer, indexBuffer, vertexArray;

    /// <summary>First index of each <see cref="RowOf">row</see>, and the end of the last.</summary>
    private int[] rowStarts = [0];

    private int version = -1, stride, indicesEach = 3;
    private uint posedArray;
    private MeshStretches? stretches;

    /// <summary>Numbers, type and first byte of each vertex attribute; one without numbers is left out.</summary>
    private (int Parts, VertexAttribPointerType Type, int Offset)[] layout = [];

    private MeshBuffer(GL gl)
    {
        this.gl = gl;
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
    }

    public int Parts { get; private set; }

    /// <summary>Whether indices take four bytes instead of two, because there are too many vertices.</summary>
    private bool WideIndices { get; set; }

    private PrimitiveType Shape => indicesEach == 1 ? PrimitiveType.Points : PrimitiveType.Triangles;

    /// <summary>Returns the buffers of a mesh, brought up to date.</summary>
    public static MeshBuffer Of(GL gl, Mesh mesh)
    {
        if (mesh.DeviceData is not MeshBuffer buffer) mesh.DeviceData = buffer = new(gl);
        if (buffer.version == mesh.Version) return buffer;
        using var timing = Profiler.Section(Profiler.Upload);
        buffer.Upload(mesh);
        return buffer;
    }

    public int Triangles(int part, bool coarse = false)
    {
        part = RowOf(part, coarse);
        return (rowStarts[part + 1] - rowStarts[part]) / indicesEach;
    }

    /// <summary>Binds this mesh's vertices for drawing.</summary>
    public void Bind() => gl.BindVertexArray(vertexArray);

    public void Draw(int part, bool coarse = false)
    {
        part = RowOf(part, coarse);
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        gl.DrawElements(Shape, (uint)(rowStarts[part + 1] - rowStarts[part]), type, (void*)(rowStarts[part] * size));
    }

    /// <summary>Draws the visible stretches of a part, and returns how many triangles they have.</summary>
    /// <param name="seen">The camera's view, in the mesh's own space.</param>
    /// <param name="eye">The camera's position, in the same space.</param>
    /// <param name="reach">Metres from the eye up to which stretches are drawn.</param>
    public int DrawVisible(int part, in Frustum seen, Vector3 eye, float reach)
    {
        if (stretches is null)
        {
            Draw(part);
            return Triangles(part);
        }
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        var drawn = stretches.Find(part, rowStarts[part], rowStarts[part + 1], size, seen, eye, reach);
        fixed (uint* counts = stretches.Counts)
        fixed (nint* firsts = stretches.Firsts)
            if (stretches.Found > 0)
                gl.MultiDrawElements(Shape, counts, type, (void**)firsts, (uint)stretches.Found);
        return drawn;
    }

    /// <summary>Binds this mesh's vertices with the positions and normals of a posed body.</summary>
    public void BindPosed(uint buffer, int offset)
    {
        if (posedArray == 0)
        {
            posedArray = gl.GenVertexArray();
            gl.BindVertexArray(posedArray);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
            DescribeLayout();
        }
        gl.BindVertexArray(posedArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.EnableVertexAttribArray(0);
        gl.EnableVertexAttribArray(1);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, (uint)sizeof(PosedPoint), (void*)offset);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, true, (uint)sizeof(PosedPoint), (void*)(offset + NormalOffset));
    }

    /// <summary>Draws one copy for each matrix in a buffer.</summary>
    public void DrawInstances(int part, int count, uint buffer, int offset, bool coarse = false)
    {
        part = RowOf(part, coarse);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        // A matrix takes 64 bytes: four rows of four numbers, an attribute for each row.
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(InstanceMatrix + i);
            gl.VertexAttribPointer(InstanceMatrix + i, 4, VertexAttribPointerType.Float, false, 64, (void*)(offset + i * 16));
            gl.VertexAttribDivisor(InstanceMatrix + i, 1);
        }
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        gl.DrawElementsInstanced(
            Shape, (uint)(rowStarts[part + 1] - rowStarts[part]), type, (void*)(rowStarts[part] * size), (uint)count);
        for (uint i = 0; i < 4; i++) gl.DisableVertexAttribArray(InstanceMatrix + i);
    }

    protected override void Free()
    {
        DeletionQueue.Add(DeletionKind.VertexArray, vertexArray);
        if (posedArray != 0) DeletionQueue.Add(DeletionKind.VertexArray, posedArray);
        DeletionQueue.Add(DeletionKind.Buffer, vertexBuffer);
        DeletionQueue.Add(DeletionKind.Buffer, indexBuffer);
    }

    /// <summary>Returns the row of a part's indices; the coarse triangles of all parts follow the others.</summary>
    private int RowOf(int part, bool coarse) => coarse && rowStarts.Length > Parts + 1 ? Parts + part : part;

    /// <summary>Returns how many numbers of each vector have to be kept, since the rest are 0 in all of them.</summary>
    private static int CountNumbers(Vector4[] vectors)
    {
        var numbers = vectors.Length == 0 ? 0 : 2;
        foreach (var value in vectors)
            if (value.W != 0) return 4;
            else if (value.Z != 0) numbers = 3;
        return numbers;
    }

    private void Upload(Mesh mesh)
    {
        (version, indicesEach) = (mesh.Version, mesh.IndicesEach);
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        Pack(mesh);
        Parts = mesh.Parts.Length;
        var rows = Parts + mesh.CoarseIndices.Length;
        if (rowStarts.Length != rows + 1) rowStarts = new int[rows + 1];
        for (var i = 0; i < rows; i++) rowStarts[i + 1] = rowStarts[i] + (i < Parts ? mesh.Parts[i] : mesh.CoarseIndices[i - Parts]).Length;
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        WideIndices = mesh.Positions.Length > ushort.MaxValue + 1;
        stretches = MeshStretches.Of(mesh);
        if (WideIndices) UploadIndices<int>(mesh, static index => index);
        else UploadIndices<ushort>(mesh, static index => (ushort)index);
        if (!mesh.Readable) mesh.DropPoints();
    }

    private void UploadIndices<T>(Mesh mesh, Func<int, T> convert)
        where T : unmanaged
    {
        var all = new T[rowStarts[^1]];
        var next = 0;
        foreach (var part in mesh.Parts)
            foreach (var index in part) all[next++] = convert(index);
        foreach (var part in mesh.CoarseIndices)
            foreach (var index in part) all[next++] = convert(index);
        gl.BufferData<T>(BufferTargetARB.ElementArrayBuffer, all, BufferUsageARB.StaticDraw);
    }

    /// <summary>Uploads the vertices: position, normal and free number, colour, texture coordinates; what the mesh lacks is left out.</summary>
    private void Pack(Mesh mesh)
    {
        var count = mesh.Positions.Length;
        var exceedsOne = mesh.Colours.Any(static colour => colour.X > 1 || colour.Y > 1 || colour.Z > 1 || colour.W > 1);
        int uv0Numbers = CountNumbers(mesh.Uv0), uv1Numbers = CountNumbers(mesh.Uv1), uv2Numbers = CountNumbers(mesh.Uv2);
        var colourOffset = NormalOffset + (mesh.Normals.Length + mesh.ShaderValues.Length > 0 ? 4 : 0);
        var uvOffset = colourOffset + (mesh.Colours.Length == 0 ? 0 : exceedsOne ? 8 : 4);
        var stride = uvOffset + (uv0Numbers + uv1Numbers + uv2Numbers) * 4;
        var bytes = new byte[stride * count];
        for (var i = 0; i < count; i++)
        {
            var vertex = bytes.AsSpan(i * stride, stride);
            MemoryMarshal.Write(vertex, mesh.Positions[i]);
            if (colourOffset > NormalOffset)
            {
                var normal = mesh.Normals.Length > 0 ? mesh.Normals[i] : Vector3.UnitY;
                vertex[NormalOffset] = Signed(normal.X);
                vertex[NormalOffset + 1] = Signed(normal.Y);
                vertex[NormalOffset + 2] = Signed(normal.Z);
                vertex[NormalOffset + 3] = mesh.ShaderValues.Length > 0 ? Signed(mesh.ShaderValues[i]) : (byte)0;
            }
            if (exceedsOne)
                for (var part = 0; part < 4; part++)
                    MemoryMarshal.Write(vertex[(colourOffset + part * 2)..], (Half)mesh.Colours[i][part]);
            else if (mesh.Colours.Length > 0)
                MemoryMarshal.Write(vertex[colourOffset..], ((Numerics.Colour)mesh.Colours[i]).Packed());
            Write(vertex[uvOffset..], mesh.Uv0, i, uv0Numbers);
            Write(vertex[(uvOffset + uv0Numbers * 4)..], mesh.Uv1, i, uv1Numbers);
            Write(vertex[(uvOffset + (uv0Numbers + uv1Numbers) * 4)..], mesh.Uv2, i, uv2Numbers);
        }
        gl.BufferData<byte>(BufferTargetARB.ArrayBuffer, bytes, BufferUsageARB.StaticDraw);
        this.stride = stride;
        // In the order of the attributes in head.glsl: position, normal, colour and three sets of texture coordinates.
        layout =
        [
            (3, VertexAttribPointerType.Float, 0), (colourOffset > NormalOffset ? 4 : 0, VertexAttribPointerType.Byte, NormalOffset),
            (uvOffset > colourOffset ? 4 : 0, exceedsOne ? VertexAttribPointerType.HalfFloat : VertexAttribPointerType.UnsignedByte, colourOffset),
            (uv0Numbers, VertexAttribPointerType.Float, uvOffset), (uv1Numbers, VertexAttribPointerType.Float, uvOffset + uv0Numbers * 4),
            (uv2Numbers, VertexAttribPointerType.Float, uvOffset + (uv0Numbers + uv1Numbers) * 4),
        ];
        DescribeLayout();

        static byte Signed(float value) => (byte)(sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);

        static void Write(Span<byte> into, Vector4[] values, int at, int parts)
        {
            for (var part = 0; part < parts; part++) MemoryMarshal.Write(into[(part * 4)..], values[at][part]);
        }
    }

    /// <summary>Describes the layout of the vertices to the bound vertex array.</summary>
    private void DescribeLayout()
    {
        for (uint attribute = 0; attribute < layout.Length; attribute++)
        {
            var (parts, type, offset) = layout[attribute];
            if (parts == 0) continue;
            var normalised = type is VertexAttribPointerType.Byte or VertexAttribPointerType.UnsignedByte;
            gl.EnableVertexAttribArray(attribute);
            gl.VertexAttribPointer(attribute, parts, type, normalised, (uint)stride, (void*)offset);
        }
    }
}
