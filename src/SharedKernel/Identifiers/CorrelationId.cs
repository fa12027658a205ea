namespace SharedKernel.Identifiers;

/// <summary>Links a command to its result.</summary>
public readonly record struct CorrelationId
{
    private readonly string? value;

    private CorrelationId(string value) => this.value = value;

    public bool IsEmpty => value is null;

    public static CorrelationId New() => Parse(Guid.NewGuid().ToString("N"));

    public static CorrelationId Parse(string? value) => new(IdentifierRules.Require(value, nameof(CorrelationId)));

    public static bool TryParse(string? value, out CorrelationId id)
    {
        id = IdentifierRules.IsValid(value) ? new(value) : default;
        return !id.IsEmpty;
    }

    public override string ToString() => value ?? "";
}
