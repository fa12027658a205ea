using Application.Accounts;
using Application.Commands;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>The hosted service that keeps the leaderboards. Players without an account have no session.</summary>
public interface ILeaderboardBackendPort
{
    bool IsConfigured { get; }

    ValueTask<CommandResult> SubmitAuthoritativeAsync(LeaderboardSubmission submission, CancellationToken cancellationToken);

    ValueTask<LeaderboardFetchResult> FetchAsync(
        LeaderboardMode mode, PlayerId identity, AccountSession? session, CancellationToken cancellationToken);

    ValueTask<CommandResult> SetNameAsync(
        PlayerId identity, string playerName, AccountSession? session, CancellationToken cancellationToken);

    /// <summary>Gives the rows of a player without an account to the account he signed in to.</summary>
    ValueTask<CommandResult> AdoptAnonymousAsync(
        AccountSession session, PlayerId anonymousId, CancellationToken cancellationToken);
}
