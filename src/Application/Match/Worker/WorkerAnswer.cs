using Application.Match.Remote;
using Domain.Match.Session;

namespace Application.Match.Worker;

/// <summary>What a worker process answers to whoever asks for challenges: one answer for each of its matches.</summary>
/// <param name="Arena">The name of the match's scene.</param>
/// <param name="Offer">Lets one player in, and only one. There may be none.</param>
/// <param name="Slot">Which of the process's matches is meant, from 0.</param>
/// <param name="Slots">How many it hosts.</param>
/// <param name="Process">Of the process as a whole: idle while any of its matches is.</param>
public sealed record WorkerAnswer(
    MatchReport Match, string Arena, ChallengeOffer? Offer, int GamePort, int DiscoveryPort, string Generation, int Slot, int Slots,
    MatchWorkerState Process);
