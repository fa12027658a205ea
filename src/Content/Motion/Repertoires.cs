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

    /// <summary>Where a body with one gait has ended its slow steps, in metres a second.</summary>
    private const float Brisk = 3;

    /// <param name="overLegs">The upper body can act while the legs walk on.</param>
    public static Repertoire Of(Rig rig, Skeleton body, bool overLegs)
    {
        Gait[] gaits = [.. rig.Clips.OfType<Gait>()];
        var (slowly, own) = (gaits[0].Slowly, gaits[0]);
        if (slowly is not null) gaits = [slowly, own with { Speed = Brisk, Seconds = own.Speed * own.Seconds / Brisk }];
        Gait[] all =
        [
            .. Enumerable.Range(0, (gaits.Length - 1) * Between).Select(i => i % Between == 0
                ? gaits[i / Between]
                : gaits[i / Between].Mixed(gaits[i / Between + 1], (float)(i % Between) / Between)),
            gaits[^1],
        ];
        return new([.. Enum.GetNames<Bone>()])
        {
            States = rig.Clips.Where(clip => clip is not Gait).ToDictionary(clip => clip.Name, clip => Film(clip, body)),
            Gaits = [.. all.Select(gait => Film(gait, body))],
            GaitRates = slowly is null ? [] : [.. all.Select(gait => gait.Speed / own.Speed)],
            StepsBetweenGaits = gaits.Length > 1 ? Between : 1,
            Upper = overLegs ? [.. Enum.GetValues<Bone>().Select(bone => bone is > Bone.Hips and < Bone.LeftUpLeg)] : null,
        };
    }

    /// <summary>Every frame of a clip, bone by bone.</summary>
    public static AnimationClip Film(Clip clip, Skeleton body)
    {
        var moments = clip.Frames;
        var stanceAt = clip.On(body);
        var frames = new Pose[moments.Length];
        for (var i = 0; i < frames.Length; i++)
        {
            frames[i] = body.Take(stanceAt(moments[i]));
            if (i > 0) new PosedBody(body, frames[i]).KeepTwist(frames[i - 1]);
        }
        if (clip is KeyedClip keyed) EdgeLead.Guide(keyed, body, moments, frames);

        var poses = new BonePose[frames.Length * Skeleton.Bones];
        for (var frame = 0; frame < frames.Length; frame++)
        for (var bone = 0; bone < Skeleton.Bones; bone++)
        {
            // Neighbouring frames lie on the same side, so that the way between them is the short one.
            var turn = frames[frame].Turns[bone];
            var at = frame * Skeleton.Bones + bone;
            if (frame > 0 && Quaternion.Dot(turn, poses[at - Skeleton.Bones].Rotation) < 0) turn = -turn;
            var parent = Skeleton.Parent(bone);
            var place = parent < 0 ? body[(Bone)bone] + frames[frame].HipsShift : body[(Bone)bone] - body[(Bone)parent];
            poses[at] = new(place, turn);
        }
        return new(clip.Name, clip.Seconds, clip.Loops, moments, poses);
    }
}
