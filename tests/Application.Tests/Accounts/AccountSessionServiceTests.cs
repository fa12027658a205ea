using Application.Accounts;
using Application.Accounts.Progress;
using Application.Commands;

namespace Application.Tests.Accounts;

public class AccountSessionServiceTests
{
    private static readonly CommandResult Cancelled = CommandResult.Cancelled("Command dispatch was cancelled.");

    private readonly AccountWorld world = new();

    [Fact]
    public async Task Signing_out_cancels_a_sign_in_that_is_still_running()
    {
        var answer = new TaskCompletionSource<AccountAuthenticationResult>();
        world.Answer = () => answer.Task;
        using var accounts = world.Service();

        var signIn = accounts.SignInAsync("a@b", "secret", default);
        accounts.SignOut();
        answer.SetResult(AccountWorld.SignedIn("late"));

        Assert.Equal(Cancelled, await signIn);
        Assert.Null(world.Stored);
        Assert.False(accounts.Read().SignedIn);
    }

    [Fact]
    public async Task Two_sign_ins_run_one_after_the_other_and_the_second_stays()
    {
        var answers = new[] { new TaskCompletionSource<AccountAuthenticationResult>(), new() };
        var asked = 0;
        world.Answer = () => answers[asked++].Task;
        using var accounts = world.Service(synchronizeProgress: false);

        var first = accounts.SignInAsync(" a@b ", " one ", default).AsTask();
        var second = accounts.SignInAsync("a@b", "two", default).AsTask();
        answers[1].SetResult(AccountWorld.SignedIn("second"));
        Assert.Equal(["sign in a@b/ one "], world.Calls);
        answers[0].SetResult(AccountWorld.SignedIn("first"));

        Assert.True((await first).IsSuccess);
        Assert.True((await second).IsSuccess);
        Assert.Equal("second", world.Stored?.AccessToken);
        Assert.Equal(["sign in a@b/ one ", "sign in a@b/two"], world.Calls);
    }

    [Theory]
    [InlineData(CloudProgressReadStatus.Missing, false, CommandResultCode.Success, "Saved.", 5)]
    [InlineData(CloudProgressReadStatus.Found, false, CommandResultCode.Success, "Saved.", 70)]
    [InlineData(
        CloudProgressReadStatus.Found, true, CommandResultCode.Conflict, "Cloud progress cannot replace a live match.", 5)]
    [InlineData(CloudProgressReadStatus.Failed, false, CommandResultCode.Unavailable, "No rows.", 5)]
    public async Task Signing_in_loads_the_accounts_progress_unless_a_match_runs(
        CloudProgressReadStatus cloud, bool inMatch, CommandResultCode code, string message, double points)
    {
        world.HasActiveMatch = inMatch;
        world.Cloud = cloud switch
        {
            CloudProgressReadStatus.Missing => CloudProgressReadResult.Missing(),
            CloudProgressReadStatus.Found => CloudProgressReadResult.Found(new(70, 0)),
            _ => CloudProgressReadResult.Failed("No rows."),
        };
        using var accounts = world.Service();

        var result = await accounts.SignInAsync("a@b", "secret", default);

        Assert.Equal(new CommandResult(code, message), result);
        Assert.Equal(message, accounts.Read().Status);
        Assert.Equal(points, world.Progress.MetaPoints);
        Assert.True(accounts.Read().SignedIn);
        Assert.Equal(cloud == CloudProgressReadStatus.Missing, world.Calls.Contains("push 5"));
    }

    [Theory]
    [InlineData(AccountAuthenticationStatus.SignedIn, CommandResultCode.Success, "new")]
    [InlineData(AccountAuthenticationStatus.TemporarilyUnavailable, CommandResultCode.Unavailable, "old")]
    [InlineData(AccountAuthenticationStatus.Failed, CommandResultCode.Forbidden, null)]
    public async Task Only_a_refusal_by_the_service_ends_an_account_session(AccountAuthenticationStatus status, CommandResultCode code, string? token)
    {
        world.Stored = AccountWorld.Session("old");
        world.Answer = () => Task.FromResult(status switch
        {
            AccountAuthenticationStatus.SignedIn => AccountWorld.SignedIn("new"),
            AccountAuthenticationStatus.Failed => AccountAuthenticationResult.Failed("Expired."),
            _ => AccountAuthenticationResult.TemporarilyUnavailable("Offline."),
        });
        using var accounts = world.Service();

        Assert.Equal(code, (await accounts.RestoreAsync(default)).Code);
        AssertSession();
        Assert.Equal(code == CommandResultCode.Success ? ["refresh old", "pull", "push 5"] : ["refresh old"], world.Calls);
        Assert.Equal(code, (await accounts.RefreshAsync(default)).Code);
        AssertSession();

        void AssertSession()
        {
            Assert.Equal(token, world.Stored?.AccessToken);
            Assert.Equal(token is not null, accounts.TryGetSession(out var session));
            Assert.Equal(token, session?.AccessToken);
        }
    }

