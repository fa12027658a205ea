using System.Numerics;
using Content.Armies.BakedPoses;
using Content.Bodies;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Armies.Figures;

/// <summary>
/// A bow with its string and an arrow, which follow the hand that draws. They hang on the body's last three bones, so the bow can also
/// lie beside the archer who dropped it.
/// </summary>
public static class Archery
{
    /// <summary>Share of the attack after which the next arrow lies on the string.</summary>
    private const float NockShare = .84f;

    private static readonly Vector3 Tip = Arms.BowLimb[^2].Point;

    public static Blueprint WithBow(this Blueprint plan)
    {
        var body = plan.Skeleton;
        body.Hold(right: false, Arms.Bow.Reach);
        var bow = Hands.Place(body, right: false);
        Vector3 upper = Vector3.Transform(Tip, bow), lower = Vector3.Transform(Tip with { Z = -Tip.Z }, bow);
        var middle = (upper + lower) / 2;
        Bone nock = Hang(middle), arrow = Hang(middle), held = Hang(middle);
        plan.Carried.Add((Arms.Bow, held, bow));
        return plan.Add(
            new Piece(() => Loft.Rod(sides: 3, (upper, .005f), (middle, .006f), (lower, .005f)), Dyes.Bone,
                point => Influences.Only(Vector3.DistanceSquared(point, middle) < .01f ? nock : held)),
            new Piece(() => Loft.Rod(3, (Vector3.UnitY, .010f), (new(0, 1, .86f), .008f), (new(0, 1, .95f), .002f)),
                Dyes.Wood, Bindings.Rigid(arrow)),
            new Piece(() => Arms.Feathers(from: .02f, to: .17f, width: .042f).Moved(Matrix4x4.CreateTranslation(Vector3.UnitY)),
                Dyes.Hex(0xf0e4c8), Bindings.Rigid(arrow)));

        // Adds a bone in the form of a strand with one link.
        Bone Hang(Vector3 at) =>
            (Bone)body.AddStrand(new(Bone.LeftHand, [at, at - new Vector3(0, .1f, 0)], Vector3.UnitZ, ClothPhysics.Leather, []));
    }

    /// <summary>Places bow, string and arrow at a moment of an act, after all other bones have been placed.</summary>
    public static void Draw(FighterAct act, float share, Skeleton body, Span<Matrix4x4> skin)
    {
        share -= MathF.Floor(share);
        var restingString = Hands.PlaceOf(body, right: false, Tip with { Z = 0 });
        var drawingHand = Vector3.Transform(Hands.PlaceOf(body, right: true), skin[(int)Bone.RightHand]);
        // The last three bones are the string's middle, the arrow and the bow.
        skin[^1] = act == FighterAct.Fall ? Dropped(body, skin[(int)Bone.LeftHand], share) : skin[(int)Bone.LeftHand];
        var slackString = Vector3.Transform(restingString, skin[^1]);
        var isDrawn = act == FighterAct.Shoot && share is < AnimationScripts.HitShare or > NockShare;
        skin[^3] = Matrix4x4.CreateTranslation((isDrawn ? drawingHand : slackString) - restingString);

        var arrowRest = Vector3.Transform(Hands.PlaceOf(body, right: false, new(0, .04f, .05f)), skin[(int)Bone.LeftHand]);
        // The arrow is modelled a metre above the ground. While none lies on the string, it shrinks out of sight.
        var place = Matrix4x4.CreateTranslation(0, -body.Size, 0) * Matrix4x4.CreateScale(isDrawn ? 1 : .001f)
            * Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(arrowRest - drawingHand, Vector3.UnitY));
        place.Translation += isDrawn ? drawingHand : arrowRest;
        skin[^2] = place;
    }

    /// <summary>Returns where the bow is while it falls from the hand and comes to lie flat on the ground.</summary>
    private static Matrix4x4 Dropped(Skeleton body, Matrix4x4 hand, float share)
    {
        var fallen = Smooth.Step(.12f, .40f, share);
        var grip = Hands.Place(new(body.Build), right: false);
        grip.Translation *= body.Size;
        var held = grip * hand;
        Vector3 along = new(held.M31 + .001f, 0, held.M33), at = held.Translation;
        var lies = PoseSolver.Facing(along, Vector3.Cross(Vector3.UnitY, along));
        var place = Matrix4x4.CreateFromQuaternion(Quaternion.Slerp(Quaternion.CreateFromRotationMatrix(held), lies, fallen));
        place.Translation = at with { Y = float.Lerp(at.Y, .04f, fallen) };
        Matrix4x4.Invert(grip, out var toGrip);
        return toGrip * place;
    }
}
