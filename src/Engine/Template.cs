using System.Numerics;

namespace Engine;

/// <summary>A kind of object that can be made again and again. Building it only adds and sets up its parts.</summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name { get; } = name;

    /// <summary>
    /// Makes one: all its parts exist with their values before the first of them is created, and all are created before the
    /// first is enabled.
    /// </summary>
    public SceneObject Spawn(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var made = Make(parent);
        made.Transform.Place(position, rotation);
        made.SetActive(true);
        return made;
    }

    /// <summary>Makes one at the root of a scene of its own choice.</summary>
    public SceneObject Spawn(Vector3 position, Quaternion rotation, Scene scene)
    {
        var made = Make(scene);
        made.Transform.Place(position, rotation);
        made.SetActive(true);
        return made;
    }

    /// <summary>Makes one where the template itself places it under a parent.</summary>
    public SceneObject Spawn(Transform? parent = null)
    {
        var made = Make(parent);
        made.SetActive(true);
        return made;
    }

    /// <summary>Makes one that stays switched off, so that nothing of it runs yet.</summary>
    public SceneObject Make(Transform? parent = null) => Build(SceneObject.Asleep(Name + "(Clone)", parent));

    /// <summary>The same at the root of a scene of its own choice.</summary>
    public SceneObject Make(Scene scene) => Build(new(Name + "(Clone)", scene, null, active: false));

    private SceneObject Build(SceneObject made)
    {
        using var timing = Profiler.Section(Profiler.Instantiating);
        build(made);
        return made;
    }
}
