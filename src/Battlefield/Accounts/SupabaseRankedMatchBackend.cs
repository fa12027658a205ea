using Application.Accounts;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>
/// Requests to the service for ranked matches between players. Each player's game gets a ticket in his name. The server of the match
/// redeems the tickets, and only it can report the winner, so players can't report for themselves.
/// </summary>
/// <param name="serverKey">Key that proves a trusted server; null in a player's game.</param>
public sealed class SupabaseRankedMatchBackend(string? baseUrl, string? anonymousKey, string? serverKey = null)
{
    private readonly SupabaseHttpClient
        http = new(baseUrl, anonymousKey),
        // The service's newer secret keys aren't tokens. In place of one, they only count if they are also sent in place of the game's key.
        trustedHttp = new(baseUrl, serverKey?.Trim().StartsWith("sb_secret_", StringComparison.Ordinal) == true ? serverKey : anonymousKey);

    public bool CanReport => !string.IsNullOrWhiteSpace(serverKey);

    /// <summary>Gets a ticket for the signed-in player, which his game passes to the server of the match.</summary>
    public async Task<string> IssueAsync(MatchSessionId match, PlayerId actor, AccountSession session) => TrimQuotes(await SendAsync(
        "ranked_issue_ticket", new TicketDto { p_match_id = AddDashes(match), p_actor_id = actor.ToString() }, session.AccessToken));

    /// <summary>Returns the account that a ticket was issued to.</summary>
    public async Task<string> RedeemAsync(string ticket, MatchSessionId match, PlayerId actor)
    {
        RedeemDto record = new() { p_ticket_id = AddDashes(ticket), p_match_id = AddDashes(match), p_actor_id = actor.ToString() };
        return TrimQuotes(await SendAsync("ranked_redeem_ticket", record, TrustedKey()));
    }

    public Task BeginAsync(MatchSessionId match, IReadOnlyList<string> players) =>
        SendAsync("ranked_begin_match", new BeginDto { p_match_id = AddDashes(match), p_players = [.. players] }, TrustedKey());

    /// <param name="winner">The winner's account.</param>
    public Task FinishAsync(MatchSessionId match, string winner) =>
        SendAsync("ranked_finish_match", new FinishDto { p_match_id = AddDashes(match), p_winner_id = winner }, TrustedKey());

    private static string AddDashes(MatchSessionId match) => AddDashes(match.ToString());

    private static string AddDashes(string id) => Guid.Parse(id).ToString("D");

    private static string TrimQuotes(string body) => body.Trim('"');

    private string TrustedKey() => CanReport ? serverKey! : throw new InvalidOperationException("Trusted ranked worker is not configured.");

    private async Task<string> SendAsync<T>(string procedure, T record, string bearer)
    {
        var client = bearer == serverKey ? trustedHttp : http;
        var answer = await client.SendAsync("POST", "/rest/v1/rpc/" + procedure, Json.Write(record), bearer, null, default);
        return answer.IsSuccess ? answer.Body : throw new RankedServiceException("Ranked match service", answer.Status);
    }

    private sealed class TicketDto
    {
        public string p_match_id = "", p_actor_id = "";
    }

    private sealed class RedeemDto
    {
        public string p_ticket_id = "", p_match_id = "", p_actor_id = "";
    }

    private sealed class BeginDto
    {
        public string p_match_id = "", p_mode = "pvp";
        public string[] p_players = [];
        public bool p_ranked = true;
    }

    private sealed class FinishDto
    {
        public string p_match_id = "", p_winner_id = "";

        /// <summary>Always 0, since players fight each other here and not waves.</summary>
        public int p_waves = 0;
    }
}
