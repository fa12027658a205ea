using System.Collections.Frozen;
using Application.Commands;

namespace Application.Policies;

/// <summary>Holds one validator and one authorizer for every command of a scope. Once built, a registry never changes.</summary>
public sealed class CommandPolicyRegistry
{
    private readonly IDictionary<Type, ICommandPolicyInvoker> policies;
    private readonly bool isBuilt;

    public CommandPolicyRegistry()
        : this(new Dictionary<Type, ICommandPolicyInvoker>(), false)
    {
    }

    private CommandPolicyRegistry(IDictionary<Type, ICommandPolicyInvoker> policies, bool isBuilt) =>
        (this.policies, this.isBuilt) = (policies, isBuilt);

    private interface ICommandPolicyInvoker
    {
        CommandResult Validate(ICommand command, CommandContext context);

        CommandResult Authorize(ICommand command, CommandContext context);
    }

    public CommandPolicyRegistry Register<TCommand>(
        ICommandValidator<TCommand> validator, ICommandAuthorizer<TCommand> authorizer)
        where TCommand : ICommand
    {
        if (isBuilt) throw new InvalidOperationException("A built command policy registry is immutable.");
        ArgumentNullException.ThrowIfNull(validator);
        ArgumentNullException.ThrowIfNull(authorizer);
        return policies.TryAdd(typeof(TCommand), new CommandPolicyInvoker<TCommand>(validator, authorizer))
            ? this
            : throw new CommandBusConfigurationException(
                $"Policies are already registered for '{typeof(TCommand).FullName}'.");
    }

    /// <summary>Returns a copy that can only be read. This registry can still be added to.</summary>
    public CommandPolicyRegistry Build() => isBuilt ? this : new(policies.ToFrozenDictionary(), true);

    public void RequireBuilt()
    {
        if (!isBuilt) throw new CommandBusConfigurationException("Command policy registry must be built before use.");
    }

    public CommandResult Validate(ICommand command, CommandContext context) => Resolve(command).Validate(command, context);

    public CommandResult Authorize(ICommand command, CommandContext context) => Resolve(command).Authorize(command, context);

    private ICommandPolicyInvoker Resolve(ICommand command)
    {
        ArgumentNullException.ThrowIfNull(command);
        return policies.TryGetValue(command.GetType(), out var policy)
            ? policy
            : throw new CommandBusConfigurationException(
                $"No policies are registered for '{command.GetType().FullName}'.");
    }

    private sealed class CommandPolicyInvoker<TCommand>(
        ICommandValidator<TCommand> validator, ICommandAuthorizer<TCommand> authorizer) : ICommandPolicyInvoker
        where TCommand : ICommand
    {
        public CommandResult Validate(ICommand command, CommandContext context) =>
            validator.Validate((TCommand)command, context);

        public CommandResult Authorize(ICommand command, CommandContext context) =>
            authorizer.Authorize((TCommand)command, context);
    }
}

/// <summary>Builds a registry from one line for each command, which says who may give it and which values are valid.</summary>
internal sealed class CommandPolicyTable(string invalid, string forbidden)
{
    private readonly CommandPolicyRegistry policies = new();

    public CommandPolicyTable Player<TCommand>(Predicate<TCommand>? valid = null)
        where TCommand : ICommand =>
        Add(CommandAuthority.Player, valid);

    public CommandPolicyTable System<TCommand>(Predicate<TCommand>? valid = null)
        where TCommand : ICommand =>
        Add(CommandAuthority.System, valid);

    public CommandPolicyTable Debug<TCommand>(Predicate<TCommand>? valid = null)
        where TCommand : ICommand =>
        Add(CommandAuthority.Debug, valid);

    public CommandPolicyRegistry Build() => policies.Build();

    private CommandPolicyTable Add<TCommand>(CommandAuthority authority, Predicate<TCommand>? valid)
        where TCommand : ICommand
    {
        policies.Register(
            new PredicateValidator<TCommand>(valid ?? (_ => true), invalid),
            new AuthorityAuthorizer<TCommand>(authority, forbidden));
        return this;
    }
}
