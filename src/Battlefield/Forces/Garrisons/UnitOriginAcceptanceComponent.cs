using SharedKernel.Identifiers;

namespace Battlefield.Forces;

/// <summary>Lets only its owner's people in, or anybody's while it has no owner.</summary>
[OnlyOne]
public sealed class UnitOriginAcceptanceComponent : Component
{
    public SceneEntityId OwnerId { get; private set; }

    public bool HasOwner => !OwnerId.IsEmpty;

    public void AssignOwner(SceneEntityId value) => OwnerId = !value.IsEmpty
        ? value
        : throw new ArgumentException("An ownership acceptance policy requires a stable owner ID.", nameof(value));

    public void ClearOwner() => OwnerId = default;

    public bool Accepts(UnitOriginComponent? origin) =>
        origin != null && !origin.OriginId.IsEmpty && (!HasOwner || origin.OriginId == OwnerId);
}
