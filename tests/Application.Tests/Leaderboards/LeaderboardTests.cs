using System.Diagnostics.CodeAnalysis;
using Application.Accounts;
using Application.Commands;
using Application.Leaderboards;
using Application.Scopes;
using Application.Tests.Accounts;
using Application.Transactions;
using Domain.Match.Rankings;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Tests.Leaderboards;

/// <summary>Leaderboards as a game uses them, through their scope.</summary>
public sealed class LeaderboardTests
    : ILeaderboardBackendPort, ILeaderboardIdentityStore, IAccountSessionAccessor, IDisposable
{
    private readonly List<string> calls = [];
    private readonly LeaderboardScope scope;
    private AccountSession? session;
    private Func<Task<CommandResult>> answer = () => Task.FromResult(CommandResult.Success());
    private Func<LeaderboardFetchResult> board = () => LeaderboardFetchResult.Found(null, null);

    public LeaderboardTests() =>
        scope = new(new(this, this, this, new NewCorrelationIdSource(), new CompatibilityCommandUnitOfWork()));

    public bool IsConfigured => true;

    public PlayerId AnonymousId { get; } = PlayerId.Parse("nobody");

    public string PlayerName { get; set; } = "Hero";

    [Fact]
    public async Task A_leaderboard_result_counts_once_and_only_for_the_current_player()
    {
        var result = Result("nobody");
        answer = () => throw new HttpRequestException();
        Assert.Equal("Leaderboard unavailable; gameplay progress is unaffected.", (await Submit(result)).Message);
        answer = () => Task.FromResult(CommandResult.Success());
        Assert.True((await Submit(result)).IsSuccess);
        Assert.Equal(CommandResultCode.Conflict, (await Submit(result)).Code);

        Assert.Equal(CommandResultCode.Forbidden, (await Submit(Result("aslan"))).Code);
        session = AccountWorld.Session("token");
        Assert.True((await Submit(Result("aslan"))).IsSuccess);
        Assert.Equal(["submit nobody Hero", "submit nobody Hero", "submit aslan Hero"], calls);
    }

    [Fact]
    public async Task A_result_submitted_twice_at_once_counts_once_and_practice_never_counts()
    {
        var backend = new TaskCompletionSource<CommandResult>();
        answer = () => backend.Task;
        var result = Result("nobody");
        var first = Submit(result);
        var second = Submit(result);

        var practice = await Submit(Result("nobody", PvPMatchClassification.UnrankedPractice));
        Assert.Equal("Practice matches with bots cannot submit ranked results.", practice.Message);
        backend.SetResult(CommandResult.Success());

        Assert.True((await first).IsSuccess);
        Assert.Equal(CommandResultCode.Conflict, (await second).Code);
        Assert.Single(calls);
    }

    [Fact]
    public async Task A_board_shows_the_ten_best_and_among_equals_the_earlier()
    {
        Assert.Equal("Leaderboard not loaded.", (await Read()).Message);
        var start = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        board = () => LeaderboardFetchResult.Found(
            Enumerable.Range(0, 25).Select(i =>
                new LeaderboardEntry(PlayerId.Parse($"p{i}"), "", i / 2, -1, 0, start.AddDays(-i))),
            null);
        Assert.True((await Refresh()).IsSuccess);
        Assert.Equal(
            "p24 p23 p22 p21 p20 p19 p18 p17 p16 p15",
            string.Join(' ', (await Read()).Entries.Select(row => row.PlayerId)));

        board = () => throw new OperationCanceledException();
        Assert.Equal(CommandResultCode.Cancelled, (await Refresh()).Code);
        Assert.True((await Read()).Available);
        board = () => throw new HttpRequestException();
        Assert.Equal("Leaderboard unavailable.", (await Refresh()).Message);
        Assert.False((await Read()).Available);
        board = () => LeaderboardFetchResult.Unavailable("Closed.");
        Assert.Equal(CommandResult.Failure(CommandResultCode.Unavailable, "Closed."), await Refresh());
    }

    [Fact]
    public async Task A_new_name_stays_on_the_device_whatever_the_backend_says()
    {
        answer = () => throw new HttpRequestException();
        var result = await scope.Commands.DispatchAsync(new SetLeaderboardNameCommand($" {new string('x', 30)} "));
        Assert.Equal("Name saved locally; leaderboard update is unavailable.", result.Message);
        Assert.Equal(new string('x', 24), PlayerName);
        Assert.Equal(
            CommandResult.Failure(CommandResultCode.Invalid, ""),
            await scope.Commands.DispatchAsync(new SetLeaderboardNameCommand("  ")));
    }

    [Fact]
    public async Task Signing_in_keeps_earlier_leaderboard_rows()
    {
        Assert.True((await scope.AdoptionHook.TryAdoptAsync(AccountWorld.Session("token"), default)).IsSuccess);
        answer = () => throw new HttpRequestException();
        Assert.Equal(
            "Anonymous leaderboard adoption is unavailable.",
            (await scope.AdoptionHook.TryAdoptAsync(AccountWorld.Session("token"), default)).Message);
        Assert.Equal(["aslan adopts nobody", "aslan adopts nobody"], calls);
    }

    [Fact]
    public async Task After_its_end_the_scope_takes_no_commands_but_shows_the_last_board()
    {
        await Refresh();
        scope.Dispose();
        Assert.Equal(CommandResult.Cancelled("Command dispatch was cancelled."), await Refresh());
        Assert.True((await Read()).Available);
        Assert.Equal(["dispose"], calls);
    }

    public ValueTask<CommandResult> SubmitAuthoritativeAsync(LeaderboardSubmission submission, CancellationToken token)
    {
        calls.Add($"submit {submission.Identity} {submission.PlayerName}");
        return new(answer());
    }

    public ValueTask<LeaderboardFetchResult> FetchAsync(
        LeaderboardMode mode, PlayerId identity, AccountSession? who, CancellationToken token) =>
        new(board());

    public ValueTask<CommandResult> SetNameAsync(PlayerId identity, string name, AccountSession? who, CancellationToken token) =>
        new(answer());

    public ValueTask<CommandResult> AdoptAnonymousAsync(AccountSession who, PlayerId anonymousId, CancellationToken token)
    {
        calls.Add($"{who.Subject} adopts {anonymousId}");
        return new(answer());
    }

    public bool TryGetSession([NotNullWhen(true)] out AccountSession? current) => (current = session) is not null;

    public void Dispose() => calls.Add("dispose");

    private static AuthoritativeMatchResult Result(
        string actor, PvPMatchClassification classification = PvPMatchClassification.Ranked) =>
        new(MatchSessionId.New(), PlayerId.Parse(actor), LeaderboardMode.Pvp, true, 10, classification);

    private Task<CommandResult> Submit(AuthoritativeMatchResult result) =>
        scope.Commands.DispatchAsync(new SubmitLeaderboardResultCommand(result)).AsTask();

    private Task<CommandResult> Refresh() =>
        scope.Commands.DispatchAsync(new RefreshLeaderboardCommand(LeaderboardMode.Pvp)).AsTask();

    private async Task<LeaderboardReadModel> Read() =>
        await scope.Queries.QueryAsync(new GetLeaderboardQuery(LeaderboardMode.Pvp));
}
