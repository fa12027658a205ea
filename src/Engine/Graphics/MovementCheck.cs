using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Remembers where a mesh last was. Once the mesh has stood still for a while, its shadow is kept from frame to frame.</summary>
internal sealed class MovementCheck
{
    private Matrix4x4 place;
    private Mesh? mesh;
    private int version;

    /// <summary>The mesh's bounds when it last moved.</summary>
    public Bounds Bounds { get; private set; }

    public bool IsKnown => mesh is not null;

    /// <summary>The last frame in which the mesh had moved.</summary>
    public int LastMoved { get; set; } = int.MinValue / 2;

    /// <summary>Number of the last check that the mesh was part of.</summary>
    public int LastChecked { get; set; }

    /// <summary>Whether the mesh's shadow is among those that are kept.</summary>
    public bool IsShadowCached { get; set; }

    /// <summary>Notes the mesh's present place, and returns whether it was elsewhere before.</summary>
    public bool HasMoved(MeshRenderer thing)
    {
        var now = thing.Transform.ToWorld;
        if (now == place && ReferenceEquals(mesh, thing.Mesh) && version == thing.Mesh!.Version) return false;
        (place, mesh, version) = (now, thing.Mesh, thing.Mesh!.Version);
        Bounds = thing.Bounds;
        return true;
    }
}
