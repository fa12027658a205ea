using System.Diagnostics;
using Battlefield.Forces;
using Battlefield.Network;
using Domain.Match.Session;

namespace Harness.Match.Proofs;

/// <summary>Fills every match of a server, lets all players recruit, and measures whether the matches keep up with real time.</summary>
internal sealed class LoadProof : MatchProof
{
    private const string
        Scope = "Local dedicated worker plus lightweight peers in one process; synthetic recruitment funds. "
            + "Not remote server capacity or client FPS.",
        SustainedScope = "Health is raised and objective impact consumption is disabled to sustain the combat population.";

    /// <summary>Most warriors that one order can recruit.</summary>
    private const int Batch = 20;

    /// <summary>More gold than any match pays, and more health than any fight can take.</summary>
    private const float Funds = 1e9f, Undying = 1e7f;

    /// <summary>Seconds until all warriors march, and between two lines about the progress.</summary>
    private const float WarmUp = 3, Heartbeat = 5;

    private readonly LoadReport report = new();
    private HostedMatch[] matches = [];

    /// <summary>Settings of the test. They must be set when this component is added.</summary>
    public LoadOptions Options { get; set; } = null!;

    private int Wanted => Options.UnitsPerPlayer * Peers.Count;

    protected override IEnumerator<Wait> Prove()
    {
        var places = Server.Options.Matches;
        (report.Matches, report.Players, report.UnitsPerPlayer) = (places, 2 * places, Options.UnitsPerPlayer);
        (report.SustainedPopulation, report.DevelopmentBuild) = (Options.IsSustained, Platform.Current.IsDevelopment);
        report.Scope = Options.IsSustained ? $"{Scope} {SustainedScope}" : Scope;
        yield return Until(() => Server.Matches.Count() == places, "Arenas did not load", seconds: 60);
        for (var place = 0; place < places; place++)
        {
            var creator = Connect(place, "Load");
            yield return Until(() => creator.HasVillage, "Creator admission failed");
            var opponent = Connect(place);
            yield return Until(() => opponent.HasVillage, "Opponent admission failed");
        }
        matches = [.. Server.Matches];
        Check(matches.All(Runs), "All matches must run before load starts");
        yield return Wait.For(Recruit());
        if (Options.IsSustained) Sustain();
        yield return Wait.RealSeconds(WarmUp);
        yield return Wait.For(Measure());
        Check(!Options.IsSustained || report.UnitsAtEnd >= Wanted, "Sustained load lost its population");
        Check(report.MinimumSimulationSeconds >= report.Seconds * .9, "Simulation lost more than 10% of wall time under load");
    }

