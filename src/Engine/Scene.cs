using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A tree of objects that are updated together.</summary>
public sealed class Scene
{
    private static long lastHandle;

    internal Scene(string name) => (Name, Handle) = (name, ++lastHandle);

    public string Name { get; }

    /// <summary>Tells copies of one scene apart.</summary>
    public long Handle { get; }

    public bool IsLoaded { get; internal set; }

    public ReadOnlySpan<Transform> Roots => CollectionsMarshal.AsSpan(RootList);

    internal List<Transform> RootList { get; } = [];

    internal Passes Passes { get; } = new();

    /// <summary>An object at the root of this scene.</summary>
    public SceneObject Add(string name) => new(name, this, null, active: true);

    /// <summary>While true, nothing that is added gets created: the whole scene must stand first.</summary>
    internal bool Building { get; set; }

    /// <summary>Creates and then enables everything that was built, in order of execution.</summary>
    internal void Wake()
    {
        var everyone = Find.All<Component>()
            .Where(component => ReferenceEquals(component.Owner.Scene, this))
            .OrderBy(static component => component.Kind.Order).ThenBy(static component => component.Id)
            .ToArray();
        foreach (var component in everyone) component.Create();
        foreach (var component in everyone) component.Refresh();
    }

    internal void Clear()
    {
        while (RootList.Count > 0) RootList[^1].Owner.DestroyNow();
        IsLoaded = false;
    }
}
