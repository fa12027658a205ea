using SharedKernel.Identifiers;

namespace Domain.Combat.Identity;

/// <summary>Refers to a fighter, whether placed in the scene by its author or created during the match.</summary>
public readonly record struct CombatEntityReference
{
    private CombatEntityReference(CombatEntityReferenceKind kind, SceneEntityId? sceneId, RuntimeEntityId? runtimeId) =>
        (Kind, SceneId, RuntimeId) = (kind, sceneId, runtimeId);

    public CombatEntityReferenceKind Kind { get; }

    public SceneEntityId? SceneId { get; }

    public RuntimeEntityId? RuntimeId { get; }

    public bool IsEmpty => Kind == CombatEntityReferenceKind.None;

    public static CombatEntityReference FromScene(SceneEntityId id) =>
        id.IsEmpty
            ? throw new ArgumentException("A combat scene reference requires a non-empty ID.", nameof(id))
            : new(CombatEntityReferenceKind.Scene, id, null);

    public static CombatEntityReference FromRuntime(RuntimeEntityId id) =>
        id.IsEmpty
            ? throw new ArgumentException("A combat runtime reference requires a non-empty ID.", nameof(id))
            : new(CombatEntityReferenceKind.Runtime, null, id);

    public override int GetHashCode() => FieldHash.Of((int)Kind, SceneId.GetHashCode(), RuntimeId.GetHashCode());

    public override string ToString() => Kind switch
    {
        CombatEntityReferenceKind.Scene => $"scene:{SceneId}",
        CombatEntityReferenceKind.Runtime => $"runtime:{RuntimeId}",
        _ => "",
    };
}

public enum CombatEntityReferenceKind
{
    None = 0,
    Scene = 1,
    Runtime = 2,
}
