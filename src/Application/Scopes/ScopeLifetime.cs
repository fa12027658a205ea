namespace Application.Scopes;

/// <summary>Knows whether a scope is still there, and cancels the work under way in it when it goes.</summary>
public sealed class ScopeLifetime : IDisposable
{
    private readonly CancellationTokenSource cancellation = new();
    private int disposed;

    public ScopeLifetime() => Token = cancellation.Token;

    /// <summary>Cancelled when the scope is disposed.</summary>
    public CancellationToken Token { get; }

    public bool IsDisposed => Volatile.Read(ref disposed) != 0;

    /// <summary>A source that the scope's end and the given token both cancel. The caller disposes it.</summary>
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

/// <summary>
/// What a scope takes with it when it goes: everything it was given that can be disposed, each object once, last one first.
/// </summary>
internal sealed class OwnedDisposables(params object?[] candidates) : IDisposable
{
    private IDisposable[] owned =
        [.. candidates.OfType<IDisposable>().Distinct<IDisposable>(ReferenceEqualityComparer.Instance)];

    public void Dispose()
    {
        foreach (var one in Interlocked.Exchange(ref owned, []).Reverse()) one.Dispose();
    }
}
