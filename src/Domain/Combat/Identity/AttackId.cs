using SharedKernel.Identifiers;

namespace Domain.Combat.Identity;

/// <summary>Names one attack: a swing, a shot or a volley. Every hit that it lands carries the same name.</summary>
public readonly record struct AttackId
{
    private readonly string? value;

    public AttackId(string? value) => this.value = IdentifierRules.Require(value, nameof(AttackId));

    public string Value => value ?? "";

    public bool IsEmpty => value is null;

    public override string ToString() => Value;
}
