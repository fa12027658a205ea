namespace Engine;

public static class Living
{
    /// <summary>Returns the object itself, or null when it is missing or destroyed. Works on interfaces as well.</summary>
    public static T? OrNull<T>(this T? thing)
        where T : class =>
        thing is EngineObject { IsDestroyed: true } ? null : thing;
}
