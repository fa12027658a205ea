using Application.Accounts;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Lets one match count for the player at this machine, if he is signed in.</summary>
public sealed class RankedEntry(MatchSessionId match, PlayerId player)
{
    private AccountSession? account;

    /// <summary>Gets a ticket that shows for whose account he plays, and hands it on.</summary>
    public async void Enter(Action<string> hand)
    {
        if (AccountRuntimeBootstrap.GetOrCreate().OrNull() is not { } accounts) return;
        try
        {
            // A program that has just started learns a little later who was signed in the last time.
            await accounts.Ready;
            if (!accounts.TryGetSession(out var session)) return;
            hand(await new SupabaseRankedMatchBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey).IssueAsync(match, player, session));
            account = session;
        }
        catch (Exception)
        {
            Log.Warning("PvP account enrollment is unavailable; continuing without ranked credit.");
        }
    }

    /// <summary>What the service knows of the match counts on the plain leaderboard too, under the player's name there.</summary>
    public async void Claim(bool won)
    {
        if (account is not { } session || AccountRuntimeBootstrap.GetOrCreate().OrNull() is not { } accounts) return;
        await accounts.Boards.ClaimAsync(new(match, session.Subject, LeaderboardMode.Pvp, won, 0, PvPMatchClassification.Ranked));
    }
}
