/*
 * Builds a command bus and a query bus for debugging a match, both working on the same
 * administration port. Commands go through a pipeline made from the debug policies and the unit of
 * work to the handler registered for their type, while queries go to GetDebugMatchStateHandler.
 * Both buses are wrapped with the same lifetime, so disposing of the scope ends them together.
 */
using Application.Commands;
using Application.Queries;
using Application.Scopes;
using Application.Transactions;

namespace Application.Match.Debugging;

/// <summary>The developer's commands and queries for one match that is simulated here.</summary>
public sealed class DebugMatchScope : IDisposable
{
    private readonly ScopeLifetime lifetime = new();

    public DebugMatchScope(IDebugMatchAdministrationPort administration, ICommandUnitOfWork unitOfWork)
    {
        ArgumentNullException.ThrowIfNull(administration);
        ArgumentNullException.ThrowIfNull(unitOfWork);
        // Each command in DebugMatchCommandPolicies gets its handler here, so a new one has to be
        // added in both places. The context factory supplies the debug authority that those
        // policies ask for.
        var commands = StandardPipeline.Create(DebugMatchCommandPolicies.Create(), unitOfWork)
            .Register(new AddMatchResourcesDebugHandler(administration))
            .Register(new TriggerNextWaveDebugHandler(administration))
            .Register(new KillAllEnemiesDebugHandler(administration))
            .Register(new HealVillageDebugHandler(administration))
            .Register(new CompleteMatchVictoryDebugHandler(administration))
            .Build(new ScopeCommandContextFactory(null, CommandScope.Match, CommandAuthority.Debug, new NewCorrelationIdSource()));
        // The wrapped bus is exposed because handing out the inner one would bypass the lifetime.
        Commands = new ScopedCommandBus(commands.Bus, lifetime, "Debug match scope is disposed.");
        var queries = new QueryBusBuilder().Register(new GetDebugMatchStateHandler(administration)).Build();
        Queries = new ScopedQueryBus(queries, lifetime, nameof(DebugMatchScope));
    }

    public ICommandBus Commands { get; }

    public IQueryBus Queries { get; }

    /// <summary>
    /// Ends the shared lifetime only. The port and the unit of work came from the caller and aren't
    /// disposed of here.
    /// </summary>
    public void Dispose() => lifetime.Dispose();
}

public sealed record GetDebugMatchStateQuery : IQuery<DebugMatchReadModel>;

internal sealed class GetDebugMatchStateHandler(IDebugMatchAdministrationPort administration)
    : IQueryHandler<GetDebugMatchStateQuery, DebugMatchReadModel>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public DebugMatchReadModel Handle(GetDebugMatchStateQuery query) => administration.ReadDebugState();
}

/// <summary>The numbers that the developer's panel shows.</summary>
public readonly record struct DebugMatchReadModel
{
    public DebugMatchReadModel(int currentWave, long resources, int aliveEnemies)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(currentWave);
        ArgumentOutOfRangeException.ThrowIfNegative(resources);
        ArgumentOutOfRangeException.ThrowIfNegative(aliveEnemies);
        (CurrentWave, Resources, AliveEnemies) = (currentWave, resources, aliveEnemies);
    }

    public int CurrentWave { get; }

    public long Resources { get; }

    public int AliveEnemies { get; }
}
