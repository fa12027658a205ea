using System.Numerics;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Siege;

/// <summary>
/// Weapon on a tower. It shoots along the z axis of its object, which the caller turns towards the target. The caller also tells it how
/// far a shot has got.
/// </summary>
public abstract class SiegeWeapon : Component
{
    public abstract ArtilleryMechanism Mechanism { get; }

    /// <summary>Place of the loaded missile, from which it is shot.</summary>
    public abstract Transform ReleasePoint { get; }

    /// <summary>Share of the reloading time after which the next missile lies in place.</summary>
    protected abstract float LoadedShare { get; }

    /// <summary>Poses the weapon for a moment of a shot.</summary>
    /// <param name="elapsed">Seconds since the shot began.</param>
    /// <param name="cycle">Seconds that the shot takes, including reloading.</param>
    public void Pose(float elapsed, float cycle)
    {
        var release = ArtilleryMotion.ReleaseTime(Mechanism);
        // The missile is still visible in the frame in which it is shot.
        ReleasePoint.Owner.SetActive(elapsed <= release || ArtilleryMotion.Reload(elapsed, release, cycle) >= LoadedShare);
        Bend(elapsed, cycle);
    }

    /// <summary>Poses the weapon loaded and ready.</summary>
    public void Rest()
    {
        Ready();
        ReleasePoint.Owner.SetActive(true);
    }

    /// <summary>Creates the weapon's parts once it stands on its mount.</summary>
    internal abstract void Assemble();

    /// <summary>Poses the weapon's parts for a moment of a shot.</summary>
    protected abstract void Bend(float elapsed, float cycle);

    /// <summary>Poses the weapon's parts as if it were loaded.</summary>
    protected abstract void Ready();

    protected override void OnStart() => Rest();

    /// <summary>Adds a moving part with its mesh.</summary>
    private protected static Transform Part(Mesh mesh, Transform under, Vector3 at) => under.Show(mesh, Model.Solid, at).Transform;
}
