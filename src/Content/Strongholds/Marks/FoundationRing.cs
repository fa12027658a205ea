using System.Numerics;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>Ring around a tower's foot: an arc for each trade of its garrison and a line for its health. It always faces the camera.</summary>
public sealed class FoundationRing : Component
{
    private static readonly PropertyId Arcs = "_Arcs";
    private static Material? material;

    private GroundMark mark = null!;

    /// <summary>
    /// The colour of each trade and, as its last number, how far the tower has such people: from 0 to 1, or -1 if it needs none. Only one ring
    /// at a time can show them; null for all others.
    /// </summary>
    public Vector4[]? Garrison { get; set; }

    /// <summary>Share of the tower's health that is left, or null to show none.</summary>
    public float? Health { get; set; }

    /// <summary>Metres by which the ring counts as nearer to the eye than it is, so that no hummock within it hides it.</summary>
    public float Lift { get; set; }

    /// <summary>Returns how far to the right and to the back the middle of an arc lies on a ring with a radius of 1.</summary>
    public static Vector2 MiddleOf(int arc, int count)
    {
        var (sine, cosine) = MathF.SinCos(MathF.Tau * (arc + .5f) / count);
        return new(-sine, cosine);
    }

    protected override void OnCreate() =>
        mark = GroundMark.Lay(Owner, material ??= new(ContentShaders.Find("FoundationStatus"), "Foundation status"));

    protected override void OnLateUpdate()
    {
        mark.Enabled = Garrison is not null || Health is not null;
        if (!mark.Enabled || Camera.Main.OrNull() is not { } camera) return;
        Transform.Rotation = Rotations.Look(camera.Transform.Forward with { Y = 0 });
        if (Garrison is not null) material!.Set(Arcs, Garrison);
        mark.ShaderValues = new(Garrison?.Length ?? 0, Health ?? -1, Lift, 0);
    }
}
