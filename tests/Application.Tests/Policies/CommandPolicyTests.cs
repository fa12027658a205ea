using Application.Commands;
using Application.Policies;
using Application.Tests.Support;

namespace Application.Tests.Policies;

public class CommandPolicyTests
{
    private static readonly CommandResult Malformed = CommandResult.Failure(CommandResultCode.Invalid, "Malformed.");
    private static readonly CommandResult Forbidden = CommandResult.Failure(CommandResultCode.Forbidden, "Forbidden.");

    [Theory]
    [InlineData(CommandScope.Match, false, false, "Command requires Game scope but was dispatched in Match scope.")]
    [InlineData(CommandScope.Game, false, false, "Malformed.")]
    [InlineData(CommandScope.Game, true, false, "Forbidden.")]
    [InlineData(CommandScope.Game, true, true, "")]
    public async Task Commands_are_checked_for_scope_then_values_then_authority(
        CommandScope scope, bool valid, bool allowed, string message)
    {
        var policies = new CommandPolicyRegistry().Register(
            new Policy<Knock>(valid ? CommandResult.Success() : Malformed),
            new Policy<Knock>(allowed ? CommandResult.Success() : Forbidden));
        var bus = Bus(policies.Build(), scope);

        var result = await bus.DispatchAsync(new Knock());

        Assert.Equal(message, result.Message);
        Assert.Equal(message == "", result.IsSuccess);
    }

    [Fact]
    public async Task A_command_without_a_scope_or_without_policies_goes_nowhere()
    {
        var bus = Bus(new CommandPolicyRegistry().Build(), CommandScope.Game);

        Assert.Equal(
            CommandResult.Failure(CommandResultCode.Invalid, "Application commands must declare their required scope."),
            await bus.DispatchAsync(new Stray()));
        await Assert.ThrowsAsync<CommandBusConfigurationException>(async () => await bus.DispatchAsync(new Knock()));
    }

    [Fact]
    public void A_built_registry_never_changes()
    {
        var open = new CommandPolicyRegistry();
        var built = open.Build();
        var policy = new Policy<Knock>(CommandResult.Success());

        Assert.Same(built, built.Build());
        Assert.Throws<InvalidOperationException>(() => built.Register(policy, policy));
        open.Register(policy, policy);
        Assert.Throws<CommandBusConfigurationException>(() => open.Register(policy, policy));
        Assert.Throws<CommandBusConfigurationException>(
            () => built.Validate(new Knock(), Contexts.Of(CommandScope.Game)));
        Assert.Throws<CommandBusConfigurationException>(() => new AuthorizationMiddleware(open));
    }

    private static ICommandBus Bus(CommandPolicyRegistry policies, CommandScope scope) =>
        new CommandBusBuilder()
            .Use(new ScopeValidationMiddleware())
            .Use(new StructuralValidationMiddleware(policies))
            .Use(new AuthorizationMiddleware(policies))
            .Register<Knock>(new Handler<Knock>(CommandResult.Success))
            .Build(new Contexts(() => Contexts.Of(scope)))
            .Bus;

    private sealed record Knock : ILocalOnlyCommand
    {
        public CommandScope RequiredScope => CommandScope.Game;
    }

    private sealed record Stray : ICommand;

    private sealed class Policy<TCommand>(CommandResult verdict) : ICommandValidator<TCommand>, ICommandAuthorizer<TCommand>
        where TCommand : ICommand
    {
        public CommandResult Validate(TCommand command, CommandContext context) => verdict;

        public CommandResult Authorize(TCommand command, CommandContext context) => verdict;
    }
}
