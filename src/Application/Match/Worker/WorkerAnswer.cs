using Application.Match.Remote;
using Domain.Match.Session;

namespace Application.Match.Worker;

/// <summary>A worker process's answer to a search for challenges, one for each of its matches.</summary>
/// <param name="Arena">Name of the match's scene.</param>
/// <param name="Offer">Admits one player, and only one; null when there is none.</param>
/// <param name="Slot">Index of the match within the process.</param>
/// <param name="Slots">Number of matches that the process hosts.</param>
/// <param name="Process">State of the process as a whole: idle while any of its matches is.</param>
public sealed record WorkerAnswer(
    MatchReport Match, string Arena, ChallengeOffer? Offer, int GamePort, int DiscoveryPort, string Generation, int Slot, int Slots,
    MatchWorkerState Process);
