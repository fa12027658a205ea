using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>A mesh in OpenGL buffers: its vertices interleaved and packed as tightly as their values allow.</summary>
internal sealed unsafe class MeshBuffer : DeviceResource
{
    private readonly GL gl;
    private readonly uint corners, triangles, array;
    private int[] firsts = [0];
    private int version = -1, stride, indicesEach = 3;
    private uint posed;
    private MeshStretches? stretches;
    private (int Parts, VertexAttribPointerType Type, int Offset)[] layout = [];

    private MeshBuffer(GL gl)
    {
        this.gl = gl;
        array = gl.GenVertexArray();
        corners = gl.GenBuffer();
        triangles = gl.GenBuffer();
    }

    public int Parts { get; private set; }

    private bool WideIndices { get; set; }

    private PrimitiveType Shape => indicesEach == 1 ? PrimitiveType.Points : PrimitiveType.Triangles;

    /// <summary>Returns the buffers of a mesh, brought up to date.</summary>
    public static MeshBuffer Of(GL gl, Mesh mesh)
    {
        if (mesh.DeviceData is not MeshBuffer buffer) mesh.DeviceData = buffer = new(gl);
        if (buffer.version == mesh.Version) return buffer;
        using var timing = Profiler.Section(Profiler.Upload);
        buffer.Take(mesh);
        return buffer;
    }

    public int Triangles(int part, bool coarse = false)
    {
        part = Row(part, coarse);
        return (firsts[part + 1] - firsts[part]) / indicesEach;
    }

    /// <summary>Binds this mesh's vertices for drawing.</summary>
    public void Bind() => gl.BindVertexArray(array);

    public void Draw(int part, bool coarse = false)
    {
        part = Row(part, coarse);
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        gl.DrawElements(Shape, (uint)(firsts[part + 1] - firsts[part]), type, (void*)(firsts[part] * size));
    }

    /// <summary>Draws the visible stretches of a part, and returns how many triangles they have.</summary>
    /// <param name="seen">The camera's view, in the mesh's own space.</param>
    /// <param name="eye">The camera's position, in the same space.</param>
    public int DrawVisible(int part, in Frustum seen, Vector3 eye, float reach)
    {
        if (stretches is null)
        {
            Draw(part);
            return Triangles(part);
        }
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        var triangles = stretches.Find(part, firsts[part], firsts[part + 1], size, seen, eye, reach);
        fixed (uint* counts = stretches.Counts)
        fixed (nint* places = stretches.Firsts)
            if (stretches.Found > 0)
                gl.MultiDrawElements(Shape, counts, type, (void**)places, (uint)stretches.Found);
        return triangles;
    }

