using System.Numerics;
using Engine.Animation;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Measures every animation clip of a body by itself, without what the game adds to it: the speed and number of its steps, and how far
/// hips and shoulders are turned.
/// </summary>
/// <param name="film">Takes pictures of each clip; null only measures.</param>
internal sealed class ClipSurvey(RunDriver driver, StripFilm? film, string actor, SceneObject subject, float height)
{
    /// <summary>Poses that are measured for each second of a clip.</summary>
    private const float Rate = 60;
    private const int FramesPerPicture = 4;
    private const float SettleSeconds = .5f;

    private readonly StripCamera views = new();
    private readonly BodyTracker body = new(subject);
    private Transform?[] bones = [];
    private BonePose[] pose = [];

    public IEnumerator<Wait> Play()
    {
        var animator = subject.GetInChildren<Animator>();
        if (animator == null || animator.Animations is not { } repertoire) yield break;
        bones = [.. repertoire.Bones.Select(animator.Transform.Descendant)];
        pose = new BonePose[bones.Length];
        // A body that was just placed still turns, so it comes to rest before its own animation is switched off.
        yield return Wait.Seconds(SettleSeconds);
        var rules = subject.Get<RigAnimator>()!;
        animator.Enabled = rules.Enabled = false;
        foreach (var clip in repertoire.Gaits.Concat(repertoire.States.Values).Distinct())
        {
            var (speed, steps) = Walk(clip);
            var cycle = clip.Loops && steps > 0 ? $", gait cycle {2 * clip.Seconds / steps:0.000}s" : "";
            driver.LogEvent(
                $"anim survey {actor}/{clip.Name}: {clip.Seconds:0.000}s loop={clip.Loops} natural ground speed {speed:0.00} m/s, "
                + $"steps {steps}{cycle}, facing {Facing(clip, 0)} / {Facing(clip, .5f)} deg");
            if (film != null) Film(clip, film);
            yield return Wait.Frame;
        }
        animator.Enabled = rules.Enabled = true;
    }

    private void Pose(AnimationClip clip, float progress)
    {
        clip.Read(progress, pose);
        for (var i = 0; i < bones.Length; i++)
            if (bones[i].OrNull() is { } bone) bone.PlaceLocally(pose[i].Position, Quaternion.Normalize(pose[i].Rotation));
    }

    /// <summary>
    /// Returns how fast a planted foot moves back, in metres a second, and how often the feet pass each other in one round of the clip.
    /// </summary>
    private (float Speed, int Steps) Walk(AnimationClip clip)
    {
        var frames = Math.Max(2, (int)MathF.Round(clip.Seconds * Rate));
        List<float> speeds = [];
        var (leadingFoot, steps) = (0, 0);
        var previousFeet = Array.Empty<float>();
        // The first round only finds out which foot leads.
        for (var i = 0; i < 2 * frames; i++)
        {
            Pose(clip, (float)(i % frames) / frames);
            var feet = body.FeetAhead;
            var leadingNow = body.LeadingFoot(leadingFoot);
            if (i >= frames && leadingFoot != 0 && leadingNow != leadingFoot) steps++;
            leadingFoot = leadingNow;
            if (i > frames && feet.Length > 0)
                speeds.Add(feet.Zip(previousFeet, static (position, previous) => previous - position).Max() * frames / clip.Seconds);
            previousFeet = feet;
        }
        speeds.Sort();
        return (speeds.Count > 0 ? MathF.Max(0, speeds[speeds.Count / 2]) : 0, steps);
    }

    private string Facing(AnimationClip clip, float progress)
    {
        Pose(clip, progress);
        return $"hips {body.HipsYaw:0} shoulders {body.Yaw("LeftArm", "RightArm"):0}";
    }

    private void Film(AnimationClip clip, StripFilm film)
    {
        StripBurst burst = new() { Actor = actor, Action = $"clip-{clip.Name}", Fps = Rate / FramesPerPicture };
        var folder = Path.Combine(film.Root, actor, burst.Action);
        Directory.CreateDirectory(folder);
        var focus = subject.Transform.Position + StripFilm.FocusHeight * height * Vector3.UnitY;
        // Speeds are measured from the clip's first pose on, and not from the last one of the clip before.
        Pose(clip, 0);
        body.Sample(1 / Rate, cadence: 0);
        body.Forget();
        for (var frame = 0; frame / Rate <= clip.Seconds + .001f; frame++)
        {
            var progress = frame / Rate / clip.Seconds;
            Pose(clip, progress);
            body.Sample(1 / Rate, cadence: 0);
            if (frame % FramesPerPicture > 0) continue;
            var (speed, reach) = body.Hand;
            burst.Frames.Add(new()
            {
                Index = burst.Frames.Count, T = frame / Rate, Clip = $"{clip.Name} {progress:0.00}", HandSpeed = speed, HandReach = reach,
                Hips = body.Height("LeftUpLeg", "RightUpLeg"), Head = body.Height("Head"),
            });
            body.Forget();
            views.Shoot(Path.Combine(folder, $"side_{burst.Frames.Count - 1:D3}.png"), focus, new(0, .08f, -1), height);
            views.Shoot(Path.Combine(folder, $"q34_{burst.Frames.Count - 1:D3}.png"), focus, new(.7f, .25f, -.7f), height);
        }
        film.Index.Bursts.Add(burst);
    }
}
