namespace Roguelike.Run;

/// <summary>
/// Finds all live components of a type, once in each frame. Those that come or go in the meantime count from the next frame on. The
/// array stays the same as long as nothing changes, and must not be written to.
/// </summary>
public static class SceneQuery
{
    public static T[] All<T>()
        where T : Component
    {
        if (Cache<T>.Frame == Clock.Frame) return Cache<T>.Items;
        Cache<T>.Frame = Clock.Frame;
        return Cache<T>.Items = Find.All<T>();
    }

    /// <summary>Returns the nearest component over the ground, of all or only of those that are wanted.</summary>
    public static T? Nearest<T>(Vector3 from, Predicate<T>? wanted = null)
        where T : Component
    {
        Nearest<T> nearest = new(from);
        foreach (var component in All<T>())
            if (component != null && (wanted is null || wanted(component))) nearest.Weigh(component, component.Transform.Position);
        return nearest.Found;
    }

    private static class Cache<T>
        where T : Component
    {
        public static T[] Items { get; set; } = [];

        public static int Frame { get; set; } = -1;
    }
}
