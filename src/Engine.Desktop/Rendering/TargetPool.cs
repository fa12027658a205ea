using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Keeps the targets of unfinished pictures, in the last few sizes.</summary>
internal sealed class TargetPool(GL gl)
{
    private const int MaxTargets = 3;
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
        if (kept.Count == MaxTargets)
        {
            kept[0].Dispose();
            kept.RemoveAt(0);
        }
        TargetBuffer made = new(gl, width, height);
        kept.Add(made);
        return made;
    }
}
