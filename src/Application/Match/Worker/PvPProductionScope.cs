using Application.Commands;
using Application.Game;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Application.Scopes;
using Application.Transactions;
using SharedKernel.Identifiers;

namespace Application.Match.Worker;

/// <summary>
/// A program that plays with others: its lobby, and where it simulates their matches the orders for them. Every match has a scope of its
/// own; whoever hands orders in keeps one and the same door.
/// </summary>
public sealed class PvPProductionScope : IDisposable, ICommandDispatcher
{
    private readonly Lock gate = new();
    private readonly Func<PvPWorkerCommandScope>? createMatch;
    private PvPWorkerCommandScope? match;
    private bool disposed;

    /// <param name="createMatch">Makes the scope of each match in turn. Nothing where none is simulated.</param>
    public PvPProductionScope(
        INetworkSessionPort network, PlayerId actor, ISceneNavigationPort? navigation = null, Func<PvPWorkerCommandScope>? createMatch = null)
    {
        (this.createMatch, match) = (createMatch, createMatch?.Invoke());
        GameScope = new(new NetworkGameScopeDependencies(
            network, new ScopeCommandContextFactory(actor, CommandScope.Game, CommandAuthority.Player, new NewCorrelationIdSource()),
            new CompatibilityCommandUnitOfWork(), navigation));
    }

    public GameScope GameScope { get; }

    /// <summary>Begins the next match. Orders for the last one that are still under way are cancelled.</summary>
    public void BeginMatch()
    {
        if (createMatch is null) throw new InvalidOperationException("No match is simulated here.");
        var next = createMatch();
        PvPWorkerCommandScope? last;
        lock (gate) (last, match) = disposed ? (next, null) : (match, next);
        last?.Dispose();
        ObjectDisposedException.ThrowIf(last == next, this);
    }

    public ValueTask<CommandResult> DispatchAsync(ICommand command, CommandContext context, CancellationToken cancellationToken)
    {
        PvPWorkerCommandScope? current;
        lock (gate) current = match;
        return current?.AuthenticatedDispatcher.DispatchAsync(command, context, cancellationToken)
            ?? new(CommandResult.Cancelled("No match is simulated here."));
    }

    public void Dispose()
    {
        PvPWorkerCommandScope? last;
        lock (gate) (last, match, disposed) = (match, null, true);
        last?.Dispose();
        GameScope.Dispose();
    }
}
