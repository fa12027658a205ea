using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>The archer's bow and arrow, which move by themselves. Places are seen from the bone of the hand that holds them.</summary>
public sealed class Bowgear
{
    private static readonly Lazy<Bowgear> Shared = new(static () => new());

    private Bowgear()
    {
        Blueprint bow = new("Bow", Roster.Archer), arrow = new("Arrow", Roster.Archer);
        bow.Add(Hands.Hold(bow.Skeleton, right: false, Arms.Bow));
        arrow.Add(Hands.Hold(arrow.Skeleton, right: true, Arms.Arrow));
        var made = Workshop.Build([bow, arrow]);
        var (grip, nock) = (Grip(bow.Skeleton, right: false), Grip(arrow.Skeleton, right: true));
        var tip = Arms.BowLimb[^2].Point;
        (UpperTip, LowerTip) = (Vector3.Transform(tip, grip), Vector3.Transform(tip with { Z = -tip.Z }, grip));
        Rest = Vector3.Transform(new(0, .04f, .05f), grip);
        Nock = nock.Translation;
        Matrix4x4.Invert(nock, out var toArrow);
        Bow = Seen(made[0], Bone.LeftHand, Matrix4x4.Identity);
        Arrow = Seen(made[1], Bone.RightHand, toArrow);
    }

    public static Bowgear Archer => Shared.Value;

    public Mesh Bow { get; }

    /// <summary>Lies along z from its nock, which is the origin.</summary>
    public Mesh Arrow { get; }

    /// <summary>Where the string is tied, and where an arrow lies on the bow.</summary>
    public Vector3 UpperTip { get; }

    public Vector3 LowerTip { get; }

    public Vector3 Rest { get; }

    /// <summary>Where the right hand holds an arrow's nock.</summary>
    public Vector3 Nock { get; }

    private static Matrix4x4 Grip(Skeleton body, bool right)
    {
        var place = Hands.Place(body, right);
        place.Translation -= body[Skeleton.Of(Bone.LeftHand, right)];
        return place * Matrix4x4.CreateScale(body.Build.Size);
    }

    private static Mesh Seen(Body body, Bone hand, Matrix4x4 from)
    {
        var place = Matrix4x4.CreateTranslation(-body.Skeleton[hand]) * from;
        return new Mesh(body.Name)
        {
            Positions = [.. body.Skin.Positions.Select(point => Vector3.Transform(point, place))],
            Normals = [.. body.Skin.Normals.Select(normal => Vector3.Normalize(Vector3.TransformNormal(normal, place)))],
            Colours = body.Skin.Colours,
            Triangles = body.Skin.Triangles,
        }.WithBounds();
    }
}
