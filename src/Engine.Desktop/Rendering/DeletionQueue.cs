using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>OpenGL objects that are no longer needed. Any thread may add them; the main thread deletes them.</summary>
internal static class DeletionQueue
{
    private static readonly ConcurrentQueue<(DeletionKind Kind, uint Name)> Waiting = new();

    public static void Add(DeletionKind kind, uint name) => Waiting.Enqueue((kind, name));

    public static void Clear(GL gl)
    {
        while (Waiting.TryDequeue(out var deleted))
            switch (deleted.Kind)
            {
                case DeletionKind.Buffer: gl.DeleteBuffer(deleted.Name); break;
                case DeletionKind.VertexArray: gl.DeleteVertexArray(deleted.Name); break;
                case DeletionKind.Texture: gl.DeleteTexture(deleted.Name); break;
                case DeletionKind.Framebuffer: gl.DeleteFramebuffer(deleted.Name); break;
                case DeletionKind.Renderbuffer: gl.DeleteRenderbuffer(deleted.Name); break;
            }
    }
}
