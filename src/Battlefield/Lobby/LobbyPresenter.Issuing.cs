using Application.Commands;
using Application.Game.Lobby;

namespace Battlefield.Lobby;

// Issues challenges. Each needs a machine that has room for its match.
public sealed partial class LobbyPresenter
{
    private const int MaxQueries = 60;

    private static readonly TimeSpan QueryInterval = TimeSpan.FromSeconds(.5);

    /// <summary>Issues a challenge. In an arena for four, that begins with the page of their seats.</summary>
    public Task IssueAsync(string taunt) =>
        HasFourSeats ? PracticeAsync(taunt)
        : Do("Creating challenge...", "", token => SendWhereThereIsRoomAsync(
            new IssueChallengeCommand(TauntOrDefault(taunt), HostName, GameChallengeFormat.OneVsOne), token));

    /// <summary>Opens a match whose seats bots may take.</summary>
    public Task PracticeAsync(string taunt) => Do("Starting practice lobby...", "Practice lobby started.", token =>
    {
        CreateBotLobbyCommand command = new(TauntOrDefault(taunt), HostName);
        // Practice for a duel runs on the player's own machine.
        return HasFourSeats ? SendWhereThereIsRoomAsync(command, token) : SendAsync(command, token);
    });

    private async Task<CommandResult> SendWhereThereIsRoomAsync<TCommand>(TCommand command, CancellationToken token)
        where TCommand : ICommand
    {
        var isIssued = false;
        try
        {
            for (var asked = 0; ; asked++)
            {
                await SynchronizeAsync(token);
                if (state.Session.WorkerAvailable)
                {
                    var issued = await SendAsync(command, token);
                    isIssued = issued.IsSuccess;
                    return issued;
                }
                if (asked == MaxQueries)
                    return CommandResult.Failure(CommandResultCode.Unavailable, "No match worker became available within 30 seconds.");
                ShowMessage("Waiting for a match worker.");
                var request = await commands.DispatchAsync(new RequestChallengeCapacityCommand(LocalAddress), token);
                if (!request.IsSuccess) return request;
                await delay(QueryInterval, token);
            }
        }
        finally
        {
            // The machine that keeps a place for this challenge may give it to another one.
            if (!isIssued) await commands.DispatchAsync(new RefreshChallengesCommand(LocalAddress), default);
        }
    }
}
