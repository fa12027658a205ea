using System.Numerics;

namespace Engine;

/// <summary>Creates objects of one kind again and again. <paramref name="build"/> only adds and sets up their parts.</summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name { get; } = name;

    /// <summary>
    /// Creates an object at a place. All its parts have their values before the first OnCreate, and every OnCreate precedes the first
    /// OnEnable.
    /// </summary>
    public SceneObject Spawn(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var made = Make(parent);
        made.Transform.Place(position, rotation);
        made.SetActive(true);
        return made;
    }

    /// <summary>Creates an object at the root of the given scene.</summary>
    public SceneObject Spawn(Vector3 position, Quaternion rotation, Scene scene)
    {
        var made = Make(scene);
        made.Transform.Place(position, rotation);
        made.SetActive(true);
        return made;
    }

    /// <summary>Creates an object where the template itself places it under a parent.</summary>
    public SceneObject Spawn(Transform? parent = null)
    {
        var made = Make(parent);
        made.SetActive(true);
        return made;
    }

    /// <summary>Creates an object that stays switched off, so that nothing of it runs yet.</summary>
    public SceneObject Make(Transform? parent = null) => Build(SceneObject.CreateInactive(Name + "(Clone)", parent));

    /// <summary>Creates a switched-off object at the root of the given scene.</summary>
    public SceneObject Make(Scene scene) => Build(new(Name + "(Clone)", scene, null, active: false));

    private SceneObject Build(SceneObject made)
    {
        using var timing = Profiler.Section(Profiler.Instantiating);
        build(made);
        return made;
    }
}
