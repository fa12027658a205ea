using System.Diagnostics;
using Application.Match.Remote;
using Battlefield.Forces;
using Battlefield.Network;
using Engine.Canvas;
using Engine.Networking;

namespace Harness.Replay;

/// <summary>
/// Follows one press of a recruiting button through a match that another machine simulates: the order that leaves, its answer, the
/// message about the new warriors, and the moment when the player sees the first of them.
/// </summary>
public sealed class RecruitmentLatencyProbe : IDisposable
{
    private readonly Dictionary<uint, double> spawnMessageTimes = [];
    private readonly HashSet<Warrior> knownWarriors;
    private readonly Connection host;
    private readonly Village village;
    private readonly Button button;
    private readonly Label price;
    private string correlationId = "";
    private double clickedAt, orderedAt;
    private int clickFrame;

    public RecruitmentLatencyProbe(Button button, Village village)
    {
        host = Find.First<MatchGuest>()?.Client?.Connection
            ?? throw new InvalidOperationException("Recruitment timing requires an authenticated remote match.");
        price = button.Owner.GetAllInChildren<Label>().OrderByDescending(static label => label.Name == "Cost").ToArray() is [var first, ..]
            ? first : throw new InvalidOperationException("The recruitment button has no price label.");
        (this.button, this.village, knownWarriors) = (button, village, [.. village.OwnedWarriors]);
        Sample = new() { PriceBefore = price.Text, PriceAfter = price.Text };
        button.Clicked += OnClick;
        Connection.MessagePassed += Watch;
    }

    /// <summary>The result, which grows until the probe is disposed.</summary>
    public Result Sample { get; }

    private static double Now => Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;

    /// <summary>Looks at what the player sees. Must be called in every frame.</summary>
    public void Poll()
    {
        if (!Sample.Clicked) return;
        var elapsed = Now - clickedAt;
        if (Sample.FirstWarriorMs < 0)
            Sample.LargestFrameBeforeWarriorMs = Math.Max(Sample.LargestFrameBeforeWarriorMs, Clock.RealDelta * 1000);
        Sample.PriceAfter = price.Text;
        if (Sample.PriceChangedMs < 0 && Sample.PriceAfter != Sample.PriceBefore) Sample.PriceChangedMs = elapsed;
        foreach (var warrior in village.OwnedWarriors)
        {
            if (!knownWarriors.Add(warrior) || Sample.NewWarriors++ > 0) continue;
            (Sample.FirstWarriorMs, Sample.FramesUntilWarrior) = (elapsed, Clock.Frame - clickFrame);
            if (!spawnMessageTimes.TryGetValue(warrior.Get<NetworkIdentity>()!.NetId, out var messageAt)) continue;
            (Sample.SpawnMessageAfterClickMs, Sample.ReplicaToObservationMs) = (messageAt - clickedAt, Now - messageAt);
        }
    }

    public void Dispose()
    {
        button.Clicked -= OnClick;
        Connection.MessagePassed -= Watch;
    }

    /// <summary>The button's own listener is called before this one, so the order has usually left by now.</summary>
    private void OnClick()
    {
        (Sample.Clicked, clickedAt, clickFrame, Sample.RoundTripMs) = (true, Now, Clock.Frame, host.RoundTrip * 1000);
        if (Sample.CommandRequests > 0) Sample.RequestQueuedAfterClickMs = orderedAt - clickedAt;
    }

    private void Watch(PassingMessage message)
    {
        if (message.Line != host) return;
        if (!message.IsIncoming)
        {
            if (message.Is<CommandEnvelope>(out var envelope) && envelope.Kind == "match.spawn-warriors.v2") Follow(envelope);
        }
        else if (message.Is<SpawnMessage>(out var spawn))
        {
            if (Sample.Clicked) spawnMessageTimes.TryAdd(spawn.Id, Now);
        }
        else if (message.Is<CommandAnswer>(out var answer) && Sample.CommandRequests > 0 && answer.Correlation == correlationId)
        {
            (Sample.CommandResultCode, Sample.CommandRoundTripMs) = ((int)answer.Code, Now - orderedAt);
            Sample.ReplyAfterClickMs = Now - clickedAt;
        }
    }

    private void Follow(CommandEnvelope envelope)
    {
        if (Sample.CommandRequests++ > 0) return;
        (Sample.CorrelationId, correlationId, orderedAt) = (envelope.Correlation, envelope.Correlation, Now);
        if (Sample.Clicked) Sample.RequestQueuedAfterClickMs = orderedAt - clickedAt;
    }

    /// <summary>Times are milliseconds, and negative for what hasn't happened.</summary>
    public sealed record Result
    {
        public string PriceBefore { get; set; } = "";

        public string PriceAfter { get; set; } = "";

        public bool Clicked { get; set; }

        /// <summary>Time to the host and back, as the transport last measured it.</summary>
        public double RoundTripMs { get; set; }

        /// <summary>Time from the click until the first new warrior stands in the player's arena.</summary>
        public double FirstWarriorMs { get; set; } = -1;

        public double PriceChangedMs { get; set; } = -1;

        public double LargestFrameBeforeWarriorMs { get; set; }

        public int NewWarriors { get; set; }

        public int FramesUntilWarrior { get; set; }

        public string CorrelationId { get; set; } = "";

        public int CommandRequests { get; set; }

        public int CommandResultCode { get; set; } = -1;

        public double CommandRoundTripMs { get; set; } = -1;

        public double ReplyAfterClickMs { get; set; } = -1;

        /// <summary>Time from the click to the order. It is negative if the order left before this probe heard of the click.</summary>
        public double RequestQueuedAfterClickMs { get; set; }

        public double SpawnMessageAfterClickMs { get; set; } = -1;

        public double ReplicaToObservationMs { get; set; } = -1;
    }
}
