using SharedKernel.Identifiers;

namespace Domain.Combat.Identity;

/// <summary>Identifies one attack: a swing, a shot or a volley. All its hits carry the same id.</summary>
public readonly record struct AttackId
{
    private readonly string? value;

    public AttackId(string? value) => this.value = IdentifierRules.Require(value, nameof(AttackId));

    public string Value => value ?? "";

    public bool IsEmpty => value is null;

    public override string ToString() => Value;
}
