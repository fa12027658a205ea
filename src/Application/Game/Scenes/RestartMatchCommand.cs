using Application.Commands;
using Application.Game.Lobby;

namespace Application.Game.Scenes;

/// <summary>Loads the present scene again. The match ends and the network session is left first.</summary>
public sealed record RestartMatchCommand : GameCommand;

internal sealed class RestartMatchHandler(
    IActiveMatchLifetime matches, INetworkSessionPort network, ISceneNavigationPort navigation)
    : ICommandHandler<RestartMatchCommand>
{
    private readonly IActiveMatchLifetime matches = Arguments.Required(matches);
    private readonly INetworkSessionPort network = Arguments.Required(network);
    private readonly ISceneNavigationPort navigation = Arguments.Required(navigation);

    public CommandResult Handle(RestartMatchCommand command, CommandContext context)
    {
        matches.EndActiveMatch();
        return network.AfterLeaving(navigation.RestartCurrentScene);
    }
}
