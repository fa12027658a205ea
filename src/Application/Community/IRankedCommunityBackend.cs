using Application.Accounts;

namespace Application.Community;

/// <summary>The hosted service that keeps ranked boards and clans (Tayps).</summary>
public interface IRankedCommunityBackend
{
    ValueTask<RankedBoard> BoardAsync(
        string mode, RankingPeriod period, RankingSubject subject, AccountSession? session, CancellationToken cancellationToken);

    /// <summary>Searches for players if <paramref name="players"/> is set, otherwise for clans.</summary>
    ValueTask<CommunitySearch> SearchAsync(
        string search, bool players, AccountSession? session, CancellationToken cancellationToken);

    ValueTask<TaypState> StateAsync(AccountSession session, CancellationToken cancellationToken);

    ValueTask SetNameAsync(string name, AccountSession session, CancellationToken cancellationToken);

    ValueTask ActAsync(
        TaypAction action, string taypId, string playerId, string name, bool closed, AccountSession session,
        CancellationToken cancellationToken);
}

/// <summary>The service no longer knows the player's session. The message is written for players.</summary>
public sealed class SessionExpiredException(string message) : InvalidOperationException(message);

/// <summary>The service refuses what the player asks for, such as a name that is taken. The message is written for players.</summary>
public sealed class RequestRefusedException(string message) : InvalidOperationException(message);
