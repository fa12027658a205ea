using Application.Commands;
using Application.Game.Lobby;
using Engine.Networking;

namespace Battlefield.Network;

// Lets the player who has opened a challenge give free places to bots, whether the match is simulated here or on a server.
public sealed partial class MatchLobby : IBotLobbyPort
{
    public CommandResult ReserveBotSlot(int slotIndex) => SetBot(new(slotIndex, true));

    public CommandResult ReleaseBotSlot(int slotIndex) => SetBot(new(slotIndex, false));

    public CommandResult StartBotMatch() => Ask(new BeginMessage(), static (match, own, _) => match.Begin(own));

    public BotLobbyReadModel ReadBotLobby() => ReadPlaces();

    private static CommandResult SetBot(BotMessage wish) => Ask(wish, static (match, own, wish) => match.SetBot(own, wish));

    /// <param name="onHost">Fulfils the request if the match is simulated on this machine.</param>
    private static CommandResult Ask<TMessage>(TMessage wish, Action<HostedMatch, Connection, TMessage> onHost)
    {
        if (!ReadPlaces().CanConfigure) return Refuse(CommandResultCode.Unavailable, "Connect to the bot lobby before changing its slots.");
        if (Host.OrNull() is { } host) onHost(host.Match, host.Server!.Connections[0], wish);
        else Guest!.SendRequest(wish);
        return CommandResult.Success();
    }

    private static BotLobbyReadModel ReadPlaces() =>
        Host.OrNull() is { Standing: JoinState.Playing } host ? host.Match.Places.For(0)
        : Guest.OrNull() is { Place: >= 0 } guest ? guest.Places.For(guest.Place) : BotLobbyReadModel.Inactive;
}
