using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>A session that can be taken up again after the connection broke.</summary>
public interface IReconnectNetworkSessionPort
{
    CommandResult Reconnect(string address);
}
