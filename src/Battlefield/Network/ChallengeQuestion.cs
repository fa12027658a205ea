namespace Battlefield.Network;

/// <summary>What a player's machine asks of all that may have a match for him.</summary>
/// <param name="Version">Whoever speaks another doesn't answer.</param>
/// <param name="WantsToHost">Whether he looks for an arena in which to open a challenge, not for an open one.</param>
/// <param name="Arena">The one that he would like.</param>
public readonly record struct ChallengeQuestion(int Version, bool WantsToHost, string Arena);
