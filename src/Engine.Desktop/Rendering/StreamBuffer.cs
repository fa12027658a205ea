using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>An OpenGL buffer that is filled anew for every picture.</summary>
internal sealed unsafe class StreamBuffer(GL gl, BufferTargetARB target)
{
    private nuint size;

    public uint Name { get; } = gl.GenBuffer();

    /// <summary>Starts over with room for a number of bytes. Memory that the last picture still reads stays untouched.</summary>
    public void Begin(int bytes)
    {
        gl.BindBuffer(target, Name);
        size = Math.Max(size, (nuint)bytes);
        gl.BufferData(target, size, null, BufferUsageARB.StreamDraw);
    }

    /// <summary>Writes values from a byte of the buffer on, within the room that <see cref="Begin"/> made.</summary>
    public void Write<T>(int offset, ReadOnlySpan<T> content)
        where T : unmanaged
    {
        fixed (T* first = content) gl.BufferSubData(target, offset, (nuint)(content.Length * sizeof(T)), first);
    }

    /// <summary>Replaces the whole content.</summary>
    public void Fill<T>(ReadOnlySpan<T> content)
        where T : unmanaged
    {
        Begin(content.Length * sizeof(T));
        Write(0, content);
    }
}
