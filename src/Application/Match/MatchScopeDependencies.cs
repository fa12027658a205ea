using Application.Match.Admission;
using SharedKernel.Identifiers;

namespace Application.Match;

/// <summary>One match, who plays it here, and what it works with: one of the two bundles, as its authority demands.</summary>
public sealed class MatchScopeDependencies
{
    public MatchScopeDependencies(
        MatchSessionId sessionId,
        MatchAuthorityMode authorityMode,
        PlayerId localPlayer,
        AuthoritativeMatchDependencies? authoritative,
        ReplicaMatchDependencies? replica)
    {
        if (sessionId.IsEmpty) throw new ArgumentException("A match session ID is required.", nameof(sessionId));
        if (localPlayer.IsEmpty) throw new ArgumentException("A local player is required.", nameof(localPlayer));
        if (!Enum.IsDefined(authorityMode))
        {
            throw new ArgumentOutOfRangeException(
                nameof(authorityMode), authorityMode, "The match authority mode is invalid.");
        }
        var simulatedHere = authorityMode != MatchAuthorityMode.PureClient;
        if (simulatedHere != authoritative is not null || simulatedHere != replica is null)
            throw new ArgumentException("Exactly the dependency bundle matching the authority mode is required.");
        (SessionId, AuthorityMode, LocalPlayer) = (sessionId, authorityMode, localPlayer);
        (Authoritative, Replica) = (authoritative, replica);
    }

    public MatchSessionId SessionId { get; }

    public MatchAuthorityMode AuthorityMode { get; }

    public PlayerId LocalPlayer { get; }

    public AuthoritativeMatchDependencies? Authoritative { get; }

    public ReplicaMatchDependencies? Replica { get; }
}
