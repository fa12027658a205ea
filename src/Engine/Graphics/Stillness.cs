using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Remembers where something last was: what stands still for a while keeps its shadow from frame to frame.</summary>
internal sealed class Stillness
{
    private Matrix4x4 place;
    private Mesh? mesh;
    private int version;

    /// <summary>The box around it when it last moved.</summary>
    public Bounds Bounds { get; private set; }

    public bool IsKnown => mesh is not null;

    /// <summary>The last frame in which it was somewhere else than before.</summary>
    public int LastMoved { get; set; } = int.MinValue / 2;

    /// <summary>Which look at everything it was last part of.</summary>
    public int LastChecked { get; set; }

    /// <summary>Whether its shadow is among those that are kept.</summary>
    public bool IsKept { get; set; }

    /// <summary>Takes note of its present place and says whether it was elsewhere before.</summary>
    public bool HasMoved(MeshRenderer thing)
    {
        var now = thing.Transform.ToWorld;
        if (now == place && ReferenceEquals(mesh, thing.Mesh) && version == thing.Mesh!.Version) return false;
        (place, mesh, version) = (now, thing.Mesh, thing.Mesh!.Version);
        Bounds = thing.Bounds;
        return true;
    }
}
