using SharedKernel.Identifiers;

namespace Battlefield.Forces;

/// <summary>Remembers whose somebody is.</summary>
[OnlyOne]
public sealed class UnitOriginComponent : Component
{
    public SceneObject? Origin { get; private set; }

    /// <summary>The owner's name in the scene; empty for nobody's.</summary>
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
