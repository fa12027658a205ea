using Application.Commands;
using Application.Leaderboards;
using Domain.Match.Rankings;

namespace Battlefield.Accounts;

/// <summary>Shows a board as it was last known, and then as it is.</summary>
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

    /// <summary>Answers what came of the name, whatever came of the board after it.</summary>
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
    /// <param name="busy">A request is under way, and nothing else can be asked.</param>
    void Render(LeaderboardPresentationModel model, bool busy);
}
