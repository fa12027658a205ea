using Application.Accounts;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Enters the local player into the rankings for one match, if he is signed in.</summary>
public sealed class RankedEntry(MatchSessionId match, PlayerId player)
{
    private AccountSession? account;

    /// <summary>Gets a ticket that proves the player's account, and passes it to <paramref name="onTicket"/>.</summary>
    public async void Enter(Action<string> onTicket)
    {
        if (AccountRuntimeBootstrap.GetOrCreate().OrNull() is not { } accounts) return;
        try
        {
            // Right after the program has started, the last session may not be restored yet.
            await accounts.Ready;
            if (!accounts.TryGetSession(out var session)) return;
            string ticket;
            try
            {
                ticket = await IssueAsync(session);
            }
            catch (RankedServiceException refusal) when (refusal.HasSessionExpired)
            {
                await accounts.RefreshAsync();
                if (!accounts.TryGetSession(out session)) return;
                ticket = await IssueAsync(session);
            }
            account = session;
            onTicket(ticket);
            // Without a name there, his rivals would find only a "Player" on the ranked boards.
            await accounts.Boards.ShareNameAsync();
        }
        catch (Exception)
        {
            Log.Warning("PvP account enrollment is unavailable; continuing without ranked credit.");
        }
    }

    /// <summary>Puts the match on the plain leaderboard as well, under the player's name there.</summary>
    public async void SubmitToLeaderboard(bool won)
    {
        if (account is not { } session || AccountRuntimeBootstrap.GetOrCreate().OrNull() is not { } accounts) return;
        await accounts.Boards.SubmitResultAsync(new(match, session.Subject, LeaderboardMode.Pvp, won, 0, PvPMatchClassification.Ranked));
    }

    private Task<string> IssueAsync(AccountSession session) =>
        new SupabaseRankedMatchBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey).IssueAsync(match, player, session);
}
