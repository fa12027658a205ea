using SharedKernel.Identifiers;

namespace Domain.Combat.Identity;

public readonly record struct DeathId
{
    private readonly string? value;

    public DeathId(string? value) => this.value = IdentifierRules.Require(value, nameof(value));

    public string Value => value ?? "";

    public bool IsEmpty => value is null;

    public override string ToString() => Value;
}
