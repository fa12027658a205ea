using Engine;

namespace Content.Lights;

/// <summary>Lights the ground with all lamps of an object while it is enabled: a building's windows, a fire, torches in hands.</summary>
public sealed class LocalLightSource : Component
{
    internal static readonly List<LocalLightSource> Active = [];

    /// <summary>The lights, in world coordinates. If they move, the list must be filled anew for each frame.</summary>
    public List<LocalLight> Lights { get; } = [];

    protected override void OnEnable() => Active.Add(this);

    protected override void OnDisable() => Active.Remove(this);
}
