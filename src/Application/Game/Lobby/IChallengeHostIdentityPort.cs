using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>A session whose challenges carry their host's name.</summary>
public interface IChallengeHostIdentityPort
{
    CommandResult Issue(string title, string hostName, GameChallengeFormat format);
}
