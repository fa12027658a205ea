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
        ReadOnlySpan<(uint Place, int Parts, int Offset)> layout = [(0, 2, 0), (2, 4, 8), (3, 2, 12), (4, 4, 20)];
        foreach (var (place, parts, offset) in layout)
        {
            var packed = place == 2;
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(
                place, parts, packed ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float, packed,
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
