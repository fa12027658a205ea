using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

/// <summary>The plan of a body: a skeleton, the pieces that hang on it and the tools that it carries, all before its size is applied.</summary>
public sealed class Blueprint(string name, Physique build)
{
    public string Name { get; } = name;

    public Skeleton Skeleton { get; } = new(build);

    public List<Piece> Pieces { get; } = [];

    public List<(Tool Tool, Bone Hand, Matrix4x4 Place)> Carried { get; } = [];

    public Blueprint Add(params IEnumerable<Piece> pieces)
    {
        Pieces.AddRange(pieces);
        return this;
    }

    /// <summary>Puts a tool into a fist.</summary>
    public Blueprint Hold(bool right, Tool tool)
    {
        Skeleton.Hold(right, tool.Reach);
        Carried.Add((tool, Skeleton.Of(Bone.LeftHand, right), Hands.Place(Skeleton, right)));
        return this;
    }

    /// <summary>Straps a shield to the left forearm.</summary>
    public Blueprint Strap(Tool shield)
    {
        Vector3 elbow = Skeleton[Bone.LeftForeArm], wrist = Skeleton[Bone.LeftHand];
        var outwards = Vector3.Normalize(Vector3.Cross(wrist - elbow, Vector3.UnitZ));
        var place = Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(outwards, wrist - elbow));
        place.Translation = (elbow + wrist) / 2 + outwards * (.095f * Skeleton.Build.Girth);
        Carried.Add((shield, Bone.LeftForeArm, place));
        return this;
    }
}
