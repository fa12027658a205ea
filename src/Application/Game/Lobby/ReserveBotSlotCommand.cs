using Application.Commands;

namespace Application.Game.Lobby;

public sealed record ReserveBotSlotCommand(int SlotIndex) : GameCommand, ITransactionalCommand;

internal sealed class ReserveBotSlotHandler(INetworkSessionPort network) : ICommandHandler<ReserveBotSlotCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(ReserveBotSlotCommand command, CommandContext context) =>
        network.Through<IBotLobbyPort>("bot lobbies", bots => bots.ReserveBotSlot(command.SlotIndex));
}
