namespace Application.Scopes;

/// <summary>Knows whether a scope still exists, and cancels the work under way in it when it is disposed.</summary>
public sealed class ScopeLifetime : IDisposable
{
    private readonly CancellationTokenSource cancellation = new();
    private int disposed;

    public ScopeLifetime() => Token = cancellation.Token;

    /// <summary>Cancelled when the scope is disposed.</summary>
    public CancellationToken Token { get; }

    public bool IsDisposed => Volatile.Read(ref disposed) != 0;

    /// <summary>Returns a source that is cancelled by the scope's end as well as by the given token. The caller disposes it.</summary>
    public CancellationTokenSource CreateLinkedOperation(CancellationToken cancellationToken)
    {
        if (IsDisposed) throw new ObjectDisposedException(nameof(ScopeLifetime));
        return CancellationTokenSource.CreateLinkedTokenSource(Token, cancellationToken);
    }

    public void Dispose()
    {
        if (Interlocked.Exchange(ref disposed, 1) != 0) return;
        using (cancellation) cancellation.Cancel();
    }
}

/// <summary>Disposes the dependencies of a scope: each object once, the last one first.</summary>
internal sealed class OwnedDisposables(params object?[] candidates) : IDisposable
{
    private IDisposable[] owned =
        [.. candidates.OfType<IDisposable>().Distinct<IDisposable>(ReferenceEqualityComparer.Instance)];

    public void Dispose()
    {
        foreach (var one in Interlocked.Exchange(ref owned, []).Reverse()) one.Dispose();
    }
}
