using System.Numerics;
using Content.Rigging;
using static System.MathF;

namespace Content.Motion;

/// <summary>Turns the blade in the hand so that its edge meets the target first, however the arm swings.</summary>
internal static class EdgeAlignment
{
    /// <summary>Most radians by which the hand is turned.</summary>
    private const float MostRoll = 90 * PI / 180;

    /// <summary>Turns the right hand in the frames around a blow. Thrusts, and blows whose stance leaves the edge free, stay as they are.</summary>
    public static void TurnEdgeToTarget(KeyedClip clip, Skeleton body, float[] moments, Pose[] poses)
    {
        if (body.Held(right: true) is not { Ahead: > 0 } blade || clip.TimeOf(Beat.Contact) is not { } contact) return;
        var contactFrame = Array.FindIndex(moments, moment => Abs(moment - contact) < 1e-5f);
        if (contactFrame < 1 || clip.Keys.First(key => key.Beat == Beat.Contact).Stance.RightHand.Edge is null) return;

        var (_, previousTip, _) = Blade(contactFrame - 1);
        var (axis, tip, edge) = Blade(contactFrame);
        var movement = tip - previousTip;
        var sideways = movement - axis * Vector3.Dot(movement, axis);
        // A thrust needs no edge.
        if (sideways.Length() < .6f * movement.Length()) return;
        var roll = Atan2(Vector3.Dot(sideways, Vector3.Cross(axis, edge)), Vector3.Dot(sideways, edge));
        if (blade.BothEdges && Abs(roll) > PI / 2) roll -= Sign(roll) * PI;
        roll = Math.Clamp(roll, -MostRoll, MostRoll);

        // The turn grows on the way down, is complete well before the blow lands, and has gone when the next movement begins.
        float top = clip.TimeOf(Beat.Top) ?? moments[0], end = clip.TimeOf(Beat.End) ?? moments[^1];
        for (var i = 0; i < poses.Length; i++)
        {
            var weight = moments[i] <= contact ? (moments[i] - top) / (contact - top) : (end - moments[i]) / (end - contact);
            weight = Math.Clamp(weight * 1.5f, 0, 1);
            if (weight <= 0) continue;
            PosedBody posed = new(body, poses[i]);
            var rotation = Quaternion.CreateFromAxisAngle(Blade(i).Points, roll * weight * weight * (3 - 2 * weight));
            posed.SetWorldRotation(Bone.RightHand, rotation * posed.WorldRotation(Bone.RightHand));
        }

        (Vector3 Points, Vector3 Tip, Vector3 Edge) Blade(int frame)
        {
            PosedBody posed = new(body, poses[frame]);
            var (handRotation, grip) = (posed.WorldRotation(Bone.RightHand), body.Grip(right: true));
            var axis = Vector3.Transform(grip.Points, handRotation);
            return (axis, posed.JointPosition(Bone.RightHand) + axis * blade.Ahead, Vector3.Transform(grip.Edge, handRotation));
        }
    }
}
