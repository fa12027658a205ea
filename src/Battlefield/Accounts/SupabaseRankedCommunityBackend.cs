using System.Text.Json;
using Application.Accounts;
using Application.Community;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Requests to the service for ranked boards by period, and for tayps, the players' clans.</summary>
public sealed class SupabaseRankedCommunityBackend(string? baseUrl, string? anonymousKey) : IRankedCommunityBackend
{
    private const string DefaultError = "Rankings are unavailable. Please try again.";

    private readonly SupabaseHttpClient http = new(baseUrl, anonymousKey);

    public async ValueTask<RankedBoard> BoardAsync(
        string mode, RankingPeriod period, RankingSubject subject, AccountSession? session, CancellationToken cancellationToken) =>
        await AskAsync<RankedBoard>(
            "ranked_board", new BoardRequest { p_mode = mode, p_period = LowerName(period), p_subject = LowerName(subject) },
            session, cancellationToken)
        ?? new();

    public async ValueTask<CommunitySearch> SearchAsync(string search, bool players, AccountSession? session, CancellationToken cancellationToken) =>
        await AskAsync<CommunitySearch>(
            "tayp_search", new SearchRequest { p_search = search, p_players = players }, session, cancellationToken)
        ?? new();

    public async ValueTask<TaypState> StateAsync(AccountSession session, CancellationToken cancellationToken) =>
        await AskAsync<TaypState>("tayp_state", null, session, cancellationToken) ?? new();

    public async ValueTask SetNameAsync(string name, AccountSession session, CancellationToken cancellationToken) =>
        await Rpc("ranked_set_name", new NameRequest { p_name = name }, session, cancellationToken);

    public async ValueTask ActAsync(
        TaypAction action, string taypId, string playerId, string name, bool closed, AccountSession session, CancellationToken cancellationToken)
    {
        ActionRequest request = new()
        {
            p_action = action == TaypAction.SetClosed ? "set_closed" : LowerName(action), p_tayp_id = AddDashes(taypId),
            p_player_id = AddDashes(playerId), p_name = name, p_closed = closed,
        };
        await Rpc("tayp_command", request, session, cancellationToken);
    }

    private static string LowerName<T>(T value)
        where T : struct, Enum => value.ToString().ToLowerInvariant();

    private static string AddDashes(string? id) => string.IsNullOrEmpty(id) ? "" : Guid.Parse(id).ToString("D");

    private async ValueTask<T?> AskAsync<T>(string procedure, object? request, AccountSession? session, CancellationToken cancellationToken)
        where T : class
    {
        var answer = await Rpc(procedure, request, session, cancellationToken);
        try
        {
            return answer.Read<T>();
        }
        catch (JsonException)
        {
            // The answer didn't come from the service.
            throw new InvalidOperationException(DefaultError);
        }
    }

    private async ValueTask<SupabaseHttpResponse> Rpc(string procedure, object? request, AccountSession? session, CancellationToken cancellationToken)
    {
        // The service takes null for a missing id, but not an empty text.
        var body = request is null ? "{}" : Json.Write(request)
            .Replace("\"p_tayp_id\":\"\"", "\"p_tayp_id\":null").Replace("\"p_player_id\":\"\"", "\"p_player_id\":null");
        var answer = await http.SendAsync("POST", "/rest/v1/rpc/" + procedure, body, session?.AccessToken, null, cancellationToken);
        if (answer.IsSuccess) return answer;
        if (answer.Status == 401) throw new SessionExpiredException("Your session expired. Sign in again.");
        if (answer.Status is 400 or 409 or 422) throw new RequestRefusedException(answer.ErrorOr(DefaultError));
        throw new InvalidOperationException(
            answer.Status == 404 ? "Ranked services have not been deployed yet." : answer.ErrorOr(DefaultError));
    }

    private sealed class BoardRequest
    {
        public string p_mode = "", p_period = "", p_subject = "";
    }

    private sealed class SearchRequest
    {
        public string p_search = "";
        public bool p_players;
    }

    private sealed class NameRequest
    {
        public string p_name = "";
    }

    private sealed class ActionRequest
    {
        public string p_action = "", p_tayp_id = "", p_player_id = "", p_name = "";
        public bool p_closed;
    }
}
