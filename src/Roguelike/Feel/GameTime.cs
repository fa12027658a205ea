namespace Roguelike.Feel;

/// <summary>
/// The only one who sets the speed of game time: a base times what the fight's feel makes of it, and nothing at all while
/// anyone holds the world.
/// </summary>
public static class GameTime
{
    private static readonly HashSet<string> Holds = new(StringComparer.Ordinal);
    private static float baseScale = 1, feel = 1;

    public static float Base
    {
        get => baseScale;
        set
        {
            baseScale = value;
            Apply();
        }
    }

    /// <summary>Set by <see cref="GameFeel"/> alone.</summary>
    public static float Feel
    {
        get => feel;
        set
        {
            feel = value;
            Apply();
        }
    }

    public static float Scale => Holds.Count > 0 ? 0 : baseScale * feel;

    /// <summary>Adds or removes a named hold. A name counts once, however often it was added.</summary>
    public static void Hold(string reason, bool held)
    {
        if (held) Holds.Add(reason);
        else Holds.Remove(reason);
        Apply();
    }

    public static void Reset()
    {
        Holds.Clear();
        baseScale = feel = 1;
        Apply();
    }

    public static void Apply() => Clock.Scale = Scale;
}
