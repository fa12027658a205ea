using SharedKernel.Identifiers;

namespace Varrow.EngineRuntime;

/// <summary>Names what its author placed in a scene, alike on every machine that builds the same scene.</summary>
public static class SceneIdentity
{
    /// <summary>The kind, the scene and the way down to the object, each step with its place among its siblings.</summary>
    public static SceneEntityId Of(string kind, Component component)
    {
        var scene = component.Owner.Scene.Name;
        return SceneEntityId.Parse($"{kind}:{(string.IsNullOrWhiteSpace(scene) ? "runtime" : scene)}:{Path(component.Transform)}");
    }

    private static string Path(Transform place)
    {
        var own = $"{place.Name}[{place.SiblingIndex}]";
        return place.Parent.OrNull() is { } parent ? $"{Path(parent)}/{own}" : own;
    }
}
