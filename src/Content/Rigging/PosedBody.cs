using System.Numerics;
using static System.MathF;

namespace Content.Rigging;

/// <summary>Body while it is being posed: computes where each bone is by now, and bends limbs so that they reach their places.</summary>
internal sealed class PosedBody(Skeleton skeleton, Pose pose)
{
    /// <summary>Most radians that a forearm can turn the hand from where a straight wrist holds it.</summary>
    private const float MostRoll = 75 * PI / 180;

    /// <summary>Returns a bone's rotation relative to the whole body.</summary>
    public Quaternion WorldRotation(Bone bone)
    {
        var rotation = pose.Rotations[(int)bone];
        for (var parent = Skeleton.Parent((int)bone); parent >= 0; parent = Skeleton.Parent(parent))
            rotation = pose.Rotations[parent] * rotation;
        return rotation;
    }

    /// <summary>Returns where a bone begins.</summary>
    public Vector3 JointPosition(Bone bone)
    {
        var parent = Skeleton.Parent((int)bone);
        return parent < 0
            ? skeleton[bone] + pose.HipsShift
            : JointPosition((Bone)parent) + Vector3.Transform(skeleton[bone] - skeleton[(Bone)parent], WorldRotation((Bone)parent));
    }

    /// <summary>Sets a bone's rotation relative to its parent.</summary>
    public void SetLocalRotation(Bone bone, Quaternion rotation) => pose.Rotations[(int)bone] = rotation;

    /// <summary>Sets a bone's rotation relative to the whole body.</summary>
    public void SetWorldRotation(Bone bone, Quaternion world)
    {
        var parent = Skeleton.Parent((int)bone);
        pose.Rotations[(int)bone] = parent < 0 ? world : Quaternion.Conjugate(WorldRotation((Bone)parent)) * world;
    }

    /// <summary>Returns how far the hips have to sink until a leg reaches the place of its foot.</summary>
    public float HipDrop(FootPlace step, bool right)
    {
        Bone thigh = Skeleton.Of(Bone.LeftUpLeg, right), leg = Skeleton.Of(Bone.LeftLeg, right);
        var foot = Skeleton.Of(Bone.LeftFoot, right);
        var (fromAnkle, length) = (JointPosition(thigh) - Ankle(step, right), (Length(thigh, leg) + Length(leg, foot)) * .99f);
        return Max(0, fromAnkle.Y - Sqrt(Max(0, length * length - fromAnkle.X * fromAnkle.X - fromAnkle.Z * fromAnkle.Z)));
    }

    /// <summary>
    /// Returns where the ankle is. A raised heel turns the foot over its ball, raised toes turn it over its heel, and both move the
    /// ankle.
    /// </summary>
    private Vector3 Ankle(FootPlace step, bool right)
    {
        var pivot = new Vector3(0, -.07f, step.Heel > 0 ? .115f : -.055f);
        var moved = Vector3.Transform(pivot, PoseSolver.Degrees(new(0, step.Yaw, 0)))
            - Vector3.Transform(pivot, PoseSolver.Degrees(new(step.Heel, step.Yaw, 0)));
        return new Vector3(0, skeleton[Skeleton.Of(Bone.LeftFoot, right)].Y, 0)
            + (new Vector3(step.X, step.Lift, step.Z) + moved) * skeleton.Scale;
    }

    /// <summary>Works out an arm from a reach: how far the elbow is swivelled, and how the hand is turned.</summary>
    public Arm Resolve(HandPlace reach, bool right)
    {
        var direction = Vector3.Normalize(reach.Direction);
        var swivel = 0f;
        if (reach.Elbow is { } elbow)
        {
            var restingElbow = ElbowWay(direction, right);
            var across = Vector3.Cross(direction, restingElbow);
            swivel = Atan2(Vector3.Dot(elbow, across), Vector3.Dot(elbow, restingElbow));
        }
        var arm = new Arm(direction, reach.Extent, swivel, Quaternion.Identity);
        var straight = PlaceArm(arm, right);
        if (reach.Points is not { } points) return arm with { Hand = straight };

        // The wrist bends the short way to where the held thing points, then turns the thing's edge as far as a forearm can.
        var grip = skeleton.Grip(right);
        points = Vector3.Normalize(points);
        var hand = PoseSolver.Between(Vector3.Transform(grip.Points, straight), points) * straight;
        if (reach.Edge is not { } edge) return arm with { Hand = hand };
        var edgeNow = Vector3.Transform(grip.Edge, hand);
        var roll = Atan2(Vector3.Dot(edge, Vector3.Cross(points, edgeNow)), Vector3.Dot(edge, edgeNow));
        return arm with { Hand = Quaternion.CreateFromAxisAngle(points, Math.Clamp(roll, -MostRoll, MostRoll)) * hand };
    }

