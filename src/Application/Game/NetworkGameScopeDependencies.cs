using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Scenes;
using Application.Transactions;

namespace Application.Game;

/// <summary>What the game works with where players only meet each other.</summary>
public sealed class NetworkGameScopeDependencies(
    INetworkSessionPort network,
    ICommandContextFactory contextFactory,
    ICommandUnitOfWork unitOfWork,
    ISceneNavigationPort? navigation = null)
{
    public INetworkSessionPort Network { get; } = Arguments.Required(network);

    public ICommandContextFactory ContextFactory { get; } = Arguments.Required(contextFactory);

    public ICommandUnitOfWork UnitOfWork { get; } = Arguments.Required(unitOfWork);

    /// <summary>Nothing where scenes are changed by others.</summary>
    public ISceneNavigationPort? Navigation { get; } = navigation;
}
