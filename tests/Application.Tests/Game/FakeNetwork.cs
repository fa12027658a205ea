using Application.Commands;
using Application.Game.Lobby;

namespace Application.Tests.Game;

/// <summary>A network session that records all that is asked of it.</summary>
internal class FakeNetwork(List<string> calls) : INetworkSessionPort
{
    public bool IsActive { get; set; }

    public bool CanReconnect { get; init; }

    public CommandResult LeaveResult { get; init; } = CommandResult.Success();

    protected List<string> Calls => calls;

    public CommandResult Issue(string title, GameChallengeFormat format) => Note($"issue {title} {format}");

    public CommandResult Refresh(string directAddress) => Note($"refresh {directAddress}");

    public CommandResult Join(long challengeId) => Note($"join {challengeId}");

    public CommandResult JoinDirect(string address) => Note($"join {address}");

    public CommandResult Leave()
    {
        Note("leave");
        return LeaveResult;
    }

    public ChallengeBrowserReadModel Read() => new(IsActive, null, null, CanReconnect, null, false, null);

    protected CommandResult Note(string call)
    {
        calls.Add(call);
        return CommandResult.Success();
    }
}
