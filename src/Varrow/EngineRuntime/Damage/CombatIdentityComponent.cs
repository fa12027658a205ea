using SharedKernel.Identifiers;

namespace Varrow.EngineRuntime;

/// <summary>The name under which a fighter is known in the rules.</summary>
[OnlyOne]
public sealed class CombatIdentityComponent : Component
{
    private RuntimeEntityId runtimeId;

    public RuntimeEntityId RuntimeId => runtimeId.IsEmpty ? runtimeId = FromObject(this) : runtimeId;

    public static RuntimeEntityId FromObject(EngineObject? value) =>
        value != null ? new((ulong)value.Id + 1) : throw new ArgumentNullException(nameof(value));
}
