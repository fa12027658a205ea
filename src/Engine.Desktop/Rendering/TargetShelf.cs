using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Pictures to draw into before they are finished. The last few sizes are kept.</summary>
internal sealed class TargetShelf(GL gl)
{
    private const int Places = 3;
    private readonly List<TargetBuffer> kept = [];

    public TargetBuffer Take(int width, int height)
    {
        for (var i = 0; i < kept.Count; i++)
        {
            var found = kept[i];
            if (found.Width != width || found.Height != height) continue;
            kept.RemoveAt(i);
            kept.Add(found);
            return found;
        }
        if (kept.Count == Places)
        {
            kept[0].Dispose();
            kept.RemoveAt(0);
        }
        TargetBuffer made = new(gl, width, height);
        kept.Add(made);
        return made;
    }
}
