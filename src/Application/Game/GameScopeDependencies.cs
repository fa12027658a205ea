using Application.Commands;
using Application.Game.Lobby;
using Application.Game.Progression;
using Application.Game.Scenes;
using Application.Game.Settings;
using Application.Game.Villages;
using Application.Transactions;

namespace Application.Game;

/// <summary>The dependencies of a game that offers no challenges. Its network session can only be left, never joined.</summary>
public sealed class LocalGameScopeDependencies(
    ISceneNavigationPort navigation,
    IApplicationLifetimePort application,
    IAudioSettingsPort audio,
    IProgressionPort progression,
    IMapAccessPort map,
    INetworkSessionPort network,
    ICommandContextFactory contextFactory,
    ICommandUnitOfWork unitOfWork)
{
    public ISceneNavigationPort Navigation { get; } = Arguments.Required(navigation);

    public IApplicationLifetimePort Application { get; } = Arguments.Required(application);

    public IAudioSettingsPort Audio { get; } = Arguments.Required(audio);

    public IProgressionPort Progression { get; } = Arguments.Required(progression);

    public IMapAccessPort Map { get; } = Arguments.Required(map);

    public INetworkSessionPort Network { get; } = Arguments.Required(network);

    public ICommandContextFactory ContextFactory { get; } = Arguments.Required(contextFactory);

    public ICommandUnitOfWork UnitOfWork { get; } = Arguments.Required(unitOfWork);
}

/// <summary>The dependencies of a game in which players only meet each other.</summary>
public sealed class NetworkGameScopeDependencies(
    INetworkSessionPort network,
    ICommandContextFactory contextFactory,
    ICommandUnitOfWork unitOfWork,
    ISceneNavigationPort? navigation = null)
{
    public INetworkSessionPort Network { get; } = Arguments.Required(network);

    public ICommandContextFactory ContextFactory { get; } = Arguments.Required(contextFactory);

    public ICommandUnitOfWork UnitOfWork { get; } = Arguments.Required(unitOfWork);

    /// <summary>Null where other parts of the program change scenes.</summary>
    public ISceneNavigationPort? Navigation { get; } = navigation;
}
