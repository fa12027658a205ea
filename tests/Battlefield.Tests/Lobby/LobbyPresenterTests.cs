using Application.Commands;
using Application.Game;
using Application.Game.Scenes;
using Application.Match.Status;
using Application.Queries;
using Battlefield.Lobby;
using Harness.Lobby;

namespace Battlefield.Tests.Lobby;

public sealed class LobbyPresenterTests : ILobbyView, IDisposable
{
    private readonly StandInSession session = new();
    private readonly GameScope game;
    private readonly LobbyPresenter lobby;
    private Func<Task> rest = static () => Task.CompletedTask;
    private LobbyState shown = null!;

    public LobbyPresenterTests()
    {
        game = session.Open(new Nowhere());
        lobby = new(game.Commands, game.Queries, session, this, "PvPArena", (_, _) => rest());
    }

    void ILobbyView.Show(LobbyState state) => shown = state;

    public void Dispose()
    {
        lobby.Dispose();
        game.Dispose();
    }

    [Fact]
    public async Task The_lobby_runs_one_action_at_a_time()
    {
        TaskCompletionSource held = new();
        (session.HasRoom, rest) = (false, () => held.Task);
        var issuing = lobby.IssueAsync("Come down");
        await lobby.AcceptAsync(2);
        Assert.Equal((true, "Waiting for a match worker."), (shown.IsBusy, shown.Words));
        session.HasRoom = true;
        held.SetResult();
        await issuing;
        Assert.Equal(["make room", "issue Come down"], session.Requests);
        Assert.Equal((false, LobbyPage.Match), (shown.IsBusy, shown.Page));
    }

    [Fact]
    public async Task The_lobby_stops_asking_for_a_server_after_thirty_seconds()
    {
        session.HasRoom = false;
        await lobby.IssueAsync("");
        Assert.Equal((true, "No match worker became available within 30 seconds."), (shown.HasFailed, shown.Words));
        Assert.Equal((60, "refresh"), (session.Requests.Count(static asked => asked == "make room"), session.Requests[^1]));
    }

    [Fact]
    public async Task The_lobby_shows_a_refusal_and_stays_usable()
    {
        session.Refusals["join 2"] = CommandResult.Failure(CommandResultCode.NotFound, "Challenge was not found.");
        await lobby.AcceptAsync(2);
        Assert.Equal((true, "Challenge was not found.", LobbyPage.Challenges), (shown.HasFailed, shown.Words, shown.Page));
        // There is no map to go to.
        await lobby.GoToMapAsync();
        Assert.Equal((true, "Operation failed (NotFound)."), (shown.HasFailed, shown.Words));
        await lobby.AcceptAsync(1);
        Assert.Equal((false, "Connected.", LobbyPage.Match), (shown.HasFailed, shown.Words, shown.Page));
    }

    /// <summary>He read "Command values are invalid."</summary>
    [Fact]
    public async Task A_player_who_accepts_a_challenge_without_its_address_is_asked_for_it()
    {
        await lobby.AcceptAtAsync(" ");
        Assert.Equal((true, "A direct address is required."), (shown.HasFailed, shown.Words));
        Assert.Empty(session.Requests);
    }

    /// <summary>Only a machine that doesn't answer is waited for.</summary>
    [Theory]
    [InlineData("192.0.2.14", 1)]
    [InlineData("192.0.2.1", 10)]
    public async Task A_player_who_knows_the_address_joins_as_soon_as_it_answers(string address, int waits)
    {
        var waited = 0;
        rest = () =>
        {
            waited++;
            return Task.CompletedTask;
        };
        await lobby.AcceptAtAsync($" {address} ");
        Assert.Equal((waits, $"join {address}"), (waited, session.Requests[^1]));
    }

    [Fact]
    public async Task A_match_that_was_lost_can_be_taken_up_or_given_up()
    {
        session.LostMatch = "192.0.2.7";
        session.Publish();
        Assert.Equal(LobbyPage.Recovery, shown.Page);
        await lobby.ReconnectAsync();
        Assert.Equal((LobbyPage.Match, "return to 192.0.2.7"), (shown.Page, session.Requests[^1]));
        await lobby.LeaveAsync();
        session.LostMatch = "192.0.2.7";
        session.Publish();
        await lobby.LeaveAsync();
        Assert.Equal(LobbyPage.Challenges, shown.Page);
    }

    [Fact]
    public async Task A_failed_attempt_to_leave_a_match_can_be_repeated()
    {
        await lobby.AcceptAsync(1);
        session.Refusals["leave"] = CommandResult.Failure(CommandResultCode.Unavailable, "");
        await lobby.LeaveAsync();
        Assert.Equal((true, LobbyPage.Match), (shown.HasFailed, shown.Page));
        session.Refusals.Clear();
        await lobby.LeaveAsync();
        // The session reports a moment later that it has ended.
        session.Publish();
        Assert.Equal((false, "Match left.", LobbyPage.Challenges), (shown.HasFailed, shown.Words, shown.Page));
        // The rivals learn of it in every match, but only once.
        await lobby.AcceptAsync(1);
        await lobby.LeaveAsync();
        Assert.Equal(["join 1", "give up", "leave", "leave", "join 1", "give up", "leave"], session.Requests);
    }

    [Fact]
    public async Task A_player_who_gives_up_stays_on_the_match_page()
    {
        await lobby.AcceptAsync(1);
        await lobby.GiveUpAsync();
        Assert.Equal(["join 1", "give up"], session.Requests);
        Assert.Equal(LobbyPage.Match, shown.Page);
    }

    [Fact]
    public async Task The_lobby_shows_the_matchs_own_state_while_it_lasts()
    {
        using CancellationTokenSource lifetime = new();
        Match match = new();
        await lobby.AcceptAsync(1);
        lobby.Follow(match, lifetime.Token);
        await lobby.RefreshMatchAsync();
        Assert.Equal((true, "Challenge underway."), (shown.IsFighting, shown.Words));
        match.Phase = MatchStatusPhase.Paused;
        await lobby.RefreshMatchAsync();
        Assert.Equal((false, "Opponent disconnected. Match paused."), (shown.IsFighting, shown.Words));
        session.Refusals["leave"] = CommandResult.Failure(CommandResultCode.Unavailable, "The line is dead.");
        await lobby.LeaveAsync();
        Assert.Equal("The line is dead.", shown.Words);
        lifetime.Cancel();
        session.Publish();
        Assert.Equal("Connected.", shown.Words);
    }

    private sealed class Match : IQueryBus
    {
        public MatchStatusPhase Phase { get; set; } = MatchStatusPhase.Running;

        public ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken = default) =>
            new((TResult)(object)new MatchStatusPresentationReadModel(Phase, false, false));
    }

    private sealed class Nowhere : ISceneNavigationPort
    {
        public CommandResult Navigate(SceneRoute route) => RestartCurrentScene();

        public CommandResult RestartCurrentScene() => CommandResult.Failure(CommandResultCode.NotFound, "");
    }
}
