using Engine;

namespace Content.Lights;

/// <summary>Lights the ground with all its lamps for as long as it is enabled: a building's windows, a fire, torches in hands.</summary>
public sealed class LocalLightSource : Component
{
    internal static readonly List<LocalLightSource> Active = [];

    /// <summary>In the world's places. Whoever moves them lays them anew for each frame.</summary>
    public List<LocalLight> Lights { get; } = [];

    protected override void OnEnable() => Active.Add(this);

    protected override void OnDisable() => Active.Remove(this);
}
