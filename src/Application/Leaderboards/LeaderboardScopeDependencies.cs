using Application.Accounts;
using Application.Scopes;
using Application.Transactions;

namespace Application.Leaderboards;

/// <summary>What a game gives its leaderboards to work with.</summary>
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
