namespace Engine;

/// <summary>Searches over all loaded scenes.</summary>
public static class Find
{
    /// <summary>
    /// All components of a class or interface, in order of creation. The same array comes back while nothing changed, so it
    /// costs nothing to ask often; it must not be written to.
    /// </summary>
    public static T[] All<T>(bool includeInactive = false)
        where T : class => Game.Census.All<T>(includeInactive);

    public static T? First<T>(bool includeInactive = false)
        where T : class => Game.Census.All<T>(includeInactive) is [var first, ..] ? first : null;

    /// <summary>The first active object of that name.</summary>
    public static SceneObject? Named(string name)
    {
        foreach (var transform in Game.Census.All<Transform>(includeInactive: false))
            if (transform.Name == name) return transform.Owner;
        return null;
    }
}
