using Application.Accounts;
using Application.Commands;
using Application.Scopes;
using Application.Tests.Support;
using Application.Transactions;

namespace Application.Tests.Accounts;

public class AccountScopeTests
{
    private readonly AccountWorld world = new();

    [Fact]
    public async Task A_player_signs_in_and_is_still_shown_after_the_scope_has_ended()
    {
        var scope = Scope(synchronizeProgress: true);
        var result = await scope.Commands.DispatchAsync(new SignInAccountCommand("a@b", "secret"));
        Assert.Equal(CommandResult.Success("Saved."), result);
        Assert.Equal("a@b", (await scope.Queries.QueryAsync(new GetAccountSessionQuery())).Email);
        Assert.NotNull(scope.ProgressSaves);
        world.Calls.Clear();

        scope.Dispose();
        scope.Dispose();

        Assert.Equal(["dispose"], world.Calls);
        Assert.True(scope.LifetimeToken.IsCancellationRequested);
        Assert.Equal(
            CommandResult.Cancelled("Account scope is disposed."),
            await scope.Commands.DispatchAsync(new SignOutAccountCommand()));
        Assert.True((await scope.Queries.QueryAsync(new GetAccountSessionQuery())).SignedIn);
    }

    [Fact]
    public async Task Synchronising_progress_with_the_account_is_optional()
    {
        using var scope = Scope(synchronizeProgress: false);
        await scope.Commands.DispatchAsync(new SignInAccountCommand("a@b", "secret"));
        Assert.Null(scope.ProgressSaves);
        Assert.Equal(["sign in a@b/secret"], world.Calls);
        Assert.Throws<ArgumentNullException>("progression", () => new AccountScopeDependencies(
            world, world, null, world, world, world, new Contexts(() => default), new CompatibilityCommandUnitOfWork()));
    }

    [Fact]
    public async Task Disposing_the_account_scope_cancels_waiting_commands()
    {
        var answer = new TaskCompletionSource<AccountAuthenticationResult>();
        world.Answer = () => answer.Task;
        var scope = Scope(synchronizeProgress: false);
        var first = scope.Commands.DispatchAsync(new SignInAccountCommand("a@b", "one")).AsTask();
        var second = scope.Commands.DispatchAsync(new SignInAccountCommand("a@b", "two")).AsTask();

        scope.Dispose();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => second);
        answer.SetResult(AccountWorld.SignedIn("late"));

        Assert.Equal(CommandResultCode.Cancelled, (await first).Code);
        Assert.Null(world.Stored);
    }

    private AccountScope Scope(bool synchronizeProgress) =>
        new(new(
            world, world, world, world, world, world,
            new ScopeCommandContextFactory(
                Contexts.Aslan, CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource()),
            new CompatibilityCommandUnitOfWork(),
            world,
            synchronizeProgress));
}
