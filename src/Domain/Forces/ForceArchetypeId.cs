using SharedKernel.Identifiers;

namespace Domain.Forces;

/// <summary>Identifies a kind of fighter: a warrior, a foe or a boss, or a mutation of one.</summary>
public readonly record struct ForceArchetypeId : IComparable<ForceArchetypeId>
{
    public ForceArchetypeId(CatalogId value)
    {
        if (value.IsEmpty) throw new ArgumentException("A force archetype ID cannot be empty.", nameof(value));
        Value = value;
    }

    public CatalogId Value { get; }

    public bool IsEmpty => Value.IsEmpty;

    public static ForceArchetypeId Parse(string? value) => new(CatalogId.Parse(value));

    public int CompareTo(ForceArchetypeId other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString();
}
