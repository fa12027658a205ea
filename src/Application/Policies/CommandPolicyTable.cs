using Application.Commands;

namespace Application.Policies;

/// <summary>Writes down, a line for each command, who may give it and what its values must be.</summary>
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
