using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>A mesh in OpenGL buffers.</summary>
internal sealed unsafe class MeshBuffer : DeviceResource
{
    /// <summary>Number of the first of four vertex attributes that hold the matrix of an instance.</summary>
    private const uint InstanceMatrix = 8;

    /// <summary>Meshes for <see cref="UploadNew"/>.</summary>
    private static readonly List<Mesh> New = [];

    private readonly GL gl;
    private readonly uint vertexBuffer, indexBuffer, vertexArray;

    /// <summary>First index of each <see cref="RowOf">row</see>, and the end of the last.</summary>
    private int[] rowStarts = [0];

    private int version = -1, stride, indicesEach = 3;
    private uint posedArray;
    private MeshStretches? stretches;

    /// <summary>Numbers, type and first byte of each vertex attribute; one without numbers is left out.</summary>
    private (int Parts, VertexAttribPointerType Type, int Offset)[] layout = [];

    /// <summary>Vertex arrays that also read the matrices of copies, and the buffers from whose start they read them.</summary>
    private readonly List<(uint Copies, uint Array)> instancedArrays = [];

    private MeshBuffer(GL gl)
    {
        this.gl = gl;
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
    }

    /// <summary>
    /// Whether a mesh's vertex array stays as it is while copies are drawn, since each call names the first matrix that it needs. Only for software
    /// renderers, which compile a shader again once that array has changed a few times. There single things are drawn as copies, too: then
    /// most shaders need no second form.
    /// </summary>
    public static bool HasBaseInstance { get; set; }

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
        buffer.Upload(mesh, new(mesh));
        return buffer;
    }

    /// <summary>Notes a mesh that is about to be drawn, for <see cref="UploadNew"/>.</summary>
    public static void Expect(Renderer thing)
    {
        if (thing is MeshRenderer { Mesh: { } mesh } && (mesh.DeviceData as MeshBuffer)?.version != mesh.Version) New.Add(mesh);
    }

    /// <summary>
    /// Uploads the expected meshes that aren't there yet. The first picture of a scene has hundreds of them, so they are packed on all cores.
    /// </summary>
    public static void UploadNew(GL gl)
    {
        if (New.Count == 0) return;
        using var timing = Profiler.Section(Profiler.Upload);
        Mesh[] meshes = [.. New.Distinct()];
        New.Clear();
        var packed = Pack(meshes);
        for (var i = 0; i < meshes.Length; i++)
        {
            if (meshes[i].DeviceData is not MeshBuffer buffer) meshes[i].DeviceData = buffer = new(gl);
            buffer.Upload(meshes[i], packed[i]);
        }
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
    /// <param name="placement">The buffer and the index of the mesh's matrix in it, if the shader reads it from there.</param>
    public int DrawVisible(int part, in Frustum seen, Vector3 eye, float reach, (uint Buffer, int Index)? placement)
    {
        var (copies, index) = placement ?? default;
        if (stretches is null)
        {
            if (placement is not null) DrawInstances(part, 1, copies, index);
            else
            {
                Bind();
                Draw(part);
            }
            return Triangles(part);
        }
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        var drawn = stretches.Find(part, rowStarts[part], rowStarts[part + 1], size, seen, eye, reach);
        if (placement is not null)
        {
            BindWithCopies(copies);
            for (var i = 0; i < stretches.Found; i++)
                gl.DrawElementsInstancedBaseInstance(Shape, stretches.Counts[i], type, (void*)stretches.Firsts[i], 1, (uint)index);
            return drawn;
        }
        Bind();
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
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, true, (uint)sizeof(PosedPoint), (void*)(offset + PackedMesh.NormalOffset));
    }

    /// <summary>Draws one copy for each of some matrices in a buffer.</summary>
    /// <param name="first">Index of the first of these matrices.</param>
    public void DrawInstances(int part, int count, uint buffer, int first, bool coarse = false)
    {
        part = RowOf(part, coarse);
        var (type, size) = WideIndices ? (DrawElementsType.UnsignedInt, 4) : (DrawElementsType.UnsignedShort, 2);
        var indices = (uint)(rowStarts[part + 1] - rowStarts[part]);
        var start = (void*)(rowStarts[part] * size);
        if (HasBaseInstance)
        {
            BindWithCopies(buffer);
            gl.DrawElementsInstancedBaseInstance(Shape, indices, type, start, (uint)count, (uint)first);
            return;
        }
        Bind();
        DescribeCopies(buffer, first);
        gl.DrawElementsInstanced(Shape, indices, type, start, (uint)count);
        for (uint i = 0; i < 4; i++) gl.DisableVertexAttribArray(InstanceMatrix + i);
    }

    protected override void Free()
    {
        FreeInstancedArrays();
        DeletionQueue.Add(DeletionKind.VertexArray, vertexArray);
        if (posedArray != 0) DeletionQueue.Add(DeletionKind.VertexArray, posedArray);
        DeletionQueue.Add(DeletionKind.Buffer, vertexBuffer);
        DeletionQueue.Add(DeletionKind.Buffer, indexBuffer);
    }

    private static PackedMesh[] Pack(Mesh[] meshes)
    {
        var packed = new PackedMesh[meshes.Length];
        Workers.Run(meshes.Length, i => packed[i] = new(meshes[i]));
        return packed;
    }

    /// <summary>Returns the row of a part's indices; the coarse triangles of all parts follow the others.</summary>
    private int RowOf(int part, bool coarse) => coarse && rowStarts.Length > Parts + 1 ? Parts + part : part;

    private void FreeInstancedArrays()
    {
        foreach (var (_, array) in instancedArrays) DeletionQueue.Add(DeletionKind.VertexArray, array);
        instancedArrays.Clear();
    }

    private void Upload(Mesh mesh, PackedMesh packed)
    {
        FreeInstancedArrays();
        (version, indicesEach, Parts) = (mesh.Version, mesh.IndicesEach, mesh.Parts.Length);
        (stride, layout, rowStarts, stretches, WideIndices) = (packed.Stride, packed.Layout, packed.RowStarts, packed.Stretches, packed.WideIndices);
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BufferData<byte>(BufferTargetARB.ArrayBuffer, packed.Vertices, BufferUsageARB.StaticDraw);
        DescribeLayout();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        gl.BufferData<byte>(BufferTargetARB.ElementArrayBuffer, packed.Indices, BufferUsageARB.StaticDraw);
        if (!mesh.Readable) mesh.DropPoints();
    }

    /// <summary>Binds this mesh's vertices together with the matrices from the start of a buffer.</summary>
    private void BindWithCopies(uint buffer)
    {
        foreach (var (known, array) in instancedArrays)
        {
            if (known != buffer) continue;
            gl.BindVertexArray(array);
            return;
        }
        var made = gl.GenVertexArray();
        instancedArrays.Add((buffer, made));
        gl.BindVertexArray(made);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        DescribeLayout();
        DescribeCopies(buffer, 0);
    }

    /// <summary>Describes matrices in a buffer, from the first that is needed, to the bound vertex array.</summary>
    private void DescribeCopies(uint buffer, int first)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        // An attribute for each row of a matrix.
        for (uint row = 0; row < 4; row++)
        {
            gl.EnableVertexAttribArray(InstanceMatrix + row);
            gl.VertexAttribPointer(
                InstanceMatrix + row, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Matrix4x4),
                (void*)(first * sizeof(Matrix4x4) + row * sizeof(Vector4)));
            gl.VertexAttribDivisor(InstanceMatrix + row, 1);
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
