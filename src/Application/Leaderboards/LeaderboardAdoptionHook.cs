using Application.Accounts;
using Application.Accounts.Ports;
using Application.Commands;

namespace Application.Leaderboards;

/// <summary>Gives a player who signs in the leaderboard rows that he earned before.</summary>
public sealed class LeaderboardAdoptionHook(ILeaderboardBackendPort backend, ILeaderboardIdentityStore identity)
    : IPostSignInAdoptionHook
{
    private readonly ILeaderboardBackendPort backend = Arguments.Required(backend);
    private readonly ILeaderboardIdentityStore identity = Arguments.Required(identity);

    public ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(session);
        return BackendCalls.AttemptAsync(
            () => backend.AdoptAnonymousAsync(session, identity.AnonymousId, cancellationToken),
            "Anonymous leaderboard adoption is unavailable.");
    }
}
