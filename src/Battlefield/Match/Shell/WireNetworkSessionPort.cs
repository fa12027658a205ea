using Application.Commands;
using Application.Game.Lobby;
using Engine.Networking;

namespace Battlefield.Match.Shell;

/// <summary>Knows whether this machine plays with others, and leaves them. It can't begin anything.</summary>
public sealed class WireNetworkSessionPort : INetworkSessionPort
{
    public bool IsActive => Running != null;

    private static NetworkManager? Running => Find.All<NetworkManager>().FirstOrDefault(static manager => manager.IsOnline);

    public CommandResult Issue(string title, GameChallengeFormat format) => Unavailable;

    public CommandResult Refresh(string directAddress) => Unavailable;

    public CommandResult Join(long challengeId) => Unavailable;

    public CommandResult JoinDirect(string address) => Unavailable;

    public CommandResult Leave()
    {
        Running.OrNull()?.Stop();
        return CommandResult.Success();
    }

    public ChallengeBrowserReadModel Read() => new(false, null, null, false, null, false, null);

    private static CommandResult Unavailable => CommandResult.Failure(CommandResultCode.Unavailable, "");
}
