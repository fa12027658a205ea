using Application.Commands;
using Application.Game.Lobby;

namespace Battlefield.Lobby;

// A challenge needs a machine that has room for its match.
public sealed partial class LobbyPresenter
{
    private const int MostQuestions = 60;

    private static readonly TimeSpan BetweenQuestions = TimeSpan.FromSeconds(.5);

    /// <summary>Calls others out. Where four meet, that begins with their seats.</summary>
    public Task IssueAsync(string taunt) =>
        HasFourSeats ? PracticeAsync(taunt) : Do("Creating challenge...", "", token => IssueWhereThereIsRoomAsync(Worded(taunt), token));

    private async Task<CommandResult> IssueWhereThereIsRoomAsync(string taunt, CancellationToken token)
    {
        var isIssued = false;
        try
        {
            for (var asked = 0; ; asked++)
            {
                await SynchronizeAsync(token);
                if (state.Session.WorkerAvailable)
                {
                    var issued = await SendAsync(new IssueChallengeCommand(taunt, HostName, GameChallengeFormat.OneVsOne), token);
                    isIssued = issued.IsSuccess;
                    return issued;
                }
                if (asked == MostQuestions)
                    return CommandResult.Failure(CommandResultCode.Unavailable, "No match worker became available within 30 seconds.");
                Say("Waiting for a match worker.");
                var request = await commands.DispatchAsync(new RequestChallengeCapacityCommand(ThisMachine), token);
                if (!request.IsSuccess) return request;
                await rest(BetweenQuestions, token);
            }
        }
        finally
        {
            // Whoever keeps a place for it may give that away.
            if (!isIssued) await commands.DispatchAsync(new RefreshChallengesCommand(ThisMachine), default);
        }
    }
}
