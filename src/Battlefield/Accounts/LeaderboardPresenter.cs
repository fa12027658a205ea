using Application.Commands;
using Application.Leaderboards;
using Domain.Match.Rankings;

namespace Battlefield.Accounts;

/// <summary>Shows the last known state of a leaderboard at once, and then the current one.</summary>
public sealed class LeaderboardPresenter(ILeaderboardPresentationScope scope, ILeaderboardView view)
{
    public async Task<CommandResult> ShowAsync(LeaderboardMode mode, CancellationToken cancellationToken)
    {
        try
        {
            await RenderAsync(mode, busy: true, cancellationToken);
            var result = await scope.Commands.DispatchAsync(new RefreshLeaderboardCommand(mode), cancellationToken);
            await RenderAsync(mode, busy: false, cancellationToken);
            return result;
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled("Command dispatch was cancelled.");
        }
    }

    /// <summary>
    /// Changes the player's name and refreshes the board. Returns the result of the change, whether or not the board could be loaded.
    /// </summary>
    public async Task<CommandResult> SetNameAsync(string playerName, LeaderboardMode mode, CancellationToken cancellationToken)
    {
        try
        {
            var result = await scope.Commands.DispatchAsync(new SetLeaderboardNameCommand(playerName), cancellationToken);
            await ShowAsync(mode, cancellationToken);
            return result;
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled("Command dispatch was cancelled.");
        }
    }

    private async Task RenderAsync(LeaderboardMode mode, bool busy, CancellationToken cancellationToken)
    {
        var board = await scope.Queries.QueryAsync(new GetLeaderboardQuery(mode), cancellationToken);
        view.Render(LeaderboardPresentationPolicy.Project(board, scope.CurrentIdentity), busy);
    }
}

public interface ILeaderboardView
{
    /// <param name="busy">Whether a request is under way, so that no other can be made.</param>
    void Render(LeaderboardPresentationModel model, bool busy);
}
