using System.Numerics;
using Content.Shaders;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>
/// The ring around a tower's foot: three arcs for its garrison and a line for its health. It always faces the eye.
/// </summary>
public sealed class FoundationRing : Component
{
    private static readonly PropertyId GarrisonId = "_Garrison", HealthId = "_Health";

    private static readonly Mesh Footprint = new("Foundation status footprint")
    {
        Positions = [new(-.5f, 0, -.5f), new(.5f, 0, -.5f), new(.5f, 0, .5f), new(-.5f, 0, .5f)], Triangles = [0, 1, 2, 0, 2, 3],
            Bounds = new(new(-.5f, 0, -.5f), new(.5f, 0, .5f)),
    };

    private static Material? material;

    private readonly ValueBlock values = new();
    private MeshRenderer surface = null!;

    /// <summary>Builders, archers and swordsmen, each 0 to 1, or -1 when none is wanted.</summary>
    public Vector3? Garrison { get; set; }

    public float? Health { get; set; }

    protected override void OnCreate()
    {
        surface = Add<MeshRenderer>();
        (surface.Mesh, surface.Material) = (Footprint,
            material ??= new(ContentShaders.Find("FoundationStatus"), "Foundation status"));
        (surface.Shadows, surface.TakesShadows) = (ShadowMode.Off, false);
    }

    protected override void OnLateUpdate()
    {
        surface.Enabled = Garrison is not null || Health is not null;
        var camera = Camera.Main;
        if (!surface.Enabled || camera == null) return;
        Transform.Rotation = Turns.Look(camera.Transform.Forward with { Y = 0 });
        values.Set(GarrisonId, new Vector4(Garrison ?? default, Garrison is null ? 0 : 1));
        values.Set(HealthId, new Vector4(Health ?? 1, Health is null ? 0 : 1, 0, 0));
        surface.Write(values);
    }
}
