using Application.Game.Lobby;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Who has which place before a match begins. The host sends it to all players who have come.</summary>
/// <param name="AreOpen">Whether the match still waits for players or bots.</param>
internal readonly record struct PlacesMessage(bool AreOpen, bool CanStart, BotLobbySlotReadModel[] Places)
{
    /// <summary>Returns the places as seen by the player who has one of them. The player in the first place has opened the match.</summary>
    public BotLobbyReadModel For(int ownIndex) =>
        !AreOpen ? BotLobbyReadModel.Inactive
        : new(true, ownIndex == 0, CanStart, Places.Select(place => place with { IsOwn = place.Index == ownIndex }));
}

/// <summary>The player who has opened a match wants a bot in a place, or none there.</summary>
internal readonly record struct BotMessage(int Place, bool Plays);

/// <summary>The player who has opened a match wants it to begin.</summary>
internal readonly record struct BeginMessage;

/// <summary>Registers the messages about the places of a match that hasn't begun.</summary>
internal static class PlaceMessages
{
    public static void Register()
    {
        RecordCodec.Register<BeginMessage>(MatchMessages.LongestText);
        RecordCodec.Register<BotMessage>(MatchMessages.LongestText);
        Codecs.Register<BotLobbySlotReadModel>(
            static (to, place) =>
            {
                to.Signed(place.Index);
                to.Text(place.SlotId);
                to.Text(place.OccupantId);
                to.Bool(place.IsBot);
                to.Bool(place.IsConnected);
                to.Text(place.Name);
            },
            static from => new(from.Int(), from.Text(MatchMessages.LongestText), from.Text(MatchMessages.LongestText), from.Bool(), from.Bool())
            {
                Name = from.Text(MatchMessages.LongestText),
            });
        RecordCodec.Register<PlacesMessage>(MatchMessages.LongestText);
    }
}
