using Application.Commands;
using Application.Game.Lobby;

namespace Application.Game.Scenes;

/// <summary>Goes to another scene. The match ends and the network session is left first.</summary>
public sealed record NavigateSceneCommand(SceneRoute Route) : GameCommand;

internal sealed class NavigateSceneHandler(
    IActiveMatchLifetime matches, INetworkSessionPort network, ISceneNavigationPort navigation)
    : ICommandHandler<NavigateSceneCommand>
{
    private readonly IActiveMatchLifetime matches = Arguments.Required(matches);
    private readonly INetworkSessionPort network = Arguments.Required(network);
    private readonly ISceneNavigationPort navigation = Arguments.Required(navigation);

    public CommandResult Handle(NavigateSceneCommand command, CommandContext context)
    {
        matches.EndActiveMatch();
        return network.AfterLeaving(() => navigation.Navigate(command.Route));
    }
}
