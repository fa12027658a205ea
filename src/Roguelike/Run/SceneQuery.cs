namespace Roguelike.Run;

/// <summary>
/// The live objects of a type, for this frame. What joins or leaves meanwhile shows in the next one. The array is the same
/// as long as nothing changes and must not be written to.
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

    /// <summary>The nearest of them over the ground, or of those that one wants.</summary>
    public static T? Nearest<T>(Vector3 from, Predicate<T>? wanted = null)
        where T : Component
    {
        Nearest<T> nearest = new(from);
        foreach (var one in All<T>())
            if (one != null && (wanted is null || wanted(one))) nearest.Weigh(one, one.Transform.Position);
        return nearest.Found;
    }

    private static class Cache<T>
        where T : Component
    {
        public static T[] Items { get; set; } = [];

        public static int Frame { get; set; } = -1;
    }
}
