namespace Application.Game.Lobby;

public enum NetworkJoinIntent
{
    Ordinary = 0,
    Reconnect = 1,
}
