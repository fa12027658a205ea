using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>
/// Challenges between players and the session that comes of them. What only some sessions can do is an interface of its
/// own that the same object implements.
/// </summary>
public interface INetworkSessionPort
{
    bool IsActive { get; }

    CommandResult Issue(string title, GameChallengeFormat format);

    /// <summary>Looks for challenges anew, at the given address too unless it is empty.</summary>
    CommandResult Refresh(string directAddress);

    CommandResult Join(long challengeId);

    CommandResult JoinDirect(string address);

    CommandResult Leave();

    ChallengeBrowserReadModel Read();
}
