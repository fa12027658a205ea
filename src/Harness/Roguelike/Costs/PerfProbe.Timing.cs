namespace Harness.Roguelike;

public sealed partial class PerfProbe
{
    private const float TimingSeconds = 2, CensusAfter = 40, AbSeconds = 8;

    private const string NeverFades = "RL_NO_DITHER";

    private FrameMeter? meter, segment;
    private float usualScale;
    private string? usualPick;
    private double timingFrom, segmentFrom;
    private int segments;
    private bool hasLoggedCensus;
    private readonly Dictionary<string, Renderer[]> renderersByArm = [];

    /// <summary>Materials of all that can fade in front of the hero, and the plain ones that take their place while nothing fades.</summary>
    private List<Material> Fading => field ??=
    [
        .. Find.All<MeshRenderer>().SelectMany(static thing => thing.Materials)
            .SelectMany(static worn => new[] { worn, OcclusionDither.Partner(worn) }).OfType<Material>().Distinct()
            .Where(static worn => worn.Shader is { } shader && shader.Keywords.Contains(NeverFades) && !worn.HasKeyword(NeverFades)),
    ];

    /// <summary>Logs every two seconds how long frames took, where the time went, and what was drawn in them.</summary>
    private void LogTimings()
    {
        Profiler.TimesStages = true;
        if (meter is null) (meter, timingFrom) = (new(), Clock.RealNow);
        else meter.Take();
        if (DeveloperSettings.AbTest.IsSet && Clock.RealNow > CensusAfter) Compare(DeveloperSettings.AbTest.Text.Split('+'));
        if (Clock.RealNow - timingFrom < TimingSeconds) return;
        var frames = Math.Max(meter.Frames, 1);
        var stages = Profiler.Take().Select(stage => (stage.Name, Mean: stage.Milliseconds / frames)).Where(static stage => stage.Mean >= .2);
        Log.Info(
            $"[PerfKnobs] timing ms median/p90: wall {FrameMeter.SummarizeBriefly(meter.Wall)}, "
            + $"main {FrameMeter.SummarizeBriefly(meter.MainThreadTimes)}, render {FrameMeter.SummarizeBriefly(meter.Drawing)} | "
            + $"mean ms: {string.Join(", ", stages.Select(static stage => $"{stage.Name} {stage.Mean:0.0}"))} | {meter.Picture}, "
            + $"GCAllocatedInFrame {1024 * meter.Garbage.Average():0}");
        (meter, timingFrom) = (new(), Clock.RealNow);
    }

    /// <summary>Plays in turn with everything on and with one thing off, so that a busy machine slows both alike.</summary>
    private void Compare(string[] arms)
    {
        if (segment is null)
        {
            (segment, segmentFrom) = (new(), Clock.RealNow);
            SetArm(arms, null);
        }
        segment.Take();
        if (Clock.RealNow - segmentFrom < (DeveloperSettings.AbPeriod.Number ?? AbSeconds)) return;
        Log.Info(
            $"[PerfKnobs] ab seg {segments} {ArmOf(segments) ?? "base"}: fps {segment.Frames / segment.Seconds:0.0}, "
            + $"wall {FrameMeter.Median(segment.Wall):0.0}, main {FrameMeter.Median(segment.MainThreadTimes):0.0}, "
            + $"render {FrameMeter.Median(segment.Drawing):0.0}, {segment.ShortPicture}, frames {segment.Frames}");
        SetArm(arms, ArmOf(++segments));
        (segment, segmentFrom) = (new(), Clock.RealNow);

        string? ArmOf(int number) => number % 2 == 0 ? null : arms[number / 2 % arms.Length];
    }

    private void SetArm(string[] arms, string? cut)
    {
        foreach (var arm in arms)
        {
            var isCut = arm == cut;
            switch (arm)
            {
                case "pick":
                    usualPick ??= DeveloperSettings.DitherPick.IsSet ? DeveloperSettings.DitherPick.Text : "on";
                    DeveloperSettings.DitherPick.Set(isCut ? "off" : usualPick);
                    break;
                case "post": Camera.Main!.Effects = !isCut; break;
                case "shadows": Light.Sun!.ShadowStrength = isCut ? 0 : 1; break;
                case "vista": Toggle(arm, isCut, "Vista", "Horizon"); break;
                case "meadow": Toggle(arm, isCut, "MeadowGrass"); break;
                case "pebbles": Toggle(arm, isCut, "Pebbles"); break;
                case "passages": Toggle(arm, isCut, "ExitPassage", "EntrancePassage"); break;
                case "particles": Toggle(arm, isCut); break;
                case "dither": Fading.ForEach(material => material.SetKeyword(NeverFades, isCut)); break;
                case "shadowdist": RenderSettings.Quality = RenderSettings.Quality with { ShadowDistance = isCut ? 20 : 30 }; break;
                case "scale":
                    if (usualScale == 0) usualScale = RenderSettings.Quality.Scale;
                    RenderSettings.Quality = RenderSettings.Quality with { Scale = isCut ? .8f * usualScale : usualScale };
                    break;
            }
        }
    }

    /// <summary>Shows or hides all that stands under objects with these names, or all particles if there is no name.</summary>
    private void Toggle(string arm, bool off, params string[] groupNames)
    {
        if (!renderersByArm.TryGetValue(arm, out var renderers))
        {
            renderersByArm[arm] = renderers =
            [
                .. Find.All<Renderer>().Where(thing => thing.Enabled && (groupNames.Length == 0
                    ? thing is Engine.Effects.ParticleSystem
                    : Array.Exists(groupNames, name => RenderCuts.IsUnder(thing, name)))),
            ];
            Log.Info($"[PerfKnobs] ab group {arm}: {renderers.Length} renderers");
        }
        foreach (var renderer in renderers)
            if (renderer != null) renderer.ForcedOff = off;
    }

    /// <summary>Logs once what the camera sees, by the groups of the scene.</summary>
    private void LogCensus()
    {
        if (hasLoggedCensus || Clock.RealNow < CensusAfter) return;
        hasLoggedCensus = true;
        var seenByGroup = Find.All<Renderer>().Where(static thing => thing.WasSeen && thing is not Engine.Effects.ParticleSystem).ToLookup(GroupOf);
        var lines = seenByGroup.OrderByDescending(static group => group.Count()).Select(static group =>
            $"{group.Key}: {group.Count()} r, {group.Select(static thing => (Mesh(thing), thing.Material)).Distinct().Count()} mesh+mat, "
            + $"{group.Count(static thing => thing.HasValues)} blocks, {group.Count(static thing => thing.Shadows != ShadowMode.Off)} cast, "
            + $"{group.Count(static thing => thing is SkinnedMeshRenderer)} skinned");
        var lights = Find.All<Light>().Where(static light => light.Enabled).CountBy(static light => light.IsSun ? "sun" : $"point/{light.Rank}");
        Log.Info($"[PerfKnobs] census lights: {string.Join(", ", lights.Select(static kind => $"{kind.Key} x{kind.Value}"))}");
        foreach (var six in lines.Chunk(6)) Log.Info($"[PerfKnobs] census: {string.Join(" | ", six)}");

        static Mesh? Mesh(Renderer thing) => thing switch { MeshRenderer still => still.Mesh, SkinnedMeshRenderer body => body.Mesh, _ => null };

        static string GroupOf(Renderer thing)
        {
            var transform = thing.Transform;
            while (transform.Parent != null && transform.Parent.Parent != null) transform = transform.Parent;
            return transform.Name;
        }
    }
}
