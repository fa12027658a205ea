namespace SharedKernel.Identifiers;

/// <summary>The key of an entry in an authored table: an upgrade, a reward, an ability, a role, an effect.</summary>
public readonly record struct CatalogId : IComparable<CatalogId>
{
    private readonly string? value;

    private CatalogId(string value) => this.value = value;

    public string Value => value ?? "";

    public bool IsEmpty => value is null;

    public static CatalogId Parse(string? value) => new(IdentifierRules.Require(value, nameof(value)));

    public static bool TryParse(string? value, out CatalogId id)
    {
        id = IdentifierRules.IsValid(value) ? new(value) : default;
        return !id.IsEmpty;
    }

    public int CompareTo(CatalogId other) => string.CompareOrdinal(Value, other.Value);

    public override string ToString() => Value;
}
