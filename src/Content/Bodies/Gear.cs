using System.Numerics;
using Content.Rigging;
using Engine;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>
/// A thing that a body carries as an object of its own, so that it can burn, be hidden or thrown. Its mesh has the fist at the
/// origin, z where it points and x where its edge is turned.
/// </summary>
/// <param name="Position">Where it is, as its bone sees it.</param>
/// <param name="Marks">Named places on it. If its mesh is skinned, they move it: the thing itself is the first bone.</param>
public sealed record Gear(
    string Name, Bone Bone, Mesh Mesh, Vector3 Position, Quaternion Rotation, (string Name, Vector3 Place)[] Marks)
{
    /// <summary>Whether it waits for the game to show it.</summary>
    public bool Hidden { get; init; }

    /// <summary>Puts it into a hand. Its surface gets its own name, by which rage and magic find it.</summary>
    public Renderer Hang(Transform bone, Material surface)
    {
        SceneObject thing = new(Name, bone);
        thing.Transform.LocalPosition = Position;
        thing.Transform.LocalRotation = Rotation;
        var marks = Array.ConvertAll(Marks, mark =>
        {
            var place = new SceneObject(mark.Name, thing.Transform).Transform;
            place.LocalPosition = mark.Place;
            return place;
        });
        Renderer shown;
        if (Mesh.Weights.Length > 0)
        {
            var bending = thing.Add<SkinnedMeshRenderer>();
            (bending.Mesh, bending.Bones) = (Mesh, [thing.Transform, .. marks]);
            shown = bending;
        }
        else
        {
            var stiff = thing.Add<MeshRenderer>();
            stiff.Mesh = Mesh;
            shown = stiff;
        }
        shown.Material = new(surface) { Name = Name };
        shown.Enabled = !Hidden;
        return shown;
    }
}
