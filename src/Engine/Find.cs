namespace Engine;

/// <summary>Searches all loaded scenes.</summary>
public static class Find
{
    /// <summary>
    /// Returns all components of a class or interface, in order of creation. Frequent calls cost nothing: the same array comes back
    /// until something changes, so callers must not write to it.
    /// </summary>
    public static T[] All<T>(bool includeInactive = false)
        where T : class => Game.Census.All<T>(includeInactive);

    public static T? First<T>(bool includeInactive = false)
        where T : class => Game.Census.All<T>(includeInactive) is [var first, ..] ? first : null;

    /// <summary>Returns the first active object of that name.</summary>
    public static SceneObject? Named(string name)
    {
        foreach (var transform in Game.Census.All<Transform>(includeInactive: false))
            if (transform.Name == name) return transform.Owner;
        return null;
    }
}
