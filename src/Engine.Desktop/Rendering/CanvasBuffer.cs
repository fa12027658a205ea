using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>An interface's vertices and indices in OpenGL buffers.</summary>
internal sealed unsafe class CanvasBuffer : DeviceResource
{
    private readonly GL gl;
    private readonly StreamBuffer corners, joints;
    private readonly uint array;
    private int version = -1;

    public CanvasBuffer(GL gl)
    {
        this.gl = gl;
        array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        (corners, joints) = (new(gl, BufferTargetARB.ArrayBuffer), new(gl, BufferTargetARB.ElementArrayBuffer));
        corners.Begin(0);
        joints.Begin(0);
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
        gl.BindVertexArray(array);
        if (version == canvas.Version) return;
        version = canvas.Version;
        corners.Fill(canvas.Vertices);
        joints.Fill(canvas.Indices);
    }

    protected override void Free()
    {
        DeletionQueue.Add(DeletionKind.VertexArray, array);
        DeletionQueue.Add(DeletionKind.Buffer, corners.Name);
        DeletionQueue.Add(DeletionKind.Buffer, joints.Name);
    }
}
