using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Measures whether bodies stand on the ground: one actor during a take, or all bodies four times a second while the bot plays. It runs
/// after all other components, when all bones are posed.
/// </summary>
[Order(32000)]
internal sealed class LandedProbe : Component
{
    public const string Live = "live";

    /// <summary>Seconds between two samples while the bot plays.</summary>
    private const float LiveEvery = .25f;

    private readonly HashSet<string> loggedKinds = [];
    private readonly SortedDictionary<string, LandedGaps> liveGaps = new(StringComparer.Ordinal);
    private readonly StripCamera camera = new();
    private RunDriver driver = null!;
    private SceneObject? actor;
    private LandedGaps gaps = new();
    private Dictionary<string, int> surfaces = [];
    private string name = "", clip = "-";
    private int tick, pictureTick;
    private bool shoots, isLive;
    private double nextLive;

    public static LandedProbe Load(RunDriver driver, bool live = false)
    {
        var probe = StageKit.AddObserver<LandedProbe>();
        (probe.driver, probe.isLive) = (driver, live);
        driver.LogEvent($"landed probe: {(live ? "live" : "stage")}");
        return probe;
    }

    /// <summary>Measures an actor for this many seconds, and logs how he stood.</summary>
    public IEnumerator<Wait> Take(
        string kind, string state, SceneObject? subject, float seconds, IEnumerator<Wait>? actions = null, bool shoot = false)
    {
        if (subject == null) yield break;
        LogSetUp(kind, subject);
        var frames = (int)MathF.Ceiling(seconds * 60);
        (name, clip, shoots, gaps, surfaces) = ($"{kind}/{state}", "-", shoot, new(), []);
        (tick, pictureTick, actor) = (0, frames / 2 & ~1, subject);
        var driving = actions is null ? null : driver.Run(actions);
        for (; frames > 0 && actor != null; frames--) yield return Wait.Frame;
        driving?.Stop();
        actor = null;
        var surface = surfaces.Count > 0 ? surfaces.MaxBy(static count => count.Value).Key : "-";
        driver.LogEvent($"landed {name} on {surface}: {gaps.Describe(withSkinRange: true)}, n={gaps.Count}, clip={clip}");
    }

    protected override void OnLateUpdate()
    {
        if (isLive && Clock.Now >= nextLive)
        {
            nextLive = Clock.Now + LiveEvery;
            foreach (var rig in Find.All<RigAnimator>()) SampleLive(rig);
        }
        if (actor == null || tick++ % 2 != 0) return;
        var sample = LandedSample.Measure(actor);
        if (tick - 1 == pictureTick)
        {
            clip = actor.Get<RigAnimator>() is { } rig ? rig.Describe() : "-";
            if (shoots && sample is { } seen) Shoot(seen);
        }
        if (sample is not { } found) return;
        gaps.Add(found, actor);
        surfaces[found.Surface] = surfaces.GetValueOrDefault(found.Surface) + 1;
    }

    /// <summary>Logs the measurements from while the bot played.</summary>
    public void Finish()
    {
        foreach (var (group, groupGaps) in liveGaps)
        {
            var keyParts = group.Split('|');
            driver.LogEvent(
                $"landed live {keyParts[0]}/{keyParts[1]} on {keyParts[2]}: n={groupGaps.Count} {groupGaps.Describe(withSkinRange: false)}");
        }
    }

    private static string KindOf(RigAnimator rig) =>
        rig.Get<PlayerController>() != null ? "hero"
        : rig.Get<AllyFollower>() != null ? "ally"
        : rig.Get<UlmarGiant>() != null ? rig.Transform.Scale.Y > 2.3f ? "giant-boss" : "giant"
        : rig.Get<ThrallWarrior>() == null ? "other"
        : rig.Name.Contains("Slinger", StringComparison.Ordinal) ? "slinger" : "thrall";

    private void SampleLive(RigAnimator rig)
    {
        if (LandedSample.Measure(rig.Owner) is not { } sample) return;
        var (kind, clipText) = (KindOf(rig) + (RoguelikeNetworkManager.IsRemoteClient ? "@client" : ""), rig.Describe());
        LogSetUp(kind, rig.Owner);
        var state = clipText.IndexOfAny([' ', '@', '~']) is > 0 and var end ? clipText[..end] : clipText;
        var key = $"{kind}|{state}|{sample.Surface}";
        if (!liveGaps.TryGetValue(key, out var group)) liveGaps[key] = group = new();
        group.Add(sample, rig.Owner);
    }

    private void LogSetUp(string kind, SceneObject subject)
    {
        if (!loggedKinds.Add(kind)) return;
        var body = subject.Get<CharacterBody>();
        var capsuleText = body != null
            ? $"cc h={body.Height:0.00} r={body.Radius:0.00} skin={body.Skin:0.000} "
                + $"center=({body.Centre.X:0.##},{body.Centre.Y:0.00},{body.Centre.Z:0.##})"
            : "cc -";
        var model = subject.GetInChildren<Engine.Animation.Animator>();
        driver.LogEvent($"landed setup {kind}: {capsuleText} scale={subject.Transform.Scale.Y:0.00}; "
            + (model != null ? $"model {model.Name} local y={model.Transform.LocalPosition.Y:+0.000;-0.000;+0.000} "
                + $"scale={model.Transform.LocalScale.Y:0.000}" : "model -"));
    }

    private void Shoot(in LandedSample sample)
    {
        var folder = Directory.CreateDirectory(Path.Combine(driver.OutputDirectory, "landed")).FullName;
        var (position, size) = (actor!.Transform.Position, actor.Transform.Scale.Y);
        foreach (var (view, direction) in new[] { ("side", new Vector3(0, .1f, -1)), ("q34", new Vector3(.7f, .12f, -.7f)) })
            camera.Shoot(
                Path.Combine(folder, $"{name.Replace("/", "__")}__{HarnessCamera.Slug(sample.Surface)}__{view}.png"),
                position with { Y = sample.GroundY + .22f * size }, direction, .9f * size);
    }
}