    /// <summary>Bends an arm and turns its hand. Returns the rotation that the hand would have with a straight wrist.</summary>
    public Quaternion PlaceArm(Arm reach, bool right)
    {
        var side = right ? 1f : -1f;
        Bone shoulder = Skeleton.Of(Bone.LeftShoulder, right), arm = Skeleton.Of(Bone.LeftArm, right);
        Bone foreArm = Skeleton.Of(Bone.LeftForeArm, right), hand = Skeleton.Of(Bone.LeftHand, right);
        var direction = Vector3.Normalize(reach.Direction);

        // The collar bone follows an arm that is raised or crosses the chest part of the way, since the shoulder would tear otherwise.
        var chest = Vector3.Transform(direction, Quaternion.Conjugate(WorldRotation(Bone.Spine02)));
        SetLocalRotation(shoulder, PoseSolver.Degrees(new(0, -side * 18 * chest.Z, side * 28 * Max(0, chest.Y + .25f))));

        var root = JointPosition(arm);
        var wrist = root + direction * (Length(arm, foreArm) + Length(foreArm, hand)) * Min(reach.Extent, .995f);

        // Knuckles stop at the ground, however deep the body bows.
        var floor = .125f * skeleton.Build.HandSize * skeleton.Size;
        if (wrist.Y < floor && root.Y > floor) wrist.Y = floor;

        var elbowWay = Vector3.Transform(ElbowWay(direction, right), Quaternion.CreateFromAxisAngle(direction, reach.Swivel));
        AimArm(root, wrist, Vector3.Normalize(Vector3.Cross(elbowWay, wrist - root)), right);
        var straight = WorldRotation(foreArm);
        ShareTwist(foreArm, reach.Hand, skeleton.Grip(right).Edge);
        SetWorldRotation(hand, reach.Hand);
        return straight;
    }

    /// <summary>Bends a leg so that its foot comes to a place.</summary>
    public void PlaceLeg(FootPlace step, bool right)
    {
        Bone thigh = Skeleton.Of(Bone.LeftUpLeg, right), leg = Skeleton.Of(Bone.LeftLeg, right);
        Bone foot = Skeleton.Of(Bone.LeftFoot, right), toes = Skeleton.Of(Bone.LeftToeBase, right);
        var footRotation = PoseSolver.Degrees(new(step.Heel, step.Yaw, 0));
        var ankle = Ankle(step, right);

        // The knee bends in a plane between that of the foot and that of the hips.
        var (upper, lower) = (Length(thigh, leg), Length(leg, foot));
        var root = JointPosition(thigh);
        var across = Vector3.Transform(Vector3.UnitX, PoseSolver.Degrees(new(0, step.Yaw * .7f, 0)))
            + Vector3.Transform(Vector3.UnitX, WorldRotation(Bone.Hips)) * .4f;
        var direction = Vector3.Normalize(ankle - root);
        var hinge = Vector3.Normalize(across - direction * Vector3.Dot(across, direction));
        var knee = Bend(root, ankle - root, upper, lower, hinge);
        var reached = root + direction * Min((ankle - root).Length(), (upper + lower) * .995f);
        Aim(thigh, leg, knee - root, hinge, Vector3.UnitX);
        Aim(leg, foot, reached - knee, hinge, Vector3.UnitX);
        SetWorldRotation(foot, footRotation);

        // Toes stay flat on the ground while the heel rises, and hang when the foot is in the air.
        var planted = Math.Clamp(1 - step.Lift / .18f, 0, 1);
        SetLocalRotation(toes, PoseSolver.Degrees(new(-Max(0, step.Heel) * planted, 0, 0)));
    }

