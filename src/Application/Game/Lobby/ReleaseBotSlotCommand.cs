using Application.Commands;

namespace Application.Game.Lobby;

public sealed record ReleaseBotSlotCommand(int SlotIndex) : GameCommand, ITransactionalCommand;

internal sealed class ReleaseBotSlotHandler(INetworkSessionPort network) : ICommandHandler<ReleaseBotSlotCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(ReleaseBotSlotCommand command, CommandContext context) =>
        network.Through<IBotLobbyPort>("bot lobbies", bots => bots.ReleaseBotSlot(command.SlotIndex));
}
