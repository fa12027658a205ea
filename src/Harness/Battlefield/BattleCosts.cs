using System.Numerics;
using Battlefield.Forces;
using Battlefield.Sky;
using Content.Armies.Effects;
using Content.Strongholds.Fire;
using Engine.Effects;
using Harness.Probes;
using Harness.Roguelike;

namespace Harness.Battlefield;

/// <summary>Measures what drawing a battle costs, as a whole and part by part. The results are saved in the run's report.json.</summary>
internal sealed class BattleCosts(Action<string> tell)
{
    /// <summary>
    /// Frames of each turn, and how many of them pass before measuring begins. Turns with a part and without it alternate, so that a
    /// busy machine slows both alike.
    /// </summary>
    private const int TurnFrames = 10, SettleFrames = 3;

    private static readonly Dictionary<string, Func<Renderer, bool>> Parts = new()
    {
        ["plants"] = LoosePlants.IsMerged,
        ["people"] = static thing => thing is CrowdRenderer,
        ["effects"] = static thing => thing is ParticleSystem or CombatEffects or Bloodstains,
        ["clouds"] = static thing => thing.Name == MountainCloudPresentation.Bank,
        ["shadows"] = static _ => false,
    };

    private readonly List<Cost> costs = [];

    public IEnumerator<Wait> Measure(int frames)
    {
        FrameMeter meter = new();
        for (; meter.Frames < frames; meter.Take()) yield return Wait.Frame;
        Add("whole", meter.Wall);
        tell($"wall {FrameMeter.Summarize(meter.Wall)} | main {FrameMeter.Summarize(meter.MainThreadTimes)} | all cores {meter.Work:0.0}, "
            + $"main thread {meter.OwnWork} | {meter.Picture}");
    }

    /// <summary>Compares frames with a part of the picture to as many without it.</summary>
    public IEnumerator<Wait> Compare(string part, int frames)
    {
        var (renderers, usualQuality) = (Find.All<Renderer>().Where(thing => thing.Enabled && Parts[part](thing)).ToList(), RenderSettings.Quality);
        List<float> withPart = [], withoutPart = [];
        var (workWithPart, workWithoutPart) = (TimeSpan.Zero, TimeSpan.Zero);
        while (withoutPart.Count < frames)
            foreach (var isHidden in new[] { false, true })
            {
                foreach (var renderer in renderers)
                    if (renderer != null) renderer.Enabled = !isHidden;
                if (part == "shadows") RenderSettings.Quality = isHidden ? usualQuality with { ShadowDistance = 0 } : usualQuality;
                yield return Wait.Frames(SettleFrames);
                var processorTimeBefore = Environment.CpuUsage.TotalTime;
                for (var i = SettleFrames; i < TurnFrames; i++)
                {
                    yield return Wait.Frame;
                    (isHidden ? withoutPart : withPart).Add(Clock.FrameMilliseconds);
                }
                var processorTime = Environment.CpuUsage.TotalTime - processorTimeBefore;
                if (isHidden) workWithoutPart += processorTime;
                else workWithPart += processorTime;
            }
        foreach (var renderer in renderers)
            if (renderer != null) renderer.Enabled = true;
        RenderSettings.Quality = usualQuality;
        var (withCost, withoutCost) = (Add("whole", withPart), Add($"without {part}", withoutPart));
        tell($"{part} cost {withCost.MedianMs - withoutCost.MedianMs:0.0} ms of {withCost.MedianMs:0.0} a frame; "
            + $"all cores together work {(workWithPart - workWithoutPart).TotalMilliseconds / withPart.Count:0.0} ms for them "
            + $"of {workWithPart.TotalMilliseconds / withPart.Count:0.0}");
    }

    /// <summary>Measures whether the first shell that hits the ground delays the game longer than later ones.</summary>
    public IEnumerator<Wait> Impacts(Vector3 place)
    {
        List<float> longest = [];
        for (var i = 0; i < 6; i++)
        {
            ShellStrike.Burst(place);
            List<float> frames = [];
            while (frames.Count < 15)
            {
                yield return Wait.Frame;
                frames.Add(Clock.FrameMilliseconds);
            }
            Add($"impact {i + 1}", frames);
            longest.Add(frames.Max());
        }
        tell($"longest frame of the first impact {longest[0]:0.0} ms, of later ones {longest.Skip(1).Average():0.0} ms");
    }

    public void Save(string file)
    {
        if (costs.Count > 0) File.WriteAllText(file, Json.Write(costs, pretty: true));
    }

    private Cost Add(string label, IReadOnlyList<float> frames)
    {
        var (camera, people) = (Camera.Main!, Find.All<Fighter>().Where(static one => one.IsAlive).ToList());
        List<double> times = [.. frames];
        var statistics = RenderStatistics.LastFrame;
        Cost cost = new(
            Game.Scene.Name, label, Screen.Width, Screen.Height, camera.Scale, frames.Count, (float)times.At(.5), (float)times.At(.95),
            1000 / frames.Average(), people.Count,
            people.Count(one => camera.WorldToViewport(one.Transform.Position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 }),
            statistics.Draws, statistics.Triangles);
        costs.Add(cost);
        return cost;
    }

    private sealed record Cost(
        string Scene, string What, int Width, int Height, float WorldScale, int Frames, float MedianMs, float P95Ms, float AverageFps,
        int Warriors, int VisibleWarriors, int Draws, int Triangles);
}
