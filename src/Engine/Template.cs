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
        var made = Build(new(Name + "(Clone)", scene, null, active: false));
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

    private SceneObject Build(SceneObject made)
    {
        build(made);
        return made;
    }
}
