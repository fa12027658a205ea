using Application.Commands;

namespace Application.Game.Lobby;

public sealed record JoinChallengeCommand(long ChallengeId) : GameCommand, ITransactionalCommand;

internal sealed class JoinChallengeHandler(INetworkSessionPort network) : ICommandHandler<JoinChallengeCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(JoinChallengeCommand command, CommandContext context) =>
        network.AfterLeaving(() => network.Join(command.ChallengeId));
}
