namespace SharedKernel.Identifiers;

/// <summary>Identifies an entity that its author placed in a scene: a village, a tower, a camp, a destination.</summary>
public readonly record struct SceneEntityId
{
    private readonly string? value;

    private SceneEntityId(string value) => this.value = value;

    public bool IsEmpty => value is null;

    public static SceneEntityId Parse(string? value) => new(IdentifierRules.Require(value, nameof(SceneEntityId)));

    public static bool TryParse(string? value, out SceneEntityId id)
    {
        id = IdentifierRules.IsValid(value) ? new(value) : default;
        return !id.IsEmpty;
    }

    public override string ToString() => value ?? "";
}
