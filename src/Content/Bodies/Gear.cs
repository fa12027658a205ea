using System.Numerics;
using Content.Rigging;
using Engine;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>
/// A thing that a body carries as an object of its own, so that it can burn, be hidden or exchanged. A weapon's mesh has the fist
/// at the origin, z where it points and x where its edge is turned.
/// </summary>
/// <param name="Position">Where it is, as its bone sees it.</param>
public sealed record Gear(string Name, Bone Bone, Mesh Mesh, Vector3 Position, Quaternion Rotation)
{
    /// <summary>Puts it on its bone. Its surface gets its own name, by which rage and magic find it.</summary>
    public MeshRenderer Hang(Transform bone, Material surface)
    {
        var shown = new SceneObject(Name, bone).Add<MeshRenderer>();
        (shown.Transform.LocalPosition, shown.Transform.LocalRotation) = (Position, Rotation);
        (shown.Mesh, shown.Material) = (Mesh, new(surface) { Name = Name });
        // A blade is thinner than the grain of shadows and would only flicker in its own.
        shown.TakesShadows = Math.Min(Mesh.Bounds.Size.X, Mesh.Bounds.Size.Y) > .1f;
        return shown;
    }
}
