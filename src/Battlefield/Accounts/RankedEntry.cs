using Application.Accounts;
using Battlefield.Network;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Enters the local player into the rankings for one match, if he is signed in.</summary>
public sealed class RankedEntry(MatchSessionId match, PlayerId player)
{
    /// <summary>Preference with the match that isn't on the plain leaderboard yet, and the account that plays in it.</summary>
    private const string OpenKey = "ranked.open-match";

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
            Preferences.SetString(OpenKey, OpenMatch(session));
            Preferences.Save();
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
        Forget(OpenMatch(session));
    }

    /// <summary>
    /// Puts a match on the plain leaderboard whose end the player hasn't seen, because he closed the game or lost his connection. The
    /// service knows who has won.
    /// </summary>
    public static async Task SubmitLeftMatchAsync(AccountRuntimeBootstrap accounts)
    {
        var open = Preferences.GetString(OpenKey);
        await accounts.Ready;
        if (open.Split(' ') is not [var match, var player] || !accounts.TryGetSession(out var session) || player != session.Subject.ToString())
            return;
        var isSubmitted = await accounts.Boards.SubmitResultAsync(
            new(MatchSessionId.Parse(match), session.Subject, LeaderboardMode.Pvp, false, 0, PvPMatchClassification.Ranked));
        // While the player can still return, the match may go on without him.
        if (isSubmitted || ReconnectInfo.Read() is null) Forget(open);
    }

    private Task<string> IssueAsync(AccountSession session) =>
        new SupabaseRankedMatchBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey).IssueAsync(match, player, session);

    private static void Forget(string open)
    {
        if (Preferences.GetString(OpenKey) != open) return;
        Preferences.Delete(OpenKey);
        Preferences.Save();
    }

    private string OpenMatch(AccountSession session) => $"{match} {session.Subject}";
}
