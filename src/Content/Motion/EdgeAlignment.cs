using System.Numerics;
using Content.Rigging;
using static System.MathF;

namespace Content.Motion;

/// <summary>Turns the blade in the hand so that its edge meets the target first, however the arm swings.</summary>
internal static class EdgeAlignment
{
    private const float MostRoll = 90 * PI / 180;

    public static void Guide(KeyedClip clip, Skeleton body, float[] moments, Pose[] poses)
    {
        if (body.Held(right: true) is not { Ahead: > 0 } blade || clip.TimeOf(Beat.Contact) is not { } contact) return;
        var at = Array.FindIndex(moments, moment => Abs(moment - contact) < 1e-5f);
        if (at < 1 || clip.Keys.First(key => key.Beat == Beat.Contact).Stance.RightHand.Edge is null) return;

        var (_, before, _) = Blade(at - 1);
        var (points, tip, edge) = Blade(at);
        var way = tip - before;
        var swept = way - points * Vector3.Dot(way, points);
        // A thrust needs no edge.
        if (swept.Length() < .6f * way.Length()) return;
        var roll = Atan2(Vector3.Dot(swept, Vector3.Cross(points, edge)), Vector3.Dot(swept, edge));
        if (blade.BothEdges && Abs(roll) > PI / 2) roll -= Sign(roll) * PI;
        roll = Math.Clamp(roll, -MostRoll, MostRoll);

        // The turn grows on the way down and has gone when the next movement begins.
        float top = clip.TimeOf(Beat.Top) ?? moments[0], end = clip.TimeOf(Beat.End) ?? moments[^1];
        for (var i = 0; i < poses.Length; i++)
        {
            var share = moments[i] <= contact ? (moments[i] - top) / (contact - top) : (end - moments[i]) / (end - contact);
            share = Math.Clamp(share * 1.5f, 0, 1);
            if (share <= 0) continue;
            PosedBody posed = new(body, poses[i]);
            var turn = Quaternion.CreateFromAxisAngle(Blade(i).Points, roll * share * share * (3 - 2 * share));
            posed.SetRotation(Bone.RightHand, turn * posed.World(Bone.RightHand));
        }

        (Vector3 Points, Vector3 Tip, Vector3 Edge) Blade(int frame)
        {
            PosedBody posed = new(body, poses[frame]);
            var (hand, grip) = (posed.World(Bone.RightHand), body.Grip(right: true));
            var points = Vector3.Transform(grip.Points, hand);
            return (points, posed.JointPosition(Bone.RightHand) + points * blade.Ahead, Vector3.Transform(grip.Edge, hand));
        }
    }
}
