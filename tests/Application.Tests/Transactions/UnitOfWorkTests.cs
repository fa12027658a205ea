using Application.Commands;
using Application.Tests.Support;
using Application.Transactions;

namespace Application.Tests.Transactions;

public class UnitOfWorkTests
{
    private readonly CompatibilityCommandUnitOfWork work = new();
    private readonly List<string> done = [];

    [Theory]
    [InlineData(CommandResultCode.Success, "handled, first, second")]
    [InlineData(CommandResultCode.InsufficientResources, "handled")]
    [InlineData(CommandResultCode.Cancelled, "handled")]
    public async Task Staged_actions_run_in_order_and_only_if_their_command_succeeds(CommandResultCode code, string expected)
    {
        var result = await Run<Buy>(async () =>
        {
            work.Stage(() => done.Add("first"));
            await Task.Yield();
            work.Stage(() => done.Add("second"));
            done.Add("handled");
            return new CommandResult(code, "");
        });

        Assert.Equal(code, result.Code);
        Assert.Equal(expected, string.Join(", ", done));
    }

    [Fact]
    public async Task An_error_discards_staged_actions_and_the_next_command_runs()
    {
        await Assert.ThrowsAsync<FormatException>(() => Run<Buy>(() =>
        {
            work.Stage(() => done.Add("never"));
            throw new FormatException();
        }));
        await Assert.ThrowsAsync<FormatException>(() => Run<Buy>(() =>
        {
            work.Stage(() => throw new FormatException());
            return new(CommandResult.Success());
        }));

        Assert.True((await Run<Buy>(() => new(CommandResult.Success()))).IsSuccess);
        Assert.Empty(done);
    }

    [Fact]
    public async Task The_second_of_two_commands_waits_until_the_first_has_committed()
    {
        var backend = new TaskCompletionSource();
        var first = Run<Buy>(async () =>
        {
            work.Stage(() => done.Add("first committed"));
            await backend.Task;
            return CommandResult.Success();
        });
        var second = Run<Buy>(() =>
        {
            done.Add("second starts");
            return new(CommandResult.Success());
        });
        var beside = await Run<Look>(() => new(CommandResult.Success("seen")));
        using var impatience = new CancellationTokenSource();
        var third = Run<Buy>(() => throw new InvalidOperationException("Ran."), impatience.Token);
        impatience.Cancel();

        Assert.Equal("seen", beside.Message);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => third);
        Assert.Empty(done);
        backend.SetResult();
        await Task.WhenAll(first, second);
        Assert.Equal(["first committed", "second starts"], done);
    }

    [Fact]
    public async Task Transactions_dont_nest_but_a_plain_command_inside_joins_the_outer_one()
    {
        await Run<Buy>(async () =>
        {
            var error = await Assert.ThrowsAsync<InvalidOperationException>(
                () => Run<Buy>(() => new(CommandResult.Success())));
            Assert.Equal("Nested command transactions are not supported.", error.Message);
            await Run<Look>(() =>
            {
                work.Stage(() => done.Add("joined"));
                return new(CommandResult.Success());
            });
            Assert.Empty(done);
            return CommandResult.Success();
        });

        Assert.Equal(["joined"], done);
    }

    [Fact]
    public async Task Staging_an_action_without_a_transaction_throws()
    {
        var error = await Assert.ThrowsAsync<InvalidOperationException>(() => Run<Look>(() =>
        {
            work.Stage(() => done.Add("never"));
            return new(CommandResult.Success());
        }));
        Assert.Equal("No command transaction is active.", error.Message);
    }

    [Fact]
    public async Task Work_that_outlives_its_command_is_free_of_it()
    {
        var later = new TaskCompletionSource();
        Task<CommandResult>? following = null;
        await Run<Buy>(() =>
        {
            following = Follow();
            return new(CommandResult.Success());
        });
        later.SetResult();

        Assert.True((await following!).IsSuccess);

        async Task<CommandResult> Follow()
        {
            await later.Task;
            return await Run<Buy>(() => new(CommandResult.Success()));
        }
    }

    private Task<CommandResult> Run<TCommand>(Func<ValueTask<CommandResult>> handle, CancellationToken token = default)
        where TCommand : ICommand, new() =>
        new CommandBusBuilder()
            .Use(new TransactionMiddleware(work))
            .RegisterAsync(new Handler<TCommand>(handle))
            .Build(new Contexts(() => Contexts.Of(CommandScope.Game)))
            .Bus.DispatchAsync(new TCommand(), token).AsTask();

    private sealed record Buy : ITransactionalCommand
    {
        public CommandScope RequiredScope => CommandScope.Game;
    }

    private sealed record Look : ICommand;
}