    /// <summary>Binds this mesh's vertices with the positions and normals of a posed body.</summary>
    public void BindPosed(uint buffer, int at)
    {
        if (posed == 0)
        {
            posed = gl.GenVertexArray();
            gl.BindVertexArray(posed);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, triangles);
            Describe();
        }
        gl.BindVertexArray(posed);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.EnableVertexAttribArray(0);
        gl.EnableVertexAttribArray(1);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, (uint)sizeof(PosedPoint), (void*)at);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, true, (uint)sizeof(PosedPoint), (void*)(at + 12));
    }

    /// <summary>Draws one copy for each matrix in a buffer.</summary>
    public void DrawInstances(int part, int count, uint buffer, int at, bool coarse = false)
    {
        part = Row(part, coarse);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(8 + i);
            gl.VertexAttribPointer(8 + i, 4, VertexAttribPointerType.Float, false, 64, (void*)(at + i * 16));
            gl.VertexAttribDivisor(8 + i, 1);
        }
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        gl.DrawElementsInstanced(
            Shape, (uint)(firsts[part + 1] - firsts[part]), type, (void*)(firsts[part] * size), (uint)count);
        for (uint i = 0; i < 4; i++) gl.DisableVertexAttribArray(8 + i);
    }

    protected override void Free()
    {
        DeletionQueue.Add(DeletionKind.VertexArray, array);
        if (posed != 0) DeletionQueue.Add(DeletionKind.VertexArray, posed);
        DeletionQueue.Add(DeletionKind.Buffer, corners);
        DeletionQueue.Add(DeletionKind.Buffer, triangles);
    }

    /// <summary>Returns the row of a part's indices; the coarse triangles of all parts follow the others.</summary>
    private int Row(int part, bool coarse) => coarse && firsts.Length > Parts + 1 ? Parts + part : part;

    private static int Parted(Vector4[] values)
    {
        var parts = values.Length == 0 ? 0 : 2;
        foreach (var value in values)
            if (value.W != 0) return 4;
            else if (value.Z != 0) parts = 3;
        return parts;
    }

    private void Take(Mesh mesh)
    {
        (version, indicesEach) = (mesh.Version, mesh.IndicesEach);
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        Pack(mesh);
        Parts = mesh.Parts.Length;
        var rows = Parts + mesh.CoarseIndices.Length;
        if (firsts.Length != rows + 1) firsts = new int[rows + 1];
        for (var i = 0; i < rows; i++) firsts[i + 1] = firsts[i] + (i < Parts ? mesh.Parts[i] : mesh.CoarseIndices[i - Parts]).Length;
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, triangles);
        WideIndices = mesh.Positions.Length > ushort.MaxValue + 1;
        stretches = MeshStretches.Of(mesh);
        if (WideIndices) Join<int>(mesh, static index => index);
        else Join<ushort>(mesh, static index => (ushort)index);
        if (!mesh.Readable) mesh.DropPoints();
    }

    private void Join<T>(Mesh mesh, Func<int, T> narrowed)
        where T : unmanaged
    {
        var all = new T[firsts[^1]];
        var at = 0;
        foreach (var part in mesh.Parts)
            foreach (var index in part) all[at++] = narrowed(index);
        foreach (var part in mesh.CoarseIndices)
            foreach (var index in part) all[at++] = narrowed(index);
        gl.BufferData<T>(BufferTargetARB.ElementArrayBuffer, all, BufferUsageARB.StaticDraw);
    }

    private void Pack(Mesh mesh)
    {
        var count = mesh.Positions.Length;
        var bright = mesh.Colours.Any(static colour => colour.X > 1 || colour.Y > 1 || colour.Z > 1 || colour.W > 1);
        int first = Parted(mesh.Uv0), second = Parted(mesh.Uv1), third = Parted(mesh.Uv2);
        var colour = 12 + (mesh.Normals.Length + mesh.ShaderValues.Length > 0 ? 4 : 0);
        var uvs = colour + (mesh.Colours.Length == 0 ? 0 : bright ? 8 : 4);
        var stride = uvs + (first + second + third) * 4;
        var bytes = new byte[stride * count];
        for (var i = 0; i < count; i++)
        {
            var corner = bytes.AsSpan(i * stride, stride);
            MemoryMarshal.Write(corner, mesh.Positions[i]);
            if (colour > 12)
            {
                var normal = mesh.Normals.Length > 0 ? mesh.Normals[i] : Vector3.UnitY;
                corner[12] = Signed(normal.X);
                corner[13] = Signed(normal.Y);
                corner[14] = Signed(normal.Z);
                corner[15] = mesh.ShaderValues.Length > 0 ? Signed(mesh.ShaderValues[i]) : (byte)0;
            }
            if (bright)
                for (var part = 0; part < 4; part++)
                    MemoryMarshal.Write(corner[(colour + part * 2)..], (Half)mesh.Colours[i][part]);
            else if (mesh.Colours.Length > 0)
                MemoryMarshal.Write(corner[colour..], ((Numerics.Colour)mesh.Colours[i]).Packed());
            Write(corner[uvs..], mesh.Uv0, i, first);
            Write(corner[(uvs + first * 4)..], mesh.Uv1, i, second);
            Write(corner[(uvs + (first + second) * 4)..], mesh.Uv2, i, third);
        }
        gl.BufferData<byte>(BufferTargetARB.ArrayBuffer, bytes, BufferUsageARB.StaticDraw);
        this.stride = stride;
        layout =
        [
            (3, VertexAttribPointerType.Float, 0), (colour > 12 ? 4 : 0, VertexAttribPointerType.Byte, 12),
            (uvs > colour ? 4 : 0, bright ? VertexAttribPointerType.HalfFloat : VertexAttribPointerType.UnsignedByte, colour),
            (first, VertexAttribPointerType.Float, uvs), (second, VertexAttribPointerType.Float, uvs + first * 4),
            (third, VertexAttribPointerType.Float, uvs + (first + second) * 4),
        ];
        Describe();

        static byte Signed(float value) => (byte)(sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);

        static void Write(Span<byte> into, Vector4[] values, int at, int parts)
        {
            for (var part = 0; part < parts; part++) MemoryMarshal.Write(into[(part * 4)..], values[at][part]);
        }
    }

    /// <summary>Describes the layout of the vertices to the bound vertex array.</summary>
    private void Describe()
    {
        for (uint place = 0; place < layout.Length; place++)
        {
            var (parts, type, offset) = layout[place];
            if (parts == 0) continue;
            var packed = type is VertexAttribPointerType.Byte or VertexAttribPointerType.UnsignedByte;
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, parts, type, packed, (uint)stride, (void*)offset);
        }
    }
}
