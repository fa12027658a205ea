using Application.Accounts;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>
/// Matches between players that count. Each player's game asks for a ticket in his own name; the server of the match redeems the
/// tickets and alone says who won, so that nobody can report for himself.
/// </summary>
/// <param name="serverKey">Proves the server of a match. A player's game has none.</param>
public sealed class SupabaseRankedMatchBackend(string? baseUrl, string? anonymousKey, string? serverKey = null)
{
    private readonly SupabaseHttpClient http = new(baseUrl, anonymousKey);

    public bool CanReport => !string.IsNullOrWhiteSpace(serverKey);

    /// <summary>A ticket for the signed-in player, which he hands to the server of the match.</summary>
    public async Task<string> IssueAsync(MatchSessionId match, PlayerId actor, AccountSession session) => Bare(await SendAsync(
        "ranked_issue_ticket", new TicketDto { p_match_id = Dashed(match), p_actor_id = actor.ToString() }, session.AccessToken));

    /// <summary>The account behind a ticket.</summary>
    public async Task<string> RedeemAsync(string ticket, MatchSessionId match, PlayerId actor)
    {
        RedeemDto record = new() { p_ticket_id = Dashed(ticket), p_match_id = Dashed(match), p_actor_id = actor.ToString() };
        return Bare(await SendAsync("ranked_redeem_ticket", record, TrustedKey()));
    }

    public Task BeginAsync(MatchSessionId match, IReadOnlyList<string> players) =>
        SendAsync("ranked_begin_match", new BeginDto { p_match_id = Dashed(match), p_players = [.. players] }, TrustedKey());

    /// <param name="winner">His account.</param>
    public Task FinishAsync(MatchSessionId match, string winner) =>
        SendAsync("ranked_finish_match", new FinishDto { p_match_id = Dashed(match), p_winner_id = winner }, TrustedKey());

    private static string Dashed(MatchSessionId match) => Dashed(match.ToString());

    private static string Dashed(string id) => Guid.Parse(id).ToString("D");

    private static string Bare(string body) => body.Trim('"');

    private string TrustedKey() => CanReport ? serverKey! : throw new InvalidOperationException("Trusted ranked worker is not configured.");

    private async Task<string> SendAsync<T>(string procedure, T record, string bearer)
    {
        var answer = await http.SendAsync("POST", "/rest/v1/rpc/" + procedure, Json.Write(record), bearer, null, default);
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

        /// <summary>Players fight each other here, not waves.</summary>
        public int p_waves = 0;
    }
}
