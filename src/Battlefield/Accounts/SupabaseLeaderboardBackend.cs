using System.Globalization;
using Application.Accounts;
using Application.Commands;
using Application.Leaderboards;
using Domain.Match.Rankings;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>Requests to the service for the plain leaderboards, where players without an account appear as well.</summary>
public sealed class SupabaseLeaderboardBackend(string? baseUrl, string? anonymousKey) : ILeaderboardBackendPort
{
    private const string DefaultError = "Leaderboard unavailable; gameplay progress is unaffected.",
        Rows = "/rest/v1/leaderboard?select=player_id,player_name,score,wins,losses,updated_at&mode=eq.";

    private readonly SupabaseHttpClient http = new(baseUrl, anonymousKey);

    public bool IsConfigured => http.IsConfigured;

    public ValueTask<CommandResult> SubmitAuthoritativeAsync(LeaderboardSubmission submission, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(submission);
        var session = submission.AuthenticatedSession;
        SubmitDto record = new()
        {
            result_id = submission.ResultId.ToString(), anonymous_id = AnonymousId(submission.Identity, session), player_name = submission.PlayerName,
        };
        return PostAsync("/functions/v1/leaderboard-result", record, session, cancellationToken);
    }

    public async ValueTask<LeaderboardFetchResult> FetchAsync(
        LeaderboardMode mode, PlayerId identity, AccountSession? session, CancellationToken cancellationToken)
    {
        var board = Rows + (mode == LeaderboardMode.Pvp ? "pvp" : "pve");
        var top = await GetAsync(board + "&order=score.desc,updated_at.asc&limit=10");
        // The boards are open to everybody, so a player whose session has ended still sees them.
        if (top.Status == 401 && session is not null) return await FetchAsync(mode, identity, null, cancellationToken);
        if (top.Status != 200) return LeaderboardFetchResult.Unavailable(top.ErrorOr(DefaultError));
        var own = await GetAsync($"{board}&player_id=eq.{Uri.EscapeDataString(identity.ToString())}&limit=1");
        return own.Status == 200
            ? LeaderboardFetchResult.Found(Entries(top), Entries(own).FirstOrDefault())
            : LeaderboardFetchResult.Unavailable(own.ErrorOr(DefaultError));

        ValueTask<SupabaseHttpResponse> GetAsync(string path) => http.SendAsync("GET", path, null, session?.AccessToken, null, cancellationToken);
    }

    public ValueTask<CommandResult> SetNameAsync(
        PlayerId identity, string playerName, AccountSession? session, CancellationToken cancellationToken) =>
        PostAsync(
            "/functions/v1/leaderboard-name", new NameDto { anonymous_id = AnonymousId(identity, session), player_name = playerName }, session,
            cancellationToken);

    public ValueTask<CommandResult> AdoptAnonymousAsync(AccountSession session, PlayerId anonymousId, CancellationToken cancellationToken) =>
        session is null
            ? new(CommandResult.Failure(CommandResultCode.Forbidden, ""))
            : PostAsync(
                "/rest/v1/rpc/adopt_anonymous_player", new AdoptDto { p_anonymous_id = anonymousId.ToString() }, session, cancellationToken);

    /// <summary>Returns an empty id for a signed-in player, whom the service knows by his session.</summary>
    private static string AnonymousId(PlayerId identity, AccountSession? session) => session is null ? identity.ToString() : "";

    private async ValueTask<CommandResult> PostAsync<T>(string path, T record, AccountSession? session, CancellationToken cancellationToken)
    {
        var answer = await http.SendAsync("POST", path, Json.Write(record), session?.AccessToken, null, cancellationToken);
        return answer.IsSuccess ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Unavailable, answer.ErrorOr(DefaultError));
    }

    private static IEnumerable<LeaderboardEntry> Entries(SupabaseHttpResponse answer)
    {
        foreach (var row in answer.Read<EntryListDto>()?.items ?? [])
            if (PlayerId.TryParse(row?.player_id, out var player))
                yield return new(player, row!.player_name ?? "Player", row.score, row.wins, row.losses, TimeOf(row.updated_at));
    }

    private static DateTimeOffset TimeOf(string text) =>
        DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time) ? time : DateTimeOffset.MaxValue;

    private sealed class SubmitDto
    {
        public string result_id = "", anonymous_id = "", player_name = "";
    }

    private sealed class NameDto
    {
        public string anonymous_id = "", player_name = "";
    }

    private sealed class AdoptDto
    {
        public string p_anonymous_id = "";
    }

    private sealed class EntryListDto
    {
        public EntryDto?[] items = [];
    }

    private sealed class EntryDto
    {
        public string player_id = "", updated_at = "";
        public int score = 0, wins = 0, losses = 0;

        public string? player_name { get; set; }
    }
}
