using System.Numerics;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>Ring around a tower's foot: three arcs for its garrison and a line for its health. It always faces the camera.</summary>
public sealed class FoundationRing : Component
{
    private static Material? material;

    private GroundMark mark = null!;

    /// <summary>How far the tower has its builders, archers and swordsmen, each from 0 to 1, or -1 if it needs none.</summary>
    public Vector3? Garrison { get; set; }

    /// <summary>Share of the tower's health that is left, or null to show none.</summary>
    public float? Health { get; set; }

    protected override void OnCreate() =>
        mark = GroundMark.Lay(Owner, material ??= new(ContentShaders.Find("FoundationStatus"), "Foundation status"));

    protected override void OnLateUpdate()
    {
        mark.Enabled = Garrison is not null || Health is not null;
        if (!mark.Enabled || Camera.Main.OrNull() is not { } camera) return;
        Transform.Rotation = Rotations.Look(camera.Transform.Forward with { Y = 0 });
        // The last number of each tells the shader whether to draw that part of the ring at all.
        mark.ShaderValues = new(Garrison ?? default, Garrison is null ? 0 : 1);
        mark.MoreShaderValues = new(Health ?? 1, Health is null ? 0 : 1);
    }
}
