namespace SharedKernel.Identifiers;

/// <summary>Identifies a player: an account, or a person who plays on this machine.</summary>
public readonly record struct PlayerId
{
    private readonly string? value;

    private PlayerId(string value) => this.value = value;

    public bool IsEmpty => value is null;

    public static PlayerId Parse(string? value) => new(IdentifierRules.Require(value, nameof(PlayerId)));

    public static bool TryParse(string? value, out PlayerId id)
    {
        id = IdentifierRules.IsValid(value) ? new(value) : default;
        return !id.IsEmpty;
    }

    public override string ToString() => value ?? "";
}
