using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine;

namespace Content.Strongholds.Siege;

/// <summary>
/// A tower's engine. It shoots along the z axis of its object, which whoever aims it turns; he also knows how far a shot has got and
/// has it stand as it does then.
/// </summary>
public abstract class Weapon : Component
{
    public abstract ArtilleryMechanism Mechanism { get; }

    /// <summary>Where the missile lies, and from where it leaves.</summary>
    public abstract Transform ReleasePoint { get; }

    /// <summary>From when on the next missile lies there again, as a share of reloading.</summary>
    protected abstract float LaidInAt { get; }

    /// <summary>Poses it for a moment of a shot.</summary>
    /// <param name="elapsed">Seconds since the shot began.</param>
    /// <param name="cycle">Seconds that it takes, with reloading.</param>
    public void Pose(float elapsed, float cycle)
    {
        var release = ArtilleryMotion.ReleaseTime(Mechanism);
        // The missile is still seen in the picture in which it leaves.
        ReleasePoint.Owner.SetActive(elapsed <= release || ArtilleryMotion.Reload(elapsed, release, cycle) >= LaidInAt);
        Bend(elapsed, cycle);
    }

    /// <summary>Loaded and ready.</summary>
    public void Rest()
    {
        Ready();
        ReleasePoint.Owner.SetActive(true);
    }

    /// <summary>Puts its parts together, as soon as it stands on its mount.</summary>
    internal abstract void Assemble();

    protected abstract void Bend(float elapsed, float cycle);

    protected abstract void Ready();

    protected override void OnStart() => Rest();

    /// <summary>A moving part with its mesh.</summary>
    private protected static Transform Part(string name, Shape shape, Transform under, Vector3 at) =>
        under.Show(shape.ToMesh(name), Model.Solid, at).Transform;
}
