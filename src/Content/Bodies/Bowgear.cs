using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;
using Engine;
using Engine.Graphics;

namespace Content.Bodies;

/// <summary>
/// The archer's bow and arrow, which are objects of their own. Their places are relative to the bone of the hand that holds them.
/// </summary>
public sealed class Bowgear
{
    private static readonly Lazy<Bowgear> Shared = new(static () => new());

    private Bowgear()
    {
        Skeleton archer = new(Roster.Archer);
        var size = Roster.Archer.Size;
        Matrix4x4 grip = Grip(archer, right: false), nock = Grip(archer, right: true);
        Vector3 FromHand(Vector3 place, Matrix4x4 hold) => Vector3.Transform(place, hold) * size;
        // The string is tied to the last point but one of each limb.
        var tip = Arms.BowLimb[^2].Point;
        UpperTip = FromHand(tip, grip);
        LowerTip = FromHand(tip with { Z = -tip.Z }, grip);
        Rest = FromHand(new(0, .04f, .05f), grip);
        Nock = FromHand(default, nock);
        var up = Vector3.Normalize(new Vector3(-.50f, .86f, .05f));
        SlungAt = new Vector3(-.01f, -.02f, -.235f) * size;
        SlungTurn = PoseSolver.Facing(up, -Vector3.UnitZ) * Quaternion.Conjugate(Quaternion.CreateFromRotationMatrix(grip));
        Bow = DiskCache.Get(() => BodyBuilder.MakeTool(Arms.Bow with { MeshRotation = grip }, size));
        Arrow = DiskCache.Get(() => BodyBuilder.MakeTool(Arms.Arrow, size));
    }

    public static Bowgear Archer => Shared.Value;

    public Mesh Bow { get; }

    /// <summary>The arrow's mesh, which lies along z with its nock at the origin.</summary>
    public Mesh Arrow { get; }

    /// <summary>Where the string is tied to the upper end of the bow, and to the lower one.</summary>
    public Vector3 UpperTip { get; }
    public Vector3 LowerTip { get; }

    /// <summary>Where an arrow lies on the bow, beside the grip.</summary>
    public Vector3 Rest { get; }

    /// <summary>Where the right hand holds an arrow's nock.</summary>
    public Vector3 Nock { get; }

    /// <summary>How the bow hangs on the back, relative to the chest's bone: from the right hip over the left shoulder.</summary>
    public Vector3 SlungAt { get; }

    public Quaternion SlungTurn { get; }

    private static Matrix4x4 Grip(Skeleton body, bool right)
    {
        var place = Hands.Place(body, right);
        place.Translation -= body[Skeleton.Of(Bone.LeftHand, right)];
        return place;
    }
}
