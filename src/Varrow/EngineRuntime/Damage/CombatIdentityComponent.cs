using SharedKernel.Identifiers;

namespace Varrow.EngineRuntime;

/// <summary>Holds the id under which the rules know a fighter.</summary>
[OnlyOne]
public sealed class CombatIdentityComponent : Component
{
    private RuntimeEntityId runtimeId;

    public RuntimeEntityId RuntimeId => runtimeId.IsEmpty ? runtimeId = FromObject(this) : runtimeId;

    public static RuntimeEntityId FromObject(EngineObject? value) =>
        value != null ? new((ulong)value.Id + 1) : throw new ArgumentNullException(nameof(value));
}
