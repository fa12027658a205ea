using System.Numerics;
using static System.MathF;

namespace Content.Rigging;

/// <summary>Computes the rotations of a skeleton's bones from a stance. The same stance suits a thrall and a giant.</summary>
public static class PoseSolver
{
    /// <summary>Returns the rotations of all bones for a posture.</summary>
    public static Pose Take(this Skeleton skeleton, Posture posture)
    {
        var (pose, body) = PoseTrunk(skeleton, posture.Hips, posture.HipsTurn, posture.Back, posture.Look);
        body.PlaceArm(posture.LeftArm, right: false);
        body.PlaceArm(posture.RightArm, right: true);
        body.PlaceLeg(posture.LeftFoot, right: false);
        body.PlaceLeg(posture.RightFoot, right: true);
        if (posture.Tumble != Vector3.Zero) body.Tumble(Degrees(posture.Tumble));
        body.RestArm(right: false);
        body.RestArm(right: true);
        if (posture.Tumble != Vector3.Zero) body.Settle();
        body.ClearGround(right: false);
        body.ClearGround(right: true);
        return pose;
    }

    /// <summary>Returns how far the hips have to sink, in metres on a man of 1.8 m, until both legs reach the feet that stand.</summary>
    public static float HipDrop(this Skeleton skeleton, Posture posture)
    {
        var (_, body) = PoseTrunk(skeleton, posture.Hips, posture.HipsTurn, posture.Back, posture.Look);
        var left = posture.LeftFoot.Lift > 0 ? 0 : body.HipDrop(posture.LeftFoot, right: false);
        var right = posture.RightFoot.Lift > 0 ? 0 : body.HipDrop(posture.RightFoot, right: true);
        return Max(left, right) / skeleton.Scale;
    }

    /// <summary>Fills in what a stance leaves open: how the elbows hang, and where hands with straight wrists point.</summary>
    public static Posture Resolve(this Skeleton skeleton, Stance stance)
    {
        var (_, body) = PoseTrunk(skeleton, stance.Hips, stance.HipsTurn, stance.Back, stance.Look);
        return new(
            stance.Tumble, stance.Hips, stance.HipsTurn, stance.Back, stance.Look,
            body.Resolve(stance.LeftHand, right: false), body.Resolve(stance.RightHand, right: true),
            stance.LeftFoot, stance.RightFoot);
    }

    /// <summary>Returns the directions in which a thing in a resting hand points and turns its edge.</summary>
    public static (Vector3 Points, Vector3 Edge) Grip(this Skeleton skeleton, bool right)
    {
        var hand = Skeleton.Of(Bone.LeftHand, right);
        var edge = Vector3.Normalize(skeleton.End(hand) - skeleton[hand]);
        return (Vector3.Normalize(Vector3.UnitZ - edge * edge.Z), edge);
    }

    /// <summary>Returns the rotation that carries z to one direction, and y as near as possible to another.</summary>
    public static Quaternion Facing(Vector3 forward, Vector3 up)
    {
        var z = Vector3.Normalize(forward);
        var x = Vector3.Normalize(Vector3.Cross(up, z));
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Returns the shortest rotation from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to) =>
        Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));

    /// <summary>Returns a rotation by degrees of pitch, yaw and roll.</summary>
    public static Quaternion Degrees(Vector3 pitchYawRoll) => Quaternion.CreateFromYawPitchRoll(
        pitchYawRoll.Y * PI / 180, pitchYawRoll.X * PI / 180, pitchYawRoll.Z * PI / 180);

    /// <summary>Returns a body whose trunk and head are posed, but not yet its limbs.</summary>
    private static (Pose, PosedBody) PoseTrunk(Skeleton skeleton, Vector3 hips, Vector3 hipsTurn, Vector3 back, Vector3 look)
    {
        var pose = new Pose { HipsShift = hips * skeleton.Scale };
        var body = new PosedBody(skeleton, pose);
        body.SetWorldRotation(Bone.Hips, Degrees(hipsTurn));
        foreach (var bone in (Bone[])[Bone.Spine, Bone.Spine01, Bone.Spine02]) body.SetLocalRotation(bone, Degrees(back / 3));

        // The neck takes half of what the head turns.
        var face = Degrees(look);
        body.SetWorldRotation(Bone.NeckTwist01, Quaternion.Slerp(body.WorldRotation(Bone.Spine02), face, .5f));
        body.SetWorldRotation(Bone.Head, face);
        return (pose, body);
    }
}
