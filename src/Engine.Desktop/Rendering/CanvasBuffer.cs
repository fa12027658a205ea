using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>An interface's vertices and indices in OpenGL buffers.</summary>
internal sealed unsafe class CanvasBuffer : DeviceResource
{
    private readonly GL gl;
    private readonly StreamBuffer vertices, indices;
    private readonly uint vertexArray;
    private int version = -1;

    public CanvasBuffer(GL gl)
    {
        this.gl = gl;
        vertexArray = gl.GenVertexArray();
        gl.BindVertexArray(vertexArray);
        (vertices, indices) = (new(gl, BufferTargetARB.ArrayBuffer), new(gl, BufferTargetARB.ElementArrayBuffer));
        vertices.Begin(0);
        indices.Begin(0);
        // The fields of a CanvasVertex in their order: number of the attribute in head.glsl, count of numbers, first byte in the vertex.
        const uint Colour = 2;
        ReadOnlySpan<(uint Attribute, int Numbers, int Offset)> layout = [(0, 2, 0), (Colour, 4, 8), (3, 2, 12), (4, 4, 20)];
        foreach (var (attribute, numbers, offset) in layout)
        {
            var packed = attribute == Colour;
            gl.EnableVertexAttribArray(attribute);
            gl.VertexAttribPointer(
                attribute, numbers, packed ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float, packed,
                (uint)sizeof(CanvasVertex), (void*)offset);
        }
    }

    /// <summary>Binds this interface for drawing, and uploads its vertices if they changed.</summary>
    public void Refresh(CanvasBatch canvas)
    {
        gl.BindVertexArray(vertexArray);
        if (version == canvas.Version) return;
        version = canvas.Version;
        vertices.Fill(canvas.Vertices);
        indices.Fill(canvas.Indices);
    }

    protected override void Free()
    {
        DeletionQueue.Add(DeletionKind.VertexArray, vertexArray);
        DeletionQueue.Add(DeletionKind.Buffer, vertices.Name);
        DeletionQueue.Add(DeletionKind.Buffer, indices.Name);
    }
}
