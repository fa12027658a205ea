using SharedKernel.Identifiers;

namespace Domain.Economy.Loot;

/// <summary>Identifies a loot drop by its entity in the scene.</summary>
public readonly record struct LootId : IComparable<LootId>
{
    public LootId(RuntimeEntityId value)
    {
        if (value.IsEmpty) throw new ArgumentException("A loot ID is required.", nameof(value));
        Value = value;
    }

    public RuntimeEntityId Value { get; }

    public bool IsEmpty => Value.IsEmpty;

    public int CompareTo(LootId other) => Value.Value.CompareTo(other.Value.Value);

    public override string ToString() => Value.ToString();
}
