namespace Varrow.EngineRuntime;

/// <summary>Creates objects in the scene that they belong to, and reports each of them.</summary>
[OnlyOne]
public sealed class SimulationSpawnComponent : Component
{
    /// <summary>Raised with the template and the new object, once the object has been set up.</summary>
    public event Action<Template, SceneObject>? Spawned;

    public static SimulationSpawnComponent Ensure(SceneObject owner) =>
        owner != null ? owner.Add<SimulationSpawnComponent>() : throw new ArgumentNullException(nameof(owner));

    public SceneObject Spawn(
        Template template, Vector3 position, Quaternion rotation, Transform? parent = null, Action<SceneObject>? configure = null)
    {
        ArgumentNullException.ThrowIfNull(template);
        if (parent == null && !Owner.Scene.IsLoaded) throw new InvalidOperationException("The owning spawn scene has unloaded.");
        var spawned = parent != null ? template.Spawn(position, rotation, parent) : template.Spawn(position, rotation, Owner.Scene);
        return ConfigureAndReport(template, spawned, configure);
    }

    public SceneObject Spawn(Template template, Transform parent, Action<SceneObject>? configure = null)
    {
        ArgumentNullException.ThrowIfNull(template);
        return ConfigureAndReport(template, template.Spawn(parent), configure);
    }

    private SceneObject ConfigureAndReport(Template template, SceneObject spawned, Action<SceneObject>? configure)
    {
        configure?.Invoke(spawned);
        Spawned?.Invoke(template, spawned);
        return spawned;
    }
}
