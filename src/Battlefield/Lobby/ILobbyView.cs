namespace Battlefield.Lobby;

public interface ILobbyView
{
    void Show(LobbyState state);
}
