using System.Diagnostics.CodeAnalysis;
using SharedKernel.Identifiers;

namespace Application.Commands;

/// <summary>The player who gives a command, where it runs, and by which authority.</summary>
public readonly record struct CommandContext
{
    public CommandContext(PlayerId? actorId, CorrelationId correlationId, CommandScope scope, CommandAuthority authority)
    {
        if (correlationId.IsEmpty) throw new ArgumentException("Correlation ID cannot be empty.", nameof(correlationId));
        if (authority == CommandAuthority.Player && !IsPresent(actorId))
            throw new ArgumentException("Player authority requires an actor ID.", nameof(actorId));
        (ActorId, CorrelationId, Scope, Authority) = (actorId, correlationId, scope, authority);
    }

    /// <summary>The player on whose behalf the command runs.</summary>
    public PlayerId? ActorId { get; }

    public CorrelationId CorrelationId { get; }

    public CommandScope Scope { get; }

    public CommandAuthority Authority { get; }

    /// <summary>Whether the buses accept this context. A default one is not valid.</summary>
    public bool IsValid =>
        !CorrelationId.IsEmpty
        && Scope is CommandScope.Game or CommandScope.Match
        && Authority switch
        {
            CommandAuthority.Player => HasActor,
            CommandAuthority.System or CommandAuthority.Debug => true,
            _ => false,
        };

    /// <summary>Whether a player stands behind the command.</summary>
    internal bool HasActor => IsPresent(ActorId);

    internal static bool IsPresent([NotNullWhen(true)] PlayerId? actor) => actor is { IsEmpty: false };
}

/// <summary>The authority by which a command is given.</summary>
public enum CommandAuthority
{
    /// <summary>A player, here or over the network.</summary>
    Player = 0,

    /// <summary>The program itself, for example when a match ends.</summary>
    System = 1,

    /// <summary>The developer's panel.</summary>
    Debug = 2,
}

public interface ICommandContextFactory
{
    /// <summary>Returns a context for one dispatch, with a correlation id of its own.</summary>
    CommandContext Create();
}