    /// <summary>
    /// Keeps the forearm twisted the way it was in the previous pose. A hand that is turned more than half round can be reached by
    /// twisting either way, so the forearm could whirl round between two frames.
    /// </summary>
    public void KeepTwist(Pose previousPose)
    {
        foreach (var right in new[] { false, true })
        {
            int foreArm = (int)Skeleton.Of(Bone.LeftForeArm, right), hand = (int)Skeleton.Of(Bone.LeftHand, right);
            var halfTurn = new Quaternion(skeleton.Grip(right).Edge, 0);
            var (previous, flipped) = (previousPose.Rotations[foreArm], pose.Rotations[foreArm] * halfTurn);
            if (Abs(Quaternion.Dot(flipped, previous)) <= Abs(Quaternion.Dot(pose.Rotations[foreArm], previous))) continue;
            pose.Rotations[foreArm] = flipped;
            pose.Rotations[hand] = Quaternion.Conjugate(halfTurn) * pose.Rotations[hand];
        }
    }

    /// <summary>Turns the whole body around its hips. Once it is tipped over, its lowest part rests on the ground.</summary>
    public void Tumble(Quaternion rotation)
    {
        pose.Rotations[0] = rotation * pose.Rotations[0];
        var upright = Vector3.Transform(Vector3.UnitY, rotation).Y;
        var tipped = Math.Clamp((1 - upright) * 45, 0, 1);
        if (tipped > 0) pose.HipsShift -= new Vector3(0, Lowest() * tipped, 0);
    }

    /// <summary>Lifts a fallen body out of the ground if laying down its arms pushed it in.</summary>
    public void Settle() => pose.HipsShift -= new Vector3(0, Min(0, Lowest()), 0);

    /// <summary>Tilts a held thing so that neither of its ends goes into the ground.</summary>
    public void ClearGround(bool right)
    {
        var (ahead, behind, radius, _) = skeleton.Held(right);
        if (ahead == 0) return;
        var hand = Skeleton.Of(Bone.LeftHand, right);
        var rotation = WorldRotation(hand);
        var grip = skeleton.Grip(right);
        var fist = JointPosition(hand) + Vector3.Transform(grip.Edge * .062f * skeleton.Build.HandSize * skeleton.Size, rotation);
        var points = Vector3.Transform(grip.Points, rotation);
        var lowest = Math.Clamp((radius - fist.Y) / ahead, -1, .9f);
        var rise = Math.Clamp(points.Y, lowest, Max(lowest, Min(fist.Y / Max(behind, .01f), 1)));
        if (Abs(rise - points.Y) < 1e-4f) return;

        var level = Abs(points.Y) > .999f ? Vector3.UnitZ : Vector3.Normalize(points with { Y = 0 });
        var direction = level * Sqrt(1 - rise * rise) + new Vector3(0, rise, 0);
        SetWorldRotation(hand, PoseSolver.Between(points, direction) * rotation);
    }

    /// <summary>Bends an arm that sticks in the ground until it lies on it, the hand flat.</summary>
    public void RestArm(bool right)
    {
        Bone arm = Skeleton.Of(Bone.LeftArm, right), foreArm = Skeleton.Of(Bone.LeftForeArm, right),
            hand = Skeleton.Of(Bone.LeftHand, right);
        for (var tries = 0; tries < 5; tries++)
        {
            var depth = -Min(Lowest(hand), Lowest(foreArm));
            if (depth < .004f) return;
            var (root, elbow, handRotation) = (JointPosition(arm), JointPosition(foreArm), WorldRotation(hand));
            var wrist = JointPosition(hand) + new Vector3(0, depth, 0);
            var along = Vector3.Normalize(wrist - root);
            var aside = elbow - root - along * Vector3.Dot(elbow - root, along);
            // An elbow that would sink when the hand is lifted turns to the side instead, away from the body. Else a body that rolls over its
            // hands would throw its elbows across itself for a moment.
            if (aside.LengthSquared() < 1e-6f || elbow.Y < depth)
            {
                var (side, outward) = (Vector3.Cross(along, Vector3.UnitY), root - JointPosition(Skeleton.Of(Bone.LeftArm, !right)));
                aside += side * CopySign(.2f * skeleton.Scale, Vector3.Dot(side, outward));
            }
            AimArm(root, wrist, Vector3.Normalize(Vector3.Cross(aside, along)), right);
            ShareTwist(foreArm, handRotation, skeleton.Grip(right).Edge);

            // Fingers that still point down are bent up.
            var fingers = Vector3.Transform(skeleton.Grip(right).Edge, handRotation);
            if (fingers.Y < -.05f) handRotation = PoseSolver.Between(fingers, Vector3.Normalize(fingers with { Y = fingers.Y * .3f })) * handRotation;
            SetWorldRotation(hand, handRotation);
        }
    }

