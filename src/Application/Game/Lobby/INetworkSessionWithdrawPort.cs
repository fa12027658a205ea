using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>A session whose challenge can be taken back.</summary>
public interface INetworkSessionWithdrawPort
{
    CommandResult Withdraw();
}
