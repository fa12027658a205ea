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
