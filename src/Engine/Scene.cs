using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A tree of objects that are updated together.</summary>
public sealed class Scene
{
    private static long lastHandle;

    internal Scene(string name) => (Name, Handle) = (name, ++lastHandle);

    public string Name { get; }

    /// <summary>Tells loaded copies of one scene apart.</summary>
    public long Handle { get; }

    public bool IsLoaded { get; internal set; }

    public ReadOnlySpan<Transform> Roots => CollectionsMarshal.AsSpan(RootList);

    internal List<Transform> RootList { get; } = [];

    internal ComponentCalls Calls { get; } = new();

    /// <summary>Adds an object at the root of this scene.</summary>
    public SceneObject Add(string name) => new(name, this, null, active: true);

    /// <summary>Appends all components of a class or interface in this scene to a list, in order of creation.</summary>
    public void Find<T>(List<T> into, bool includeInactive = false)
        where T : class
    {
        foreach (var found in Game.Census.All<T>(includeInactive))
            if (ReferenceEquals(((Component)(object)found).Owner.Scene, this)) into.Add(found);
    }

    /// <summary>Returns the first component of a class or interface in this scene.</summary>
    public T? First<T>(bool includeInactive = false)
        where T : class
    {
        foreach (var found in Game.Census.All<T>(includeInactive))
            if (ReferenceEquals(((Component)(object)found).Owner.Scene, this)) return found;
        return null;
    }

    /// <summary>While true, added components aren't created yet: the whole scene must exist first.</summary>
    internal bool Building { get; set; }

    /// <summary>
    /// Creates and then enables all components of the new scene, in order of execution. Objects that one of them switches off meanwhile
    /// wait until they are switched on.
    /// </summary>
    internal void Activate()
    {
        List<Component> everyone = [];
        Find(everyone);
        everyone = [.. everyone.OrderBy(static component => component.Kind.Order).ThenBy(static component => component.Id)];
        foreach (var component in everyone)
            if (component.Owner.Active) component.Create();
        foreach (var component in everyone) component.Refresh();
    }

    internal void Clear()
    {
        while (RootList.Count > 0) RootList[^1].Owner.DestroyNow();
        IsLoaded = false;
    }
}