    protected override void Tell(string? failure)
    {
        (report.Passed, report.Failure) = (failure is null, failure ?? "");
        (report.Commands, report.FailedCommands) = (Peers.Sum(static peer => peer.Answers), Peers.Sum(static peer => peer.Refusals.Count));
        try
        {
            if (string.IsNullOrWhiteSpace(Options.Report)) return;
            var file = Path.GetFullPath(Options.Report);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, Json.Write(report, pretty: true));
        }
        finally
        {
            if (failure is null) Log.Info($"PVP_LOAD_PASS: {Json.Write(report)}");
            else Log.Error($"PVP_LOAD_FAIL: {failure}");
        }
    }

    /// <summary>Returns the value that this share of all values doesn't exceed, or -1 if there are none.</summary>
    internal static double Percentile(List<double> values, double share)
    {
        if (values.Count == 0) return -1;
        values.Sort();
        return values[Math.Min(values.Count, (int)Math.Ceiling(values.Count * share)) - 1];
    }

    private static bool Runs(HostedMatch match) => match != null && match.Report.State == MatchWorkerState.MatchInProgress;

    private int CountMen() => matches.Sum(static match => WarriorsIn(match).Count);

    private IEnumerator<Wait> Recruit()
    {
        foreach (var match in matches)
            foreach (var village in ArenaOf(match).Villages) village.Purse!.AddResources(Funds);
        for (int missing = Options.UnitsPerPlayer, batches = 1; missing > 0; missing -= Batch, batches++)
        {
            foreach (var peer in Peers) peer.Recruit(Math.Min(missing, Batch));
            yield return Until(() => Peers.All(peer => peer.Answers == batches), "Load recruitment timed out", seconds: 30);
        }
        var refusals = Peers.SelectMany(static peer => peer.Refusals).ToArray();
        Check(refusals.Length == 0, $"Load recruitment was rejected: {string.Join("; ", refusals)}");
        yield return Until(
            () => Peers.All(peer => peer.Seen.Count >= 2 * Options.UnitsPerPlayer), "Load did not replicate", seconds: 30);
        for (var creator = 2; creator < Peers.Count; creator += 2)
            Check(!Peers[0].Seen.Overlaps(Peers[creator].Seen), "Cross-match replication under load");
    }

    private void Sustain()
    {
        foreach (var arena in matches.Select(ArenaOf))
        {
            foreach (var health in ArenaState.All<HealthComponent>(arena)) health.SetCurrentAndMaxHealth(Undying, Undying);
            foreach (var receiver in ArenaState.All<ObjectiveImpactReceiverComponent>(arena))
            {
                receiver.Destroy();
                report.SuppressedObjectiveReceivers++;
            }
        }
    }

    private IEnumerator<Wait> Measure()
    {
        using var process = Process.GetCurrentProcess();
        using var profile = Options.IsProfiled ? new WorkerProfile() : null;
        List<double> frames = new(Options.Seconds * 70);
        var (startedAt, lastHeartbeat) = (Clock.RealNow, Clock.RealNow);
        var gameTimesBefore = matches.Select(static match => SceneSimulation.Time(match)).ToArray();
        var bytesBefore = Peers.Sum(static peer => peer.ReceivedBytes);
        var (collectionsBefore, processorTimeBefore) = (GC.CollectionCount(0), process.TotalProcessorTime);
        (report.UnitsAtStart, report.ManagedBytesAtStart) = (CountMen(), GC.GetTotalMemory(false));
        Check(report.UnitsAtStart >= Wanted, "Population fell below requested load before sampling");
        while (Clock.RealNow - startedAt < Options.Seconds)
        {
            yield return Wait.Frame;
            Check(Peers.All(static peer => peer is { IsConnected: true, HasVillage: true }), "Peer disconnected during sustained load");
            Check(matches.All(Runs), "Match stopped during sustained load; report is not a full-duration load sample");
            frames.Add(Clock.RealDelta * 1000);
            profile?.Sample();
            if (Clock.RealNow - lastHeartbeat < Heartbeat) continue;
            lastHeartbeat = Clock.RealNow;
            Log.Info(ArenaState.Line($"PVP_LOAD_PROGRESS: {lastHeartbeat - startedAt:0.0}s, {CountMen()} units, {Peers.Count} peers"));
        }

        process.Refresh();
        report.Seconds = Clock.RealNow - startedAt;
        report.CpuCorePercent = (process.TotalProcessorTime - processorTimeBefore).TotalSeconds * 100 / report.Seconds;
        (report.Frames, report.FrameMaxMs) = (frames.Count, frames.Max());
        (report.FrameMedianMs, report.FrameP95Ms) = (Percentile(frames, .5), Percentile(frames, .95));
        report.RecruitmentP95Ms = Percentile([.. Peers.SelectMany(static peer => peer.AnswerMilliseconds)], .95);
        report.UnitsAtEnd = CountMen();
        report.MinimumSimulationSeconds = matches.Zip(gameTimesBefore).Min(static pair => SceneSimulation.Time(pair.First) - pair.Second);
        report.ReceivedBytes = Peers.Sum(static peer => peer.ReceivedBytes) - bytesBefore;
        report.GcCollections = GC.CollectionCount(0) - collectionsBefore;
        report.ManagedBytesAtEnd = GC.GetTotalMemory(false);
        report.PrivateBytesAtEnd = process.PrivateMemorySize64 is > 0 and var held ? held : -1;
        report.Profile = profile?.Finish() ?? [];
    }
}
