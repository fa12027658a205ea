using System.Numerics;
using Content.Clips;
using Content.Rigging;
using Engine.Animation;

namespace Content.Motion;

/// <summary>Works out for one skeleton all that its kind can do.</summary>
public static class Repertoires
{
    /// <summary>Between two gaits lie so many mixed ones, so that feet stay where they stand at every speed.</summary>
    private const int Between = 4;

    /// <param name="overLegs">The upper body can act while the legs walk on.</param>
    public static Repertoire Of(Rig rig, Skeleton body, bool overLegs)
    {
        Gait[] gaits = [.. rig.Clips.OfType<Gait>()];
        var all = Enumerable.Range(0, (gaits.Length - 1) * Between)
            .Select(i => i % Between == 0 ? gaits[i / Between] : gaits[i / Between].Mixed(gaits[i / Between + 1], (float)(i % Between) / Between))
            .Append(gaits[^1]);
        return new([.. Enum.GetNames<Bone>()])
        {
            States = rig.Clips.Where(clip => clip is not Gait).ToDictionary(clip => clip.Name, clip => Film(clip, body)),
            Gaits = [.. all.Select(gait => Film(gait, body))],
            StepsBetweenGaits = gaits.Length > 1 ? Between : 1,
            Upper = overLegs ? [.. Enum.GetValues<Bone>().Select(bone => bone is > Bone.Hips and < Bone.LeftUpLeg)] : null,
        };
    }

    /// <summary>Every frame of a clip, bone by bone.</summary>
    public static AnimationClip Film(Clip clip, Skeleton body)
    {
        var moments = clip.Frames;
        var poses = new BonePose[moments.Length * Skeleton.Bones];
        var stanceAt = clip.On(body);
        Pose? before = null;
        for (var frame = 0; frame < moments.Length; frame++)
        {
            var pose = body.Take(stanceAt(moments[frame]));
            if (before is not null) new PosedBody(body, pose).KeepTwist(before);
            before = pose;
            for (var bone = 0; bone < Skeleton.Bones; bone++)
            {
                // Neighbouring frames lie on the same side, so that the way between them is the short one.
                var turn = pose.Turns[bone];
                var at = frame * Skeleton.Bones + bone;
                if (frame > 0 && Quaternion.Dot(turn, poses[at - Skeleton.Bones].Rotation) < 0) turn = -turn;
                var parent = Skeleton.Parent(bone);
                var place = parent < 0 ? body[(Bone)bone] + pose.HipsShift : body[(Bone)bone] - body[(Bone)parent];
                poses[at] = new(place, turn);
            }
        }
        return new(clip.Name, clip.Seconds, clip.Loops, moments, poses);
    }
}
