using SharedKernel.Identifiers;

namespace Battlefield.Forces;

/// <summary>Remembers the village that a unit came from.</summary>
[OnlyOne]
public sealed class UnitOriginComponent : Component
{
    public SceneObject? Origin { get; private set; }

    /// <summary>Id of the village in the scene; empty if there is none.</summary>
    public SceneEntityId OriginId { get; private set; }

    public void Configure(SceneObject? value) => (Origin, OriginId) = (value, default);

    public void Configure(SceneObject? value, SceneEntityId id)
    {
        if (value != null && id.IsEmpty) throw new ArgumentException("A non-null unit origin requires a stable scene ID.", nameof(id));
        (Origin, OriginId) = value != null ? (value, id) : (null, default);
    }

    public bool TryGetOrigin<T>(out T? component)
        where T : Component
    {
        component = Origin != null ? Origin.Get<T>() : null;
        return component != null;
    }
}

/// <summary>
/// Lets only people of the owner's village in, or of any village while there is no owner. People of a defeated village are refused.
/// </summary>
[OnlyOne]
public sealed class UnitOriginAcceptanceComponent : Component
{
    public SceneEntityId OwnerId { get; private set; }

    public void AssignOwner(SceneEntityId value) => OwnerId = !value.IsEmpty
        ? value
        : throw new ArgumentException("An ownership acceptance policy requires a stable owner ID.", nameof(value));

    public void ClearOwner() => OwnerId = default;

    public bool Accepts(UnitOriginComponent? origin) =>
        origin != null && !origin.OriginId.IsEmpty && (OwnerId.IsEmpty || origin.OriginId == OwnerId)
        && !(origin.TryGetOrigin<Village>(out var home) && home!.IsDefeated);
}
