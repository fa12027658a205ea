using System.Net;
using Application.Game.Lobby;
using Application.Match.Worker;
using Domain.Match.Session;

namespace Battlefield.Network;

/// <summary>The challenges that a player can take up and the arenas in which he can open one, as their hosts have last told.</summary>
internal sealed class OpenChallenges
{
    /// <summary>Seconds until a host counts as gone who has missed two questions.</summary>
    private const float LongestSilence = 8;

    private readonly SortedDictionary<long, (WorkerAnswer Match, IPAddress At, double HeardAt)> known = [];

    private double serverHeardAt = double.NegativeInfinity;

    /// <summary>Whether somebody hosts matches for others here, be there room or not.</summary>
    public bool HasServer { get; private set; }

    /// <summary>Counts the changes that a player can see.</summary>
    public int Revision { get; private set; }

    /// <summary>Takes in what a host says. Whoever has found his rivals, or has gone home, is in the list no longer.</summary>
    public void Hear(WorkerAnswer match, IPAddress at, double now)
    {
        if (match.Slots > 0) (HasServer, serverHeardAt) = (true, now);
        var id = match.Match.Challenge.Value;
        var isKnown = known.TryGetValue(id, out var before);
        if (match.Match.State is not (MatchWorkerState.Idle or MatchWorkerState.OpenChallenge) || match.Match.Players >= match.Match.Places)
        {
            if (known.Remove(id)) Revision++;
            return;
        }
        // Each ticket comes once.
        if (match.Offer is null && isKnown) match = match with { Offer = before.Match.Offer };
        // A host on this machine is heard by several of its addresses.
        known[id] = (match, isKnown ? before.At : at, now);
        if (!isKnown || before.Match.Match != match.Match) Revision++;
    }

    /// <summary>Forgets whoever has fallen silent.</summary>
    public void Clear(double now)
    {
        HasServer &= now - serverHeardAt <= LongestSilence;
        foreach (var (id, one) in known.ToArray())
            if (now - one.HeardAt > LongestSilence && known.Remove(id)) Revision++;
    }

    public IEnumerable<ChallengeReadModel> List(string arena) => known
        .Where(one => one.Value.Match.Arena == arena && one.Value.Match.Match.State == MatchWorkerState.OpenChallenge)
        .Select(static one => new ChallengeReadModel(one.Key, one.Value.Match.Match.Title, $"{one.Value.At}:{one.Value.Match.GamePort}")
        {
            HostName = one.Value.Match.Match.HostName,
        });

    /// <summary>Another arena in which somebody waits; null when nobody does.</summary>
    public string? FindElsewhere(string arena) => known.Values
        .FirstOrDefault(one => one.Match.Arena != arena && one.Match.Match.State == MatchWorkerState.OpenChallenge).Match?.Arena;

    /// <summary>The way to a server where somebody can open a challenge; null when none has room.</summary>
    public (string Arena, MatchRole Role)? FindRoom(string arena) => known.Values
        .Where(one => one.Match.Arena == arena && one.Match is { Match.State: MatchWorkerState.Idle, Offer: not null })
        .Select(static one => Lead(one.Match, one.At)).Cast<(string, MatchRole)?>().FirstOrDefault();

    /// <summary>The way into a challenge; null when nobody offers it any more.</summary>
    public (string Arena, MatchRole Role)? Find(long id) => known.TryGetValue(id, out var one) ? Lead(one.Match, one.At) : null;

    /// <summary>The way to whoever plays at an address, which may leave out the port.</summary>
    public (string Arena, MatchRole Role)? Find(string address) => known.Values
        .Where(one => one.Match.Match.State == MatchWorkerState.OpenChallenge)
        .Where(one => address == $"{one.At}" || address == $"{one.At}:{one.Match.GamePort}")
        .Select(static one => Lead(one.Match, one.At)).Cast<(string, MatchRole)?>().FirstOrDefault();

    private static (string Arena, MatchRole Role) Lead(WorkerAnswer match, IPAddress at) =>
        (match.Arena, new($"{at}", (ushort)match.GamePort) { Ticket = match.Offer?.Ticket ?? "", Challenge = match.Match.Challenge.Value });
}