    /// <summary>Returns the height of the body's lowest point. Forearms and hands don't count, since they are laid down afterwards.</summary>
    private float Lowest()
    {
        var lowest = float.MaxValue;
        foreach (var bone in Enum.GetValues<Bone>())
            if (bone is not (Bone.LeftForeArm or Bone.LeftHand or Bone.RightForeArm or Bone.RightHand)) lowest =
                Min(lowest, Lowest(bone));
        return lowest;
    }

    private float Lowest(Bone bone)
    {
        var (joint, rotation, rest) = (JointPosition(bone), WorldRotation(bone), skeleton[bone]);
        var lowest = joint.Y;
        foreach (var point in skeleton.Outline(bone)) lowest = Min(lowest, joint.Y + Vector3.Transform(point - rest, rotation).Y);
        return lowest;
    }

    private float Length(Bone from, Bone to) => Vector3.Distance(skeleton[from], skeleton[to]);

    /// <summary>
    /// Returns where an elbow points when it hangs by itself. This follows from one low place in front of the body, so the only
    /// direction in which the elbow could flip is one that no arm can reach: up behind the other shoulder.
    /// </summary>
    private Vector3 ElbowWay(Vector3 direction, bool right)
    {
        var side = right ? 1f : -1f;
        var chest = WorldRotation(Bone.Spine02);
        var arm = Vector3.Transform(direction, Quaternion.Conjugate(chest));
        Vector3 low = new(side * .450f, -.450f, .771f), elbow = new(side * .393f, -.677f, -.624f);
        return Vector3.Transform(Vector3.Transform(elbow, PoseSolver.Between(low, arm)), chest);
    }

    /// <summary>Turns both halves of an arm, so that it reaches from its shoulder to a wrist and its elbow bends around the hinge axis.</summary>
    private void AimArm(Vector3 root, Vector3 wrist, Vector3 hinge, bool right)
    {
        Bone arm = Skeleton.Of(Bone.LeftArm, right), foreArm = Skeleton.Of(Bone.LeftForeArm, right), hand = Skeleton.Of(Bone.LeftHand, right);
        var elbow = Bend(root, wrist - root, Length(arm, foreArm), Length(foreArm, hand), hinge);
        var restHinge = Vector3.Cross(-Vector3.UnitZ, skeleton[hand] - skeleton[arm]);
        Aim(arm, foreArm, elbow - root, hinge, restHinge);
        Aim(foreArm, hand, wrist - elbow, hinge, restHinge);
    }

    /// <summary>Turns a bone along a direction, so that its joint bends around the hinge axis.</summary>
    private void Aim(Bone bone, Bone next, Vector3 direction, Vector3 hinge, Vector3 restHinge)
    {
        static Quaternion Frame(Vector3 along, Vector3 hinge) => PoseSolver.Facing(along, Vector3.Cross(along, hinge));
        SetWorldRotation(bone, Frame(direction, hinge) * Quaternion.Conjugate(Frame(skeleton[next] - skeleton[bone], restHinge)));
    }

    /// <summary>Returns where the middle joint of a two-bone limb goes so that the limb's end reaches the target.</summary>
    private static Vector3 Bend(Vector3 root, Vector3 toTarget, float upper, float lower, Vector3 hinge)
    {
        var distance = Math.Clamp(toTarget.Length(), Abs(upper - lower) * 1.05f, (upper + lower) * .995f);
        var along = Vector3.Normalize(toTarget);
        var outward = Vector3.Cross(along, hinge);
        var alongLine = (upper * upper - lower * lower + distance * distance) / (2 * distance);
        return root + along * alongLine + outward * Sqrt(Max(0, upper * upper - alongLine * alongLine));
    }

    /// <summary>Gives half of the hand's twist to the forearm, since the wrist would look wrung otherwise.</summary>
    private void ShareTwist(Bone foreArm, Quaternion hand, Vector3 axis)
    {
        var rotation = Quaternion.Conjugate(WorldRotation(foreArm)) * hand;
        var twistAxis = axis * Vector3.Dot(new Vector3(rotation.X, rotation.Y, rotation.Z), axis);
        var twist = new Quaternion(twistAxis, rotation.W);
        if (twist.LengthSquared() < 1e-6f) return;
        if (twist.W < 0) twist = -twist;
        pose.Rotations[(int)foreArm] *= Quaternion.Slerp(Quaternion.Identity, Quaternion.Normalize(twist), .5f);
    }
}
