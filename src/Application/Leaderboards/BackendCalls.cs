using Application.Commands;

namespace Application.Leaderboards;

internal static class BackendCalls
{
    /// <summary>What the backend answers; a result as well when the call is cancelled or breaks.</summary>
    public static async ValueTask<CommandResult> AttemptAsync(Func<ValueTask<CommandResult>> call, string brokenAnswer)
    {
        try
        {
            return await call();
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled();
        }
        catch (Exception)
        {
            return CommandResult.Failure(CommandResultCode.Unavailable, brokenAnswer);
        }
    }
}
