using Content.Motion;
using Content.Rigging;
using Engine.Animation;

namespace Content.Armies.BakedPoses;

/// <summary>Makes scripts out of clips.</summary>
public static class AnimationScripts
{
    /// <summary>Share of the time between two attacks after which a blow lands.</summary>
    public const float HitShare = .3f;

    /// <summary>Plays a whole clip again and again.</summary>
    /// <param name="rows">Number of poses to be stored.</param>
    /// <param name="speed">Metres a second over the ground, for gaits.</param>
    public static AnimationScript Cycle(FighterAct act, Clip clip, Skeleton body, int rows, float speed = 0) =>
        new(act, clip.Seconds, rows, true, AnimationBuilder.Bake(clip, body).Read, speed);

    /// <summary>Plays a stagger once, from the start that its clip marks to the end.</summary>
    /// <param name="seconds">Seconds that this takes.</param>
    public static AnimationScript Flinch(KeyedClip clip, Skeleton body, float seconds)
    {
        var (baked, start, end) = (AnimationBuilder.Bake(clip, body), At(clip, Beat.Start), At(clip, Beat.End));
        return new(FighterAct.Flinch, seconds, Rows: 10, false, (share, bones) => baked.Read(float.Lerp(start, end, share), bones));
    }

    /// <summary>Plays a fall that gathers speed until the body meets the ground, and then settles.</summary>
    /// <param name="lieSeconds">Seconds until the body lies.</param>
    /// <param name="restSeconds">Seconds until it rests.</param>
    public static AnimationScript Fall(FighterAct act, KeyedClip clip, Skeleton body, float lieSeconds, float restSeconds, int rows = 30)
    {
        var baked = AnimationBuilder.Bake(clip, body);
        var (start, contact, end) = (At(clip, Beat.Start), At(clip, Beat.Contact), At(clip, Beat.End));
        return new(act, restSeconds, rows, false, (share, bones) =>
        {
            var seconds = share * restSeconds;
            baked.Read(seconds < lieSeconds
                ? float.Lerp(start, contact, seconds / lieSeconds)
                : float.Lerp(contact, end, (seconds - lieSeconds) / (restSeconds - lieSeconds)), bones);
        });
    }

    /// <summary>
    /// Plays a whole attack, up to the next: a slow wind-up that dwells at its top, a fast blow that stops in its target, and the way
    /// back into a guard.
    /// </summary>
    /// <param name="seconds">Seconds that the attack takes, for the cloth that swings along.</param>
    /// <param name="weight">How long the wind-up dwells; 1 suits a sword.</param>
    public static AnimationScript Blow(FighterAct act, KeyedClip clip, KeyedClip guard, Skeleton body, float seconds, float weight = 1, int rows = 30)
    {
        float start = clip.TimeOf(Beat.Start) ?? 0, contact = At(clip, Beat.Contact), end = At(clip, Beat.End);
        // A clip without a marked top has it about halfway to the contact.
        var top = clip.TimeOf(Beat.Top) ?? float.Lerp(start, contact, .52f);
        return ByBeats(act, clip, guard, body, seconds, rows,
        [
            (At: 0, Clip: start, Guard: 1), (.07f, start, .5f), (.30f - .095f * weight, top, 0), (.265f, float.Lerp(top, contact, .08f), 0),
            (HitShare, contact, 0), (HitShare + .045f * weight, float.Lerp(contact, end, .10f), 0), (.50f, end, 0), (.80f, end, 1),
            (1, end, 1),
        ]);
    }

    /// <summary>Plays a whole shot, up to the next, by a table of moments.</summary>
    /// <param name="beats">For each moment its place in the script and its place in the clip.</param>
    public static AnimationScript Shot(KeyedClip clip, Skeleton body, float seconds, int rows, params (float At, float Clip)[] beats) =>
        ByBeats(FighterAct.Shoot, clip, guard: null, body, seconds, rows, [.. beats.Select(static beat => (beat.At, beat.Clip, 0f))]);

    /// <param name="beats">For each moment its place in the script, its place in the clip, and the share of the guard mixed in.</param>
    private static AnimationScript ByBeats(
        FighterAct act, KeyedClip clip, KeyedClip? guard, Skeleton body, float seconds, int rows, (float At, float Clip, float Guard)[] beats)
    {
        var (baked, bakedGuard) = (AnimationBuilder.Bake(clip, body), guard is null ? null : AnimationBuilder.Bake(guard, body));
        return new(act, seconds, rows, true, (share, bones) =>
        {
            share -= MathF.Floor(share);
            var next = 1;
            while (next < beats.Length - 1 && beats[next].At < share) next++;
            var (from, to) = (beats[next - 1], beats[next]);
            var progress = Math.Clamp((share - from.At) / (to.At - from.At), 0, 1);
            baked.Read(float.Lerp(from.Clip, to.Clip, progress), bones);
            var guardShare = float.Lerp(from.Guard, to.Guard, progress * progress * (3 - 2 * progress));
            if (guardShare <= 0 || bakedGuard is null) return;
            Span<BonePose> guardPose = stackalloc BonePose[Skeleton.Bones];
            bakedGuard.Read(share, guardPose);
            for (var bone = 0; bone < guardPose.Length; bone++) bones[bone] = BonePose.Between(bones[bone], guardPose[bone], guardShare);
        });
    }

    private static float At(KeyedClip clip, Beat beat) => clip.TimeOf(beat)!.Value;
}
