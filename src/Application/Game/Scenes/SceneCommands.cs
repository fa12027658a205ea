using Application.Commands;
using Application.Game.Lobby;

namespace Application.Game.Scenes;

/// <summary>Goes to another scene. The network session is left first.</summary>
public sealed record NavigateSceneCommand(SceneRoute Route) : GameCommand;

internal sealed class NavigateSceneHandler(INetworkSessionPort network, ISceneNavigationPort navigation)
    : ICommandHandler<NavigateSceneCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);
    private readonly ISceneNavigationPort navigation = Arguments.Required(navigation);

    public CommandResult Handle(NavigateSceneCommand command, CommandContext context) =>
        network.AfterLeaving(() => navigation.Navigate(command.Route));
}

/// <summary>Loads the present scene again. The network session is left first.</summary>
public sealed record RestartMatchCommand : GameCommand;

internal sealed class RestartMatchHandler(INetworkSessionPort network, ISceneNavigationPort navigation)
    : ICommandHandler<RestartMatchCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);
    private readonly ISceneNavigationPort navigation = Arguments.Required(navigation);

    public CommandResult Handle(RestartMatchCommand command, CommandContext context) =>
        network.AfterLeaving(navigation.RestartCurrentScene);
}

public sealed record QuitApplicationCommand : GameCommand;

internal sealed class QuitApplicationHandler(IApplicationLifetimePort application) : ICommandHandler<QuitApplicationCommand>
{
    private readonly IApplicationLifetimePort application = Arguments.Required(application);

    public CommandResult Handle(QuitApplicationCommand command, CommandContext context) => application.Quit();
}

public interface ISceneNavigationPort
{
    CommandResult Navigate(SceneRoute route);

    CommandResult RestartCurrentScene();
}

public interface IApplicationLifetimePort
{
    CommandResult Quit();
}
