namespace Engine;

/// <summary>
/// An object that lives in a scene and can be destroyed. A destroyed object equals null under == and !=. No other test for null sees
/// it, so pass the object through <see cref="Living.OrNull{T}"/> first.
/// </summary>
public abstract class EngineObject
{
    private static int lastId;

    /// <summary>Positive, rises with creation and is never reused.</summary>
    public int Id { get; } = ++lastId;

    internal bool IsDestroyed { get; private protected set; }

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (a is null || a.IsDestroyed) && (b is null || b.IsDestroyed);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Compares identity, which outlives destruction: a destroyed key can still be found in a map and removed.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => Id;
}
