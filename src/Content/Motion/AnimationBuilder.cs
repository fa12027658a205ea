using System.Numerics;
using Content.Clips;
using Content.Rigging;
using Engine.Animation;

namespace Content.Motion;

/// <summary>Computes all animations of a kind of body for one skeleton.</summary>
public static class AnimationBuilder
{
    /// <summary>Number of steps from one gait to a faster one. The gaits between are mixed, so that feet don't slide at any speed.</summary>
    private const int StepsBetweenGaits = 4;

    /// <summary>Metres a second from which a body with only one gait no longer takes its slow steps.</summary>
    private const float BriskSpeed = 3;

    /// <param name="overLegs">Whether the upper body can play an animation of its own while the legs walk on.</param>
    public static AnimationSet Of(BodyClips rig, Skeleton body, bool overLegs)
    {
        Gait[] gaits = [.. rig.Clips.OfType<Gait>()];
        var (slowGait, usualGait) = (gaits[0].SlowGait, gaits[0]);
        if (slowGait is not null)
            gaits = [slowGait, usualGait with { Speed = BriskSpeed, Seconds = usualGait.Speed * usualGait.Seconds / BriskSpeed }];
        Gait[] mixedGaits =
        [
            .. Enumerable.Range(0, (gaits.Length - 1) * StepsBetweenGaits).Select(i => i % StepsBetweenGaits == 0
                ? gaits[i / StepsBetweenGaits]
                : gaits[i / StepsBetweenGaits].Mixed(gaits[i / StepsBetweenGaits + 1], (float)(i % StepsBetweenGaits) / StepsBetweenGaits)),
            gaits[^1],
        ];
        Pose[]? slowerGait = null;
        return new([.. Enum.GetNames<Bone>()])
        {
            States = rig.Clips.Where(clip => clip is not Gait).ToDictionary(clip => clip.Name, clip => Bake(clip, body)),
            // Gaits are mixed with their neighbours, so forearms must be twisted the same way in both.
            Gaits = [.. mixedGaits.Select(gait => Pack(gait, body, slowerGait = PosesOf(gait, body, slowerGait?[0])))],
            GaitRates = slowGait is null ? [] : [.. mixedGaits.Select(gait => gait.Speed / usualGait.Speed)],
            StepsBetweenGaits = gaits.Length > 1 ? StepsBetweenGaits : 1,
            UpperBodyMask = overLegs ? [.. Enum.GetValues<Bone>().Select(bone => bone is > Bone.Hips and < Bone.LeftUpLeg)] : null,
        };
    }

    /// <summary>Computes all frames of a clip, bone by bone.</summary>
    public static AnimationClip Bake(Clip clip, Skeleton body) => Pack(clip, body, PosesOf(clip, body));

    /// <param name="similar">A pose after which forearms are twisted in the first frame.</param>
    private static Pose[] PosesOf(Clip clip, Skeleton body, Pose? similar = null)
    {
        var moments = clip.Frames;
        var postureAt = clip.On(body);
        var frames = new Pose[moments.Length];
        for (var i = 0; i < frames.Length; i++)
        {
            frames[i] = body.Take(postureAt(moments[i]));
            if ((i > 0 ? frames[i - 1] : similar) is { } previous) new PosedBody(body, frames[i]).KeepTwist(previous);
        }
        // A clip that loops has to end as it begins.
        if (!clip.Loops) ForearmTwist.Unwind(body, frames);
        if (clip is KeyedClip keyed) EdgeAlignment.TurnEdgeToTarget(keyed, body, moments, frames);
        return frames;
    }

    private static AnimationClip Pack(Clip clip, Skeleton body, Pose[] frames)
    {
        var poses = new BonePose[frames.Length * Skeleton.Bones];
        for (var frame = 0; frame < frames.Length; frame++)
        for (var bone = 0; bone < Skeleton.Bones; bone++)
        {
            // The signs of neighbouring rotations agree, so that interpolation turns the short way.
            var rotation = frames[frame].Rotations[bone];
            var index = frame * Skeleton.Bones + bone;
            if (frame > 0 && Quaternion.Dot(rotation, poses[index - Skeleton.Bones].Rotation) < 0) rotation = -rotation;
            var parent = Skeleton.Parent(bone);
            var position = parent < 0 ? body[(Bone)bone] + frames[frame].HipsShift : body[(Bone)bone] - body[(Bone)parent];
            poses[index] = new(position, rotation);
        }
        return new(clip.Name, clip.Seconds, clip.Loops, clip.Frames, poses);
    }
}
