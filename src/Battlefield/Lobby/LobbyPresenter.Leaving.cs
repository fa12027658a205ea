using Application.Commands;
using Application.Game.Lobby;

namespace Battlefield.Lobby;

// Leaves matches. The other players are told that a player gives up before his connection ends.
public sealed partial class LobbyPresenter
{
    private static readonly TimeSpan GiveUpDelay = TimeSpan.FromSeconds(.1);

    private bool hasGivenUp;

    /// <summary>Takes back a challenge, gives up a match, or leaves a practice.</summary>
    public Task LeaveAsync() => Do("Leaving match...", "Match left.", GiveUpAndLeaveAsync);

    /// <summary>Gives up a match and stays to see how it ends.</summary>
    public Task GiveUpAsync() => Do("Leaving match...", "", token => commands.DispatchAsync(new WithdrawNetworkSessionCommand(), token).AsTask());

    private async Task<CommandResult> GiveUpAndLeaveAsync(CancellationToken token)
    {
        // If only the leaving failed last time, only that is tried again.
        if (!hasGivenUp)
        {
            var givenUp = await commands.DispatchAsync(new WithdrawNetworkSessionCommand(), token);
            if (!givenUp.IsSuccess) return givenUp;
            hasGivenUp = true;
            await delay(GiveUpDelay, default);
        }
        var left = await SendAsync(new LeaveNetworkSessionCommand(), default);
        if (!left.IsSuccess) return left;
        hasGivenUp = false;
        // After a match of four, the arena has to be loaded anew.
        return HasFourSeats ? await GoAsync(state.Arena) : left;
    }
}
