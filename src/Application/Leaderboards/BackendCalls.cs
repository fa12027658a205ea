using Application.Commands;

namespace Application.Leaderboards;

internal static class BackendCalls
{
    /// <summary>Returns the backend's answer. A cancelled or failed call becomes a result too, instead of an exception.</summary>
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
