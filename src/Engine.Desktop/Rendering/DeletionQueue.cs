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
        while (Waiting.TryDequeue(out var thing))
            switch (thing.Kind)
            {
                case DeletionKind.Buffer: gl.DeleteBuffer(thing.Name); break;
                case DeletionKind.VertexArray: gl.DeleteVertexArray(thing.Name); break;
                case DeletionKind.Texture: gl.DeleteTexture(thing.Name); break;
                case DeletionKind.Framebuffer: gl.DeleteFramebuffer(thing.Name); break;
                case DeletionKind.Renderbuffer: gl.DeleteRenderbuffer(thing.Name); break;
            }
    }
}
