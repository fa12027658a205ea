/*
 * Pairs the outcome of a kill with the amount paid, 0 unless given.
 */
namespace Application.Match.Kills;

public readonly record struct KillAttributionResult(KillAttributionCode Code, long Amount = 0);
