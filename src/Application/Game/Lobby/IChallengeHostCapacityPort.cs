using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>A session that can look for a host with room for a new challenge.</summary>
public interface IChallengeHostCapacityPort
{
    CommandResult RequestHostCapacity(string directAddress);
}
