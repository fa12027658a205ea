using System.Net;
using Application.Game.Lobby;
using Application.Match.Worker;
using Domain.Match.Session;

namespace Battlefield.Network;

/// <summary>The challenges that a player can take up and the arenas in which he can open one, as their hosts have last reported.</summary>
internal sealed class OpenChallenges
{
    /// <summary>Seconds of silence after which a host counts as gone. By then he has missed two questions.</summary>
    private const float LongestSilence = 8;

    /// <summary>
    /// Most matches of one machine that are listed, more than a lobby's servers usually have. Anybody on the network could otherwise fill
    /// the list, and with it slow down the player's machine.
    /// </summary>
    private const int MostPerMachine = 100;

    private readonly SortedDictionary<long, (WorkerAnswer Answer, IPAddress At, double HeardAt)> known = [];

    private double serverHeardAt = double.NegativeInfinity;

    /// <summary>Whether there is a server that hosts matches for players, with room or without.</summary>
    public bool HasServer { get; private set; }

    /// <summary>Number of changes to the list so far, as far as a player can see them.</summary>
    public int Revision { get; private set; }

    /// <summary>Takes in the report of a host. A match that has begun, is over or has no free place leaves the list.</summary>
    public void TakeReport(WorkerAnswer answer, IPAddress at, double now)
    {
        if (answer.Slots > 0) (HasServer, serverHeardAt) = (true, now);
        var id = answer.Match.Challenge.Value;
        var isKnown = known.TryGetValue(id, out var before);
        if (answer.Match.State is not (MatchWorkerState.Idle or MatchWorkerState.OpenChallenge) || answer.Match.Players >= answer.Match.Places)
        {
            if (known.Remove(id)) Revision++;
            return;
        }
        if (!isKnown && known.Values.Count(other => other.At.Equals(at)) >= MostPerMachine) return;
        // Each ticket is sent only once, so an earlier one is kept.
        if (answer.Offer is null && isKnown) answer = answer with { Offer = before.Answer.Offer };
        // A host on this machine answers from several addresses, so the first one is kept.
        known[id] = (answer, isKnown ? before.At : at, now);
        if (!isKnown || before.Answer.Match != answer.Match) Revision++;
    }

    /// <summary>Removes hosts that have fallen silent.</summary>
    public void RemoveSilent(double now)
    {
        HasServer &= now - serverHeardAt <= LongestSilence;
        foreach (var (id, one) in known.ToArray())
            if (now - one.HeardAt > LongestSilence && known.Remove(id)) Revision++;
    }

    /// <summary>Empties the list. Hosts that are still there come back with their next answer.</summary>
    public void Clear()
    {
        if (known.Count == 0) return;
        known.Clear();
        Revision++;
    }

    public IEnumerable<ChallengeReadModel> List(string arena) => known
        .Where(one => one.Value.Answer.Arena == arena && one.Value.Answer.Match.State == MatchWorkerState.OpenChallenge)
        .Select(static one => new ChallengeReadModel(one.Key, one.Value.Answer.Match.Title, $"{one.Value.At}:{one.Value.Answer.GamePort}")
        {
            HostName = one.Value.Answer.Match.HostName,
        });

    /// <summary>Returns the way to a server on which a challenge can be opened, or null if none has room.</summary>
    public (string Arena, MatchRole Role)? FindRoom(string arena) => known.Values
        .Where(one => one.Answer.Arena == arena && one.Answer is { Match.State: MatchWorkerState.Idle, Offer: not null })
        .Select(static one => RouteTo(one.Answer, one.At)).Cast<(string, MatchRole)?>().FirstOrDefault();

    /// <summary>Returns the way into a challenge, or null if it is no longer offered.</summary>
    public (string Arena, MatchRole Role)? Find(long id) =>
        known.TryGetValue(id, out var one) && one.Answer.Match.State == MatchWorkerState.OpenChallenge ? RouteTo(one.Answer, one.At) : null;

    /// <summary>Returns the way to the open challenge at an address, which may leave out the port.</summary>
    public (string Arena, MatchRole Role)? Find(string address) => known.Values
        .Where(one => one.Answer.Match.State == MatchWorkerState.OpenChallenge)
        .Where(one => address == $"{one.At}" || address == $"{one.At}:{one.Answer.GamePort}")
        .Select(static one => RouteTo(one.Answer, one.At)).Cast<(string, MatchRole)?>().FirstOrDefault();

    private static (string Arena, MatchRole Role) RouteTo(WorkerAnswer answer, IPAddress at) =>
        (answer.Arena, new($"{at}", (ushort)answer.GamePort) { Ticket = answer.Offer?.Ticket ?? "", Challenge = answer.Match.Challenge.Value });
}
