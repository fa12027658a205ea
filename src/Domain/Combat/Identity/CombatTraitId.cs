using SharedKernel.Identifiers;

namespace Domain.Combat.Identity;

/// <summary>Identifies a kind of fighter. Three kinds are known everywhere; any other valid key is a kind as well.</summary>
public readonly record struct CombatTraitId : IComparable<CombatTraitId>
{
    public static readonly CombatTraitId Unit = Parse("combat.unit");
    public static readonly CombatTraitId Structure = Parse("combat.structure");
    public static readonly CombatTraitId Boss = Parse("combat.boss");

    public CombatTraitId(CatalogId value)
    {
        if (value.IsEmpty) throw new ArgumentException("A combat trait ID is required.", nameof(value));
        Value = value;
    }

    public CatalogId Value { get; }

    public bool IsEmpty => Value.IsEmpty;

    public static CombatTraitId Parse(string? value) => new(CatalogId.Parse(value));

    public int CompareTo(CombatTraitId other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString();
}
