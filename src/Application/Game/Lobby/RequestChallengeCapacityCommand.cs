using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>Looks for a host with room for a new challenge.</summary>
public sealed record RequestChallengeCapacityCommand(string DirectAddress) : GameCommand
{
    public string DirectAddress { get; } = DirectAddress ?? "";
}

internal sealed class RequestChallengeCapacityHandler(INetworkSessionPort network)
    : ICommandHandler<RequestChallengeCapacityCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(RequestChallengeCapacityCommand command, CommandContext context) =>
        network.Through<IChallengeHostCapacityPort>(
            "host capacity intent", hosts => hosts.RequestHostCapacity(command.DirectAddress));
}
