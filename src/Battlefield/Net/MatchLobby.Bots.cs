using Application.Commands;
using Application.Game.Lobby;
using Application.Match.Bots;

namespace Battlefield.Net;

// The host of a challenge may give free places to bots.
public sealed partial class MatchLobby : IBotLobbyPort, IBotLobbyReadPort
{
    public CommandResult ReserveBotSlot(int slotIndex, BotLevel level) => AsHost(match => match.SeatBot(slotIndex, level));

    public CommandResult ReleaseBotSlot(int slotIndex) => AsHost(match => match.UnseatBot(slotIndex));

    public CommandResult StartBotMatch() => AsHost(static match => match.Start());

    public BotLobbyReadModel ReadBotLobby() => Host.OrNull() is { Standing: Standing.Playing } host ? host.Match.BotLobby : BotLobbyReadModel.Inactive;

    private static CommandResult AsHost(Action<HostedMatch> change)
    {
        if (Host.OrNull() is not { Standing: Standing.Playing } host)
            return Refuse(CommandResultCode.Unavailable, "Only a challenge's host can change its places.");
        change(host.Match);
        return CommandResult.Success();
    }
}
