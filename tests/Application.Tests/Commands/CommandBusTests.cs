using Application.Commands;
using Application.Tests.Support;

namespace Application.Tests.Commands;

public class CommandBusTests
{
    private readonly Contexts contexts = new(() => Contexts.Of(CommandScope.Game));

    [Fact]
    public async Task The_first_middleware_sees_a_command_first_and_its_result_last()
    {
        var way = new List<string>();
        var buses = new CommandBusBuilder().Use(Passing("A")).Use(Passing("B")).Use(Passing("C"))
            .Register<Greet>(new Handler<Greet>(() =>
            {
                way.Add("handler");
                return CommandResult.Success("hello");
            }))
            .Build(contexts);

        var result = await buses.Bus.DispatchAsync(new Greet());

        Assert.Equal("hello", result.Message);
        Assert.Equal(["A in", "B in", "C in", "handler", "C out", "B out", "A out"], way);

        Stage Passing(string name) => new(async (next, command, context, token) =>
        {
            way.Add($"{name} in");
            var passed = await next(command, context, token);
            way.Add($"{name} out");
            return passed;
        });
    }

    [Fact]
    public async Task A_command_that_goes_nowhere_uses_up_no_context()
    {
        var bus = new CommandBusBuilder().Build(contexts).Bus;

        Assert.Equal(
            CommandResult.Failure(CommandResultCode.Invalid, "Command cannot be null."), await bus.DispatchAsync<Greet>(null!));
        Assert.Equal(
            CommandResult.Cancelled("Command dispatch was cancelled."),
            await bus.DispatchAsync(new Greet(), new CancellationToken(true)));
        Assert.Equal(0, contexts.Made);
    }

    [Fact]
    public async Task A_dispatch_cancelled_on_its_way_never_reaches_the_handler()
    {
        using var cancellation = new CancellationTokenSource();
        var buses = new CommandBusBuilder()
            .Use(new Stage((next, command, context, token) =>
            {
                cancellation.Cancel();
                return next(command, context, token);
            }))
            .Register<Greet>(new Handler<Greet>((_, _, _) => throw new InvalidOperationException("Reached.")))
            .Build(contexts);

        var result = await buses.Bus.DispatchAsync(new Greet(), cancellation.Token);

        Assert.Equal(CommandResultCode.Cancelled, result.Code);
    }

    [Fact]
    public async Task A_command_is_handled_only_by_the_handler_of_its_exact_type()
    {
        var buses = new CommandBusBuilder().RegisterAsync(new Handler<Greet>(CommandResult.Success)).Build(contexts);

        Assert.True((await buses.Bus.DispatchAsync<ICommand>(new Greet())).IsSuccess);
        var error = await Assert.ThrowsAsync<CommandBusConfigurationException>(
            async () => await buses.Bus.DispatchAsync<Greet>(new GreetLoudly()));
        Assert.Equal($"No handler is registered for '{typeof(GreetLoudly).FullName}'.", error.Message);
    }

    [Fact]
    public void A_command_cannot_have_both_a_synchronous_and_an_asynchronous_handler()
    {
        var builder = new CommandBusBuilder().Register<Greet>(new Handler<Greet>(CommandResult.Success));
        Assert.Throws<CommandBusConfigurationException>(
            () => builder.RegisterAsync(new Handler<Greet>(CommandResult.Success)));
    }

    [Fact]
    public async Task Handlers_registered_after_a_bus_was_built_are_not_part_of_it()
    {
        var builder = new CommandBusBuilder();
        var early = builder.Build(contexts).Bus;
        var late = builder.Register<Greet>(new Handler<Greet>(CommandResult.Success)).Build(contexts).Bus;

        Assert.True((await late.DispatchAsync(new Greet())).IsSuccess);
        await Assert.ThrowsAsync<CommandBusConfigurationException>(async () => await early.DispatchAsync(new Greet()));
    }

    [Fact]
    public async Task A_handler_that_returns_no_result_is_named()
    {
        var silentHandler = new CommandBusBuilder().Register<Greet>(new Handler<Greet>(() => default(CommandResult)));
        var silentStage = new CommandBusBuilder().Use(new Stage((_, _, _, _) => default));

        var error = await Assert.ThrowsAsync<InvalidOperationException>(
            async () => await silentHandler.Build(contexts).Bus.DispatchAsync(new Greet()));
        Assert.Equal($"Handler for '{typeof(Greet).FullName}' returned an uninitialized result.", error.Message);
        error = await Assert.ThrowsAsync<InvalidOperationException>(
            async () => await silentStage.Build(contexts).Bus.DispatchAsync(new Greet()));
        Assert.Equal($"Command middleware '{typeof(Stage).FullName}' returned an uninitialized result.", error.Message);
    }

    [Fact]
    public async Task The_command_bus_refuses_an_incomplete_context()
    {
        var buses = new CommandBusBuilder().Build(new Contexts(() => default));

        await Assert.ThrowsAsync<CommandBusConfigurationException>(async () => await buses.Bus.DispatchAsync(new Greet()));
        await Assert.ThrowsAsync<CommandBusConfigurationException>(
            async () => await buses.Dispatcher.DispatchAsync(null!, default, default));
    }

    private record Greet : ICommand;

    private sealed record GreetLoudly : Greet;
}
