namespace Engine;

/// <summary>
/// What lives in a scene and can be destroyed. A destroyed object equals null: == and != say so. Nothing else can, so
/// other tests first go through <see cref="Living.OrNull{T}"/>.
/// </summary>
public abstract class EngineObject
{
    private static int last;

    /// <summary>Positive, rising with creation and never given twice.</summary>
    public int Id { get; } = ++last;

    internal bool IsDestroyed { get; private protected set; }

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (a is null || a.IsDestroyed) && (b is null || b.IsDestroyed);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Identity, which outlives destruction: a destroyed key can still be found and taken out of a map.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => Id;
}
