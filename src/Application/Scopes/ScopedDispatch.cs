using Application.Commands;

namespace Application.Scopes;

/// <summary>How every door to a scope behaves once the scope is gone.</summary>
internal static class ScopedDispatch
{
    /// <summary>
    /// Dispatches under a token that the scope's end cancels as well. Where the scope is gone, or goes before the command
    /// gets anywhere, the answer is the given one.
    /// </summary>
    public static async ValueTask<CommandResult> DispatchAsync(
        this ScopeLifetime lifetime,
        string goneAnswer,
        Func<CancellationToken, ValueTask<CommandResult>> dispatch,
        CancellationToken cancellationToken)
    {
        if (lifetime.IsDisposed) return CommandResult.Cancelled(goneAnswer);
        try
        {
            using var operation = lifetime.CreateLinkedOperation(cancellationToken);
            return await dispatch(operation.Token);
        }
        catch (ObjectDisposedException)
        {
            return CommandResult.Cancelled(goneAnswer);
        }
    }
}
