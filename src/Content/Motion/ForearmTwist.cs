using System.Numerics;
using Content.Rigging;
using static System.MathF;

namespace Content.Motion;

/// <summary>Keeps elbows from staying wrung after blows that carry the hand round further than a forearm can follow.</summary>
internal static class ForearmTwist
{
    /// <summary>
    /// Radians of twist at the end of a clip up to which a forearm stays as it is. Half a turn back would only twist it further.
    /// </summary>
    private const float MostAtEnd = PI / 2;

    /// <summary>
    /// Radians of twist at which a forearm turns back. The hand would leap if that happened while two clips are mixed, but blows reach this
    /// twist only after they have faded in.
    /// </summary>
    private const float TurningPoint = 133 * PI / 180;

    /// <summary>Number of frames in which it turns back.</summary>
    private const int TurnFrames = 4;

    /// <summary>Turns back by half a turn each forearm that a clip would leave twisted. Hands keep their places and directions.</summary>
    public static void Unwind(Skeleton body, Pose[] poses)
    {
        foreach (var right in new[] { false, true })
        {
            int foreArm = (int)Skeleton.Of(Bone.LeftForeArm, right), hand = (int)Skeleton.Of(Bone.LeftHand, right);
            var axis = body.Grip(right).Edge;
            var turnsAt = Array.FindIndex(poses, pose => Abs(Twist(pose)) > TurningPoint);
            if (turnsAt < 0 || Abs(Twist(poses[^1])) <= MostAtEnd) continue;
            var halfTurn = -Sign(Twist(poses[turnsAt])) * PI;
            for (var i = Math.Max(turnsAt - TurnFrames / 2, 0); i < poses.Length; i++)
            {
                var share = Min((float)(i - turnsAt) / TurnFrames + .5f, 1);
                var back = Quaternion.CreateFromAxisAngle(axis, share * halfTurn);
                poses[i].Rotations[foreArm] *= back;
                poses[i].Rotations[hand] = Quaternion.Conjugate(back) * poses[i].Rotations[hand];
            }

            float Twist(Pose pose)
            {
                var rotation = pose.Rotations[foreArm];
                return IEEERemainder(2 * Atan2(Vector3.Dot(new(rotation.X, rotation.Y, rotation.Z), axis), rotation.W), Tau);
            }
        }
    }
}
