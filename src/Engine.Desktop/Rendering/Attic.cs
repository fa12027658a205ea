using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>OpenGL objects that are no longer needed. Any thread may add them; the main thread deletes them.</summary>
internal static class Attic
{
    private static readonly ConcurrentQueue<(AtticKind Kind, uint Name)> Waiting = new();

    public static void Add(AtticKind kind, uint name) => Waiting.Enqueue((kind, name));

    public static void Clear(GL gl)
    {
        while (Waiting.TryDequeue(out var thing))
            switch (thing.Kind)
            {
                case AtticKind.Buffer: gl.DeleteBuffer(thing.Name); break;
                case AtticKind.VertexArray: gl.DeleteVertexArray(thing.Name); break;
                case AtticKind.Texture: gl.DeleteTexture(thing.Name); break;
                case AtticKind.Framebuffer: gl.DeleteFramebuffer(thing.Name); break;
                case AtticKind.Renderbuffer: gl.DeleteRenderbuffer(thing.Name); break;
            }
    }
}
