using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Scopes;

public interface ICorrelationIdSource
{
    CorrelationId Next();
}

/// <summary>Makes a new id for every command.</summary>
public sealed class NewCorrelationIdSource : ICorrelationIdSource
{
    public CorrelationId Next() => CorrelationId.New();
}

/// <summary>Gives every command the same actor, scope and authority, and a new correlation id.</summary>
public sealed class ScopeCommandContextFactory : ICommandContextFactory
{
    private readonly PlayerId? actorId;
    private readonly CommandScope scope;
    private readonly CommandAuthority authority;
    private readonly ICorrelationIdSource correlations;

    public ScopeCommandContextFactory(
        PlayerId? actorId, CommandScope scope, CommandAuthority authority, ICorrelationIdSource correlations)
    {
        if (authority == CommandAuthority.Player && !CommandContext.IsPresent(actorId))
            throw new ArgumentException("Player authority requires a player ID.", nameof(actorId));
        (this.actorId, this.scope, this.authority) = (actorId, scope, authority);
        this.correlations = Arguments.Required(correlations);
    }

    public CommandContext Create()
    {
        var correlationId = correlations.Next();
        return correlationId.IsEmpty
            ? throw new InvalidOperationException("Correlation source returned an empty ID.")
            : new(actorId, correlationId, scope, authority);
    }
}
