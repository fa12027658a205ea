using System.Numerics;
using Engine.Networking;

namespace Harness.Roguelike;

public sealed partial class PerfProbe
{
    private const float NetSeconds = 10;

    private readonly Dictionary<ushort, (int Messages, long Bytes)> sent = [];
    private readonly Dictionary<Transform, (Vector3 At, bool Moved)> walks = [];
    private FrameMeter? netMeter;
    private int movingSteps, stalls;
    private float longestStep;

    private static string DescribeMostFrequent(IEnumerable<string> names, int count) =>
        string.Join(' ', names.CountBy(static name => name).OrderByDescending(static kind => kind.Value).Take(count)
            .Select(static kind => $"{kind.Key}={kind.Value}"));

    /// <summary>Logs every ten seconds what a shared run sends, and how evenly thralls walk on a guest's screen.</summary>
    private void LogNet()
    {
        if (netMeter is null)
        {
            netMeter = new();
            Connection.MessagePassed += Count;
        }
        netMeter.Take();
        if (RoguelikeNetworkManager.IsRemoteClient) FollowThralls();
        if (netMeter.Seconds < NetSeconds) return;
        var (game, frames, seconds) = (Find.First<RoguelikeGameController>(), netMeter.Wall.Order().ToArray(), netMeter.Seconds);
        var waves = game != null ? game.Waves : null;
        var kinds = sent.OrderByDescending(static kind => kind.Value.Bytes).Take(4)
            .Select(kind => $"{Codecs.NameOf(kind.Key)}={kind.Value.Bytes / seconds / 1024:0.0}");
        Log.Info(
            $"[PerfKnobs] net10s t={Clock.RealNow:0} frames={frames.Length} "
            + $"ms p50={FrameMeter.At(frames, .5):0.0} p95={FrameMeter.At(frames, .95):0.0} max={frames[^1]:0} "
            + $"enemies={(waves != null ? waves.AliveCount : -1)} wave={(game != null ? game.CurrentWave : -1)} "
            + $"peers={RoguelikeNetworkManager.Host?.Connections.Count(static peer => !peer.IsLocal) ?? 0} "
            + $"msg/s={sent.Values.Sum(static kind => kind.Messages) / seconds:0} "
            + $"kB/s={sent.Values.Sum(static kind => kind.Bytes) / seconds / 1024:0.0} "
            + $"heap={GC.GetTotalMemory(false) / 1048576f:0}MB top kB/s: {string.Join(' ', kinds)}"
            + (movingSteps == 0 ? "" : $" | client thrall motion: stalls={100f * stalls / movingSteps:0.0}% of {movingSteps} moving steps, "
                + $"max step={longestStep:0.00} m"));
        LogScene();
        (netMeter, movingSteps, stalls, longestStep) = (new(), 0, 0, 0);
        sent.Clear();
    }

    private void Count(PassingMessage message)
    {
        if (message.IsIncoming) return;
        var (messages, bytes) = sent.GetValueOrDefault(message.Mark);
        sent[message.Mark] = (messages + 1, bytes + message.Size);
    }

    /// <summary>Counts stutters: a thrall who walks and then stands still for a single frame.</summary>
    private void FollowThralls()
    {
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
        {
            var position = thrall.Transform.Position;
            var isKnown = walks.TryGetValue(thrall.Transform, out var lastWalk);
            var step = isKnown ? Vector3.Distance(position, lastWalk.At) : 0;
            walks[thrall.Transform] = (position, step >= 1e-5f);
            longestStep = MathF.Max(longestStep, step);
            if (!lastWalk.Moved) continue;
            movingSteps++;
            if (step < 1e-5f) stalls++;
        }
    }

    private static void LogScene()
    {
        var (transforms, identities) = (Find.All<Transform>(), Find.All<NetworkIdentity>());
        Log.Info(
            $"[PerfKnobs] census10s t={Clock.RealNow:0} objects={transforms.Length} "
            + $"visibleRenderers={Find.All<Renderer>().Count(static thing => thing.WasSeen)} rigidbodies={Find.All<RigidBody>().Length} "
            + $"particlesAlive={Find.All<Engine.Effects.ParticleSystem>().Count(static system => system.IsAlive)} "
            + $"audioPlaying={Find.All<AudioSource>().Count(static source => source.IsPlaying)} gc0={GC.CollectionCount(0)} "
            + $"heap={GC.GetTotalMemory(false) / 1048576f:0}MB "
            + $"netSpawned={identities.Length} [{DescribeMostFrequent(identities.Select(static one => one.Name), 8)}] "
            + $"roots: {DescribeMostFrequent(transforms.Select(static thing => thing.Root.Name), 10)}");
    }
}
