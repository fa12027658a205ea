using Application.Accounts;
using Application.Accounts.Ports;
using Application.Commands;
using Application.Queries;
using Application.Scopes;
using Application.Transactions;
using SharedKernel.Identifiers;

namespace Application.Leaderboards;

/// <summary>Provides the commands and queries for leaderboards. Disposes its dependencies.</summary>
public sealed class LeaderboardScope : IDisposable
{
    private readonly ScopeLifetime lifetime = new();
    private readonly LeaderboardService service;
    private readonly OwnedDisposables owned;

    public LeaderboardScope(LeaderboardScopeDependencies dependencies)
    {
        ArgumentNullException.ThrowIfNull(dependencies);
        service = new(dependencies.Backend, dependencies.Identity, dependencies.Accounts);

        var commands = StandardPipeline.Create(LeaderboardCommandPolicies.Create(), dependencies.UnitOfWork)
            .RegisterAsync(new SubmitLeaderboardResultHandler(service))
            .RegisterAsync(new RefreshLeaderboardHandler(service))
            .RegisterAsync(new SetLeaderboardNameHandler(service))
            .Build(new LeaderboardContextFactory(service, dependencies.Correlations));
        Commands = new ScopedCommandBus(commands.Bus, lifetime, CommandResult.DispatchCancelled);
        Queries = new QueryBusBuilder()
            .Register(new GetLeaderboardHandler(service))
            .Build();
        AdoptionHook = new LeaderboardAdoptionHook(dependencies.Backend, dependencies.Identity);

        owned = new(service, dependencies.Backend, dependencies.Identity, dependencies.Accounts, dependencies.UnitOfWork);
    }

    public ICommandBus Commands { get; }

    /// <summary>Still answers after the scope was disposed.</summary>
    public IQueryBus Queries { get; }

    /// <summary>Called by the accounts when a player has signed in.</summary>
    public IPostSignInAdoptionHook AdoptionHook { get; }

    public void Dispose()
    {
        lifetime.Dispose();
        owned.Dispose();
    }

    /// <summary>Gives every command in the name of the player who is there at that moment, signed in or not.</summary>
    private sealed class LeaderboardContextFactory(LeaderboardService service, ICorrelationIdSource correlations)
        : ICommandContextFactory
    {
        public CommandContext Create() =>
            new(service.CurrentIdentity, correlations.Next(), CommandScope.Game, CommandAuthority.Player);
    }
}

/// <summary>The part of the leaderboards that the leaderboard panel uses.</summary>
public interface ILeaderboardPresentationScope
{
    bool IsConfigured { get; }

    ICommandBus Commands { get; }

    IQueryBus Queries { get; }

    PlayerId CurrentIdentity { get; }
}

/// <summary>The dependencies of a <see cref="LeaderboardScope"/>.</summary>
public sealed class LeaderboardScopeDependencies(
    ILeaderboardBackendPort backend,
    ILeaderboardIdentityStore identity,
    IAccountSessionAccessor accounts,
    ICorrelationIdSource correlations,
    ICommandUnitOfWork unitOfWork)
{
    public ILeaderboardBackendPort Backend { get; } = Arguments.Required(backend);

    public ILeaderboardIdentityStore Identity { get; } = Arguments.Required(identity);

    public IAccountSessionAccessor Accounts { get; } = Arguments.Required(accounts);

    public ICorrelationIdSource Correlations { get; } = Arguments.Required(correlations);

    public ICommandUnitOfWork UnitOfWork { get; } = Arguments.Required(unitOfWork);
}