    /// <summary>
    /// Each token works only once, and both windows of the game keep theirs in one place. If this fails, a player with two open windows
    /// is signed out.
    /// </summary>
    [Fact]
    public async Task Two_windows_with_one_account_both_stay_signed_in()
    {
        using AccountSessionService first = world.Service(synchronizeProgress: false), second = world.Service(synchronizeProgress: false);
        var (good, given) = ("new", 0);
        world.Answer = () => Task.FromResult(
            world.Calls[^1] == $"refresh {good}" ? AccountWorld.SignedIn(good = $"{++given}") : AccountAuthenticationResult.Failed("Already used."));
        world.Stored = AccountWorld.Session(good);
        Assert.True((await first.RestoreAsync(default)).IsSuccess);
        Assert.True((await second.RestoreAsync(default)).IsSuccess);
        Assert.True((await first.RefreshAsync(default)).IsSuccess);
        Assert.Equal(["refresh new", "refresh 1", "refresh 2"], world.Calls);

        // Both windows ask at once, and the other one is faster.
        var honest = world.Answer;
        world.Answer = () =>
        {
            (world.Answer, good) = (honest, "faster");
            world.Stored = AccountWorld.Session(good);
            return honest();
        };
        Assert.True((await second.RefreshAsync(default)).IsSuccess);
        Assert.True(first.Read().SignedIn && second.Read().SignedIn);
        Assert.Equal(good, world.Stored!.RefreshToken);
    }

    [Fact]
    public async Task A_broken_connection_is_a_result_and_leaves_the_way_free()
    {
        using var accounts = world.Service(synchronizeProgress: false);
        world.Answer = () => throw new HttpRequestException();
        Assert.Equal(
            CommandResult.Failure(
                CommandResultCode.Unavailable,
                "Request failed; check your connection and try again. HttpRequestException"),
            await accounts.SignInAsync("a@b", "secret", default));
        Assert.Equal("Request failed; check your connection and try again.", accounts.Read().Status);

        world.Answer = () => throw new TaskCanceledException();
        Assert.Equal(Cancelled, await accounts.SignInAsync("a@b", "secret", default));

        world.Answer = () => Task.FromResult(AccountWorld.SignedIn("new"));
        Assert.True((await accounts.SignInAsync("a@b", "secret", default)).IsSuccess);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task An_account_being_deleted_has_no_session_and_cannot_be_signed_out(bool succeeds)
    {
        var answer = new TaskCompletionSource<CommandResult>();
        world.Deletion = () => answer.Task;
        using var accounts = world.Service();
        await accounts.SignInAsync("a@b", "secret", default);

        var deletion = accounts.DeleteAccountAsync(default);
        Assert.False(accounts.TryGetSession(out _));
        Assert.Equal(CommandResult.Failure(CommandResultCode.Conflict, "Account deletion is in progress."), accounts.SignOut());
        var refusal = CommandResult.Failure(CommandResultCode.Conflict, "Not now.");
        answer.SetResult(succeeds ? CommandResult.Success() : refusal);

        var result = await deletion;
        Assert.Equal(
            succeeds ? CommandResult.Success("Shared Zevrin account and Kelmar cloud progress deleted.") : refusal, result);
        Assert.Equal(!succeeds, accounts.TryGetSession(out _));
        Assert.Equal(succeeds, world.Stored is null);
        Assert.Equal(succeeds ? 0 : 3, world.Progress.Upgrades[AccountWorld.Armour]);
        Assert.Equal(succeeds, world.Progress.HasCampRewardClaims);
        Assert.Equal(succeeds, world.Calls.Contains("forget me"));
        Assert.True(accounts.SignOut().IsSuccess);
    }

    [Fact]
    public async Task An_account_cannot_be_deleted_during_a_match_or_without_a_session()
    {
        using var accounts = world.Service();
        Assert.Equal("Sign in first.", (await accounts.DeleteAccountAsync(default)).Message);
        await accounts.SignInAsync("a@b", "secret", default);
        world.HasActiveMatch = true;
        Assert.Equal(CommandResultCode.Conflict, (await accounts.DeleteAccountAsync(default)).Code);
        Assert.DoesNotContain("delete", world.Calls);
    }

    [Fact]
    public async Task The_end_of_the_service_voids_what_is_under_way()
    {
        var answer = new TaskCompletionSource<AccountAuthenticationResult>();
        world.Answer = () => answer.Task;
        world.Stored = AccountWorld.Session("old");
        var accounts = world.Service();
        var restore = accounts.RestoreAsync(default);

        accounts.Dispose();
        answer.SetResult(AccountAuthenticationResult.Failed("Expired."));

        Assert.Equal(Cancelled, await restore);
        Assert.Equal("old", world.Stored?.AccessToken);
        Assert.False(accounts.Read().SignedIn);
        Assert.Throws<ObjectDisposedException>(() => accounts.SignOut());
        await Assert.ThrowsAsync<ObjectDisposedException>(async () => await accounts.RefreshAsync(default));
    }
}
