using Application.Accounts;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>
/// Requests to the service for ranked battles of the campaign: each is registered when it begins and reported when it is over.
/// </summary>
public sealed class SupabaseLocalPveBackend(string? baseUrl, string? anonymousKey)
{
    private readonly SupabaseHttpClient http = new(baseUrl, anonymousKey);

    public Task BeginAsync(string battleId, AccountSession? session, CancellationToken cancellationToken = default) =>
        SendAsync("ranked_begin_pve", new BeginDto { p_run_id = AddDashes(battleId) }, session, cancellationToken);

    public Task FinishAsync(string battleId, int waves, bool won, AccountSession? session, CancellationToken cancellationToken = default) =>
        SendAsync("ranked_finish_pve", new FinishDto { p_run_id = AddDashes(battleId), p_waves = waves, p_won = won }, session, cancellationToken);

    private static string AddDashes(string battleId) => Guid.Parse(battleId).ToString("D");

    private async Task SendAsync<T>(string procedure, T record, AccountSession? session, CancellationToken cancellationToken)
    {
        if (session is null) throw new InvalidOperationException("A signed-in PvE account is required.");
        var answer = await http.SendAsync("POST", "/rest/v1/rpc/" + procedure, Json.Write(record), session.AccessToken, null, cancellationToken);
        if (!answer.IsSuccess) throw new RankedServiceException("PvE ranking upload", answer.Status);
    }

    // The names are those of the parameters of the service's procedures.
    private sealed class BeginDto
    {
        public string p_run_id = "";
    }

    private sealed class FinishDto
    {
        public string p_run_id = "";
        public int p_waves;
        public bool p_won;
    }
}
