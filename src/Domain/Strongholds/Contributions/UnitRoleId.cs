using SharedKernel.Identifiers;

namespace Domain.Strongholds.Contributions;

/// <summary>Identifies a warrior's trade. Three trades are known everywhere; any other valid key is one as well.</summary>
public readonly record struct UnitRoleId : IComparable<UnitRoleId>
{
    public static readonly UnitRoleId Builder = Parse("warrior.builder");
    public static readonly UnitRoleId Archer = Parse("warrior.archer");
    public static readonly UnitRoleId Swordsman = Parse("warrior.swordsman");

    public UnitRoleId(CatalogId value)
    {
        if (value.IsEmpty) throw new ArgumentException("A unit role ID cannot be empty.", nameof(value));
        Value = value;
    }

    public CatalogId Value { get; }

    public bool IsEmpty => Value.IsEmpty;

    public static UnitRoleId Parse(string? value) => new(CatalogId.Parse(value));

    public int CompareTo(UnitRoleId other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString();
}
