using Application.Accounts;
using Application.Community;
using Application.Leaderboards;
using Battlefield.Accounts;
using Domain.Match.Rankings;
using Harness.Accounts;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Harness.Tests.Accounts;

public sealed class BoardBackendTests : IDisposable
{
    private static readonly AccountSession Session = new(PlayerId.Parse("aslan"), "a@b", "access", "refresh");

    private readonly StandInService service = new();
    private readonly SupabaseLeaderboardBackend boards;
    private readonly SupabaseRankedCommunityBackend community;

    public BoardBackendTests() => (boards, community) = (new(service.Url, StandInService.Key), new(service.Url, StandInService.Key));

    public void Dispose() => service.Dispose();

    [Fact]
    public async Task Every_request_has_its_path_bearer_and_body()
    {
        Answer(200, "{}");
        var (match, guest, id) = (MatchSessionId.New(), PlayerId.Parse("anon.1"), Guid.NewGuid());
        await boards.SubmitAuthoritativeAsync(new(match, Session.Subject, " Zelim ", Session), default);
        await boards.SetNameAsync(guest, "Zelim", null, default);
        await boards.AdoptAnonymousAsync(Session, guest, default);
        await community.BoardAsync("pvp", RankingPeriod.Today, RankingSubject.Tayps, null, default);
        await community.SearchAsync("pass", true, null, default);
        await community.StateAsync(Session, default);
        await community.SetNameAsync("Zelim", Session, default);
        await community.ActAsync(TaypAction.Leave, "", "", "", false, Session, default);
        await community.ActAsync(TaypAction.SetClosed, id.ToString("N").ToUpperInvariant(), "", "", true, Session, default);
        const string guestKey = StandInService.Key;
        (string Path, string Bearer, string Body)[] table =
        [
            ("/functions/v1/leaderboard-result", "access", $$"""{"result_id":"{{match}}","anonymous_id":"","player_name":"Zelim"}"""),
            ("/functions/v1/leaderboard-name", guestKey, """{"anonymous_id":"anon.1","player_name":"Zelim"}"""),
            ("/rest/v1/rpc/adopt_anonymous_player", "access", """{"p_anonymous_id":"anon.1"}"""),
            ("/rest/v1/rpc/ranked_board", guestKey, """{"p_mode":"pvp","p_period":"today","p_subject":"tayps"}"""),
            ("/rest/v1/rpc/tayp_search", guestKey, """{"p_search":"pass","p_players":true}"""),
            ("/rest/v1/rpc/tayp_state", "access", "{}"),
            ("/rest/v1/rpc/ranked_set_name", "access", """{"p_name":"Zelim"}"""),
            ("/rest/v1/rpc/tayp_command", "access", """{"p_action":"leave","p_tayp_id":null,"p_player_id":null,"p_name":"","p_closed":false}"""),
            ("/rest/v1/rpc/tayp_command", "access",
                $$"""{"p_action":"set_closed","p_tayp_id":"{{id:D}}","p_player_id":null,"p_name":"","p_closed":true}"""),
        ];
        Assert.Equal(table, service.Requests.Select(static request => (request.Path, request.Bearer, request.Body)));
        await Assert.ThrowsAsync<FormatException>(async () => await community.ActAsync(TaypAction.Join, "none", "", "", false, Session, default));
    }

    [Fact]
    public async Task A_board_has_the_best_rows_that_make_sense_and_ones_own()
    {
        service.Fault = static request => Task.FromResult<ServiceAnswer?>(new(200, request.Query.Contains("player_id=eq.") ? "[]"
            : """[{"player_id":" ","score":9},{"player_id":"a","score":8,"updated_at":"2026-01-02T03:04:05"},"""
                + """{"player_id":"b","player_name":"Zara","updated_at":"soon"}]"""));
        var board = await boards.FetchAsync(LeaderboardMode.Pve, Session.Subject, null, default);
        Assert.Equal([("Player", 8, 3), ("Zara", 0, 23)],
            board.Entries.Select(static row => (row.PlayerName, row.Score, row.UpdatedAt.UtcDateTime.Hour)));
        Assert.Null(board.OwnEntry);
        Assert.EndsWith("&mode=eq.pve&order=score.desc,updated_at.asc&limit=10", service.Requests[0].Query);
        Assert.EndsWith("&mode=eq.pve&player_id=eq.aslan&limit=1", service.Requests[1].Query);
        Answer(503, """{"msg":"Asleep."}""");
        Assert.Equal("Asleep.", (await boards.FetchAsync(LeaderboardMode.Pvp, Session.Subject, null, default)).Message);
        Assert.Equal(3, service.Requests.Count);
    }

