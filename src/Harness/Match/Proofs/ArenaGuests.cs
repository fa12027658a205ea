using System.Globalization;
using Application;
using Application.Match.Remote;
using Battlefield.Network;
using Domain.Match.Session;
using Harness.Replay;

namespace Harness.Match.Proofs;

/// <summary>
/// Fills an arena that this program hosts with simulated players. They find it as others would, and recruit; after a while the last of
/// them loses his connection and returns. The answers to replay commands report how they fare.
/// </summary>
public sealed class ArenaGuests : Component
{
    private const string Option = "--varrow-pvp-peers=";
    /// <summary>Most simulated players, and most frames that are measured.</summary>
    private const int MaxPeers = 3, MaxFrames = 60_000;

    /// <summary>Number of warriors that a village can pay for when a match begins.</summary>
    private const int RecruitedWarriors = 10;

    /// <summary>Real seconds until the last player loses his connection, for which he is away, and after which frames are measured.</summary>
    private const float DisconnectAfterSeconds = 20, AwaySeconds = 2, WarmUp = 3;

    private static readonly ChallengeOffer Stranger = new(default, default, default, "");

    private readonly List<ProbePeer> peers = [];
    private readonly List<double> frames = [];
    private ChallengeDiscovery discovery = null!;
    private MatchHost? host;
    private Routine? visit;
    private float pausedTime;
    private double matchStartedAt = double.PositiveInfinity;
    private int wantedPeers, discoveryReplies, earlierAnswers, earlierRefusals;
    private bool isFound, wasPaused, hasResumed;

    /// <summary>Starts if the program was given "--varrow-pvp-peers=NUMBER".</summary>
    public static void TryLaunch()
    {
        if (!Platform.Current.IsDevelopment || new LaunchOptions(Platform.Current.Arguments).ValueAfter(Option) is not { } told) return;
        if (!int.TryParse(told, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var count))
            Log.Error($"{Option} needs a number from 0 to {MaxPeers}.");
        Game.Lasting.Add("Arena guests").Add<ArenaGuests>().wantedPeers = Math.Clamp(count, 0, MaxPeers);
    }

    /// <summary>Returns the state of a match, completed with how the simulated players fare.</summary>
    public PvPFourSlotGameplayProbe.State Describe(PvPFourSlotGameplayProbe.State match) => match with
    {
        ConnectedPeers = peers.Count(static peer => peer.IsConnected),
        AdmittedPeers = peers.Count(static peer => peer.HasVillage),
        CommandReplies = earlierAnswers + peers.Sum(static peer => peer.Answers),
        FailedCommands = earlierRefusals + peers.Sum(static peer => peer.Refusals.Count),
        Error = visit?.Failure?.ToString() ?? "",
        PeerMessages = [.. peers.Select(static peer => peer.Refusals.LastOrDefault() ?? peer.LeaveReason)],
        PausedObserved = wasPaused,
        ResumedAfterReconnect = hasResumed,
        PausedSimulationSeconds = pausedTime,
        DiscoveryReplies = discoveryReplies,
        MedianFrameMs = Math.Max(LoadProof.Percentile(frames, .5), 0),
        P95FrameMs = Math.Max(LoadProof.Percentile(frames, .95), 0),
        MeasuredFrames = frames.Count,
    };

    protected override void OnCreate()
    {
        discovery = Add<ChallengeDiscovery>();
        discovery.Found += (match, _) =>
        {
            if (host == null || match.GamePort != host.Port || match.Arena != host.Owner.Scene.Name) return;
            (isFound, discoveryReplies) = (true, discoveryReplies + 1);
        };
    }

    protected override void OnUpdate()
    {
        foreach (var peer in peers) peer.Update();
        var openHost = Game.Scene.First<MatchHost>().OrNull() is { Report: not null } found ? found : null;
        if (openHost != host)
        {
            RemovePeers();
            host = openHost;
            if (openHost != null) visit = Run(Visit(openHost));
        }
        if (openHost == null || openHost.Report is not { State: MatchWorkerState.MatchInProgress } report) return;
        if (report.Phase == MatchSessionPhase.Paused) (wasPaused, pausedTime) = (true, pausedTime + SceneSimulation.DeltaTime(openHost));
        else if (Clock.RealNow - matchStartedAt > WarmUp && frames.Count < MaxFrames) frames.Add(Clock.RealDelta * 1000);
    }

    protected override void OnDestroy() => RemovePeers();

    private IEnumerator<Wait> Visit(MatchHost visitedHost)
    {
        if (wantedPeers > 0) discovery.Search();
        while (peers.Count < wantedPeers)
        {
            while (!isFound) yield return Wait.Frame;
            ProbePeer guest = new(visitedHost.Port, Stranger, arena: visitedHost.Owner.Scene.Name);
            peers.Add(guest);
            while (!guest.HasVillage) yield return Wait.Frame;
        }
        discovery.Stop();
        while (visitedHost.Report is not { State: MatchWorkerState.MatchInProgress }) yield return Wait.Frame;
        matchStartedAt = Clock.RealNow;
        foreach (var guest in peers) guest.Recruit(RecruitedWarriors);
        if (wantedPeers == 0) yield break;

        yield return Wait.RealSeconds(DisconnectAfterSeconds);
        var lostPeer = peers[^1];
        (earlierAnswers, earlierRefusals) = (lostPeer.Answers, lostPeer.Refusals.Count);
        lostPeer.Dispose();
        peers.Remove(lostPeer);
        yield return Wait.RealSeconds(AwaySeconds);
        ProbePeer returnedPeer = new(visitedHost.Port, lostPeer.Offer, returns: true);
        peers.Add(returnedPeer);
        while (!returnedPeer.HasVillage || !wasPaused || visitedHost.Report is not { Phase: MatchSessionPhase.Running }) yield return Wait.Frame;
        hasResumed = true;
        returnedPeer.Recruit(1);
    }

    private void RemovePeers()
    {
        visit?.Stop();
        discovery.Stop();
        foreach (var peer in peers) peer.Dispose();
        peers.Clear();
        frames.Clear();
        (visit, matchStartedAt, pausedTime) = (null, float.PositiveInfinity, 0);
        (discoveryReplies, earlierAnswers, earlierRefusals, isFound, wasPaused, hasResumed) = (0, 0, 0, false, false, false);
    }
}
