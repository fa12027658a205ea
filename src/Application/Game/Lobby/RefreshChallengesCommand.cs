using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>Looks for challenges anew, at the given address too unless it is empty.</summary>
public sealed record RefreshChallengesCommand(string DirectAddress) : GameCommand
{
    public string DirectAddress { get; } = DirectAddress ?? "";
}

internal sealed class RefreshChallengesHandler(INetworkSessionPort network) : ICommandHandler<RefreshChallengesCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(RefreshChallengesCommand command, CommandContext context) =>
        network.Refresh(command.DirectAddress);
}
