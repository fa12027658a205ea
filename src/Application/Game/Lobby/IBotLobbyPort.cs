using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>A session in which bots may take places.</summary>
public interface IBotLobbyPort
{
    CommandResult ReserveBotSlot(int slotIndex);

    CommandResult ReleaseBotSlot(int slotIndex);

    CommandResult StartBotMatch();
}
