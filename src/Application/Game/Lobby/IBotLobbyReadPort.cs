namespace Application.Game.Lobby;

public interface IBotLobbyReadPort
{
    BotLobbyReadModel ReadBotLobby();
}
