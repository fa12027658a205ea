namespace SharedKernel.Identifiers;

/// <summary>Identifies a match between players.</summary>
public readonly record struct MatchSessionId
{
    private readonly string? value;

    private MatchSessionId(string value) => this.value = value;

    public bool IsEmpty => value is null;

    public static MatchSessionId New() => Parse(Guid.NewGuid().ToString("N"));

    public static MatchSessionId Parse(string? value) => new(IdentifierRules.Require(value, nameof(MatchSessionId)));

    public static bool TryParse(string? value, out MatchSessionId id)
    {
        id = IdentifierRules.IsValid(value) ? new(value) : default;
        return !id.IsEmpty;
    }

    public override string ToString() => value ?? "";
}
