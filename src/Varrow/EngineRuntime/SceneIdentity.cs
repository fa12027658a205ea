using SharedKernel.Identifiers;

namespace Varrow.EngineRuntime;

/// <summary>Makes the ids of objects that their author placed in a scene. They are alike on every machine that builds the same scene.</summary>
public static class SceneIdentity
{
    /// <summary>
    /// Returns an id made of the kind, the scene and the path to the object, in which each step has its index among its siblings.
    /// </summary>
    public static SceneEntityId Of(string kind, Component component)
    {
        var scene = component.Owner.Scene.Name;
        return SceneEntityId.Parse($"{kind}:{(string.IsNullOrWhiteSpace(scene) ? "runtime" : scene)}:{Path(component.Transform)}");
    }

    private static string Path(Transform transform)
    {
        var step = $"{transform.Name}[{transform.SiblingIndex}]";
        return transform.Parent.OrNull() is { } parent ? $"{Path(parent)}/{step}" : step;
    }
}
