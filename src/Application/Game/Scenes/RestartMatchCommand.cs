using Application.Commands;
using Application.Game.Lobby;

namespace Application.Game.Scenes;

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
