namespace Application.Scopes;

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