    [Fact]
    public async Task A_player_whose_session_has_ended_still_sees_the_boards()
    {
        Assert.True((await boards.FetchAsync(LeaderboardMode.Pvp, Session.Subject, Session, default)).Available);
        Assert.Equal(["access", StandInService.Key, StandInService.Key], service.Requests.Select(static request => request.Bearer));
    }

    [Theory]
    [InlineData(401, """{"message":"JWT"}""", "Your session expired. Sign in again.")]
    [InlineData(404, """{"message":"no function"}""", "Ranked services have not been deployed yet.")]
    [InlineData(500, """{"message":"Asleep."}""", "Asleep.")]
    [InlineData(500, "", "Rankings are unavailable. Please try again.")]
    [InlineData(200, "<html>", "Rankings are unavailable. Please try again.")]
    public async Task Errors_of_the_ranking_service_are_worded_for_players(int status, string body, string message)
    {
        Answer(status, body);
        Assert.Equal(message, (await Assert.ThrowsAnyAsync<InvalidOperationException>(async () => await community.StateAsync(Session, default)))
            .Message);
    }

    [Fact]
    public async Task A_board_on_which_nobody_is_the_player_can_be_read()
    {
        Answer(200, """{"entries":[{"id":"a","name":"Zara","placement":1,"is_own":null}],"own_entry":null}""");
        var board = await community.BoardAsync("pve", RankingPeriod.All, RankingSubject.Players, null, default);
        Assert.Equal(("Zara", null), (board.entries.Single().name, board.own_entry));
    }

    [Fact]
    public async Task A_match_between_players_counts_as_its_server_says()
    {
        SupabaseAccountBackend accounts = new(service.Url, StandInService.Key);
        SupabaseRankedMatchBackend client = new(service.Url, StandInService.Key),
            server = new(service.Url, StandInService.Key, StandInService.ServerKey);
        var match = MatchSessionId.New();
        List<string> seated = [];
        AccountSession session = null!;
        foreach (var actor in new[] { "player.1", "player.2" })
        {
            session = (await accounts.SignUpAsync(actor + "@aul.example", "tower-and-pass", default)).Session!;
            var ticket = await client.IssueAsync(match, PlayerId.Parse(actor), session);
            seated.Add(await server.RedeemAsync(ticket, match, PlayerId.Parse(actor)));
            await Assert.ThrowsAsync<RankedServiceException>(() => server.RedeemAsync(ticket, match, PlayerId.Parse(actor)));
        }
        await server.BeginAsync(match, seated);
        await server.FinishAsync(match, session.Subject.ToString());

        var id = Guid.Parse(match.ToString()).ToString("D");
        Assert.Equal(
            [
                $$"""{"p_match_id":"{{id}}","p_mode":"pvp","p_players":["{{seated[0]}}","{{seated[1]}}"],"p_ranked":true}""",
                $$"""{"p_match_id":"{{id}}","p_winner_id":"{{seated[1]}}","p_waves":0}""",
            ],
            service.Requests.TakeLast(2).Select(static request => request.Body));
        var board = await community.BoardAsync("pvp", RankingPeriod.Today, RankingSubject.Players, session, default);
        Assert.Equal((1, 1), (board.own_entry!.placement, board.own_entry.wins));

        Assert.False(client.CanReport);
        var refused = Assert.Throws<InvalidOperationException>(() => { _ = client.BeginAsync(match, seated); });
        Assert.Equal("Trusted ranked worker is not configured.", refused.Message);
        Answer(409, "");
        Assert.Equal("Ranked match service failed (HTTP 409).",
            (await Assert.ThrowsAsync<RankedServiceException>(() => server.FinishAsync(match, seated[0]))).Message);
    }

    [Fact]
    public void Boards_are_put_into_words()
    {
        LeaderboardEntry own = new(PlayerId.Parse("a"), "Zelim", 1250, 7, 3, default), other = new(PlayerId.Parse("b"), "Zara", 9, 0, 0, default);
        var pvp = LeaderboardPresentationPolicy.Project(new(LeaderboardMode.Pvp, true, [own, other], own, ""), own.PlayerId);
        Assert.Equal([new("1. Zelim — 1250  (7W/3L)", true), new("2. Zara — 9  (0W/0L)", false)], pvp.Rows);
        Assert.Equal(("PvP Leaderboard", "You: Zelim — 1250  (7W/3L)"), (pvp.Title, pvp.OwnEntry));
        var pve = LeaderboardPresentationPolicy.Project(new(LeaderboardMode.Pve, false, [other], null, "Gone."), own.PlayerId);
        Assert.Equal(("1. Zara — 9 waves", "", "Gone."), (pve.Rows[0].Text, pve.OwnEntry, pve.Status));
    }

    private void Answer(int status, string body) => service.Fault = _ => Task.FromResult<ServiceAnswer?>(new(status, body));
}
