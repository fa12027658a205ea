using System.Numerics;
using Content.Rigging;
using Engine;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>
/// A thing that a body carries as an object of its own, so that it can burn, be hidden or exchanged. In a weapon's mesh the fist is at
/// the origin, the weapon points along z and its edge is turned to x.
/// </summary>
/// <param name="Position">Its place relative to its bone.</param>
public sealed record Gear(string Name, Bone Bone, Mesh Mesh, Vector3 Position, Quaternion Rotation)
{
    /// <summary>Creates the thing on its bone. Its material has its own name, by which effects such as rage and magic find it.</summary>
    public MeshRenderer AttachTo(Transform bone, Material surface)
    {
        var shown = new SceneObject(Name, bone).Add<MeshRenderer>();
        (shown.Transform.LocalPosition, shown.Transform.LocalRotation) = (Position, Rotation);
        (shown.Mesh, shown.Material) = (Mesh, new(surface) { Name = Name });
        // A blade is thinner than a pixel of the shadow map, so its own shadow would only flicker on it.
        shown.TakesShadows = Math.Min(Mesh.Bounds.Size.X, Mesh.Bounds.Size.Y) > .1f;
        return shown;
    }
}
