namespace Roguelike.Feel;

/// <summary>
/// Sets the speed of game time in runs: a base speed times the effects of the fight, or 0 while anything pauses the run. Battles don't
/// use it, but set <see cref="Clock.Scale"/> themselves.
/// </summary>
public static class GameTime
{
    private static readonly HashSet<string> Holds = new(StringComparer.Ordinal);
    private static float baseScale = 1, feel = 1;

    /// <summary>Speed of the game without the effects of the fight; 1 is normal.</summary>
    public static float Base
    {
        get => baseScale;
        set
        {
            baseScale = value;
            Apply();
        }
    }

    /// <summary>Factor for hit stops and slow motion. Only <see cref="GameFeel"/> sets it.</summary>
    public static float Feel
    {
        get => feel;
        set
        {
            feel = value;
            Apply();
        }
    }

    /// <summary>Speed that game time has now; 0 while the run is paused.</summary>
    public static float Scale => Holds.Count > 0 ? 0 : baseScale * feel;

    /// <summary>Pauses the game for a reason, or removes that reason. A reason counts once, however often it was added.</summary>
    public static void Hold(string reason, bool held)
    {
        if (held) Holds.Add(reason);
        else Holds.Remove(reason);
        Apply();
    }

    /// <summary>Removes all reasons to pause, and returns to the normal speed.</summary>
    public static void Reset()
    {
        Holds.Clear();
        baseScale = feel = 1;
        Apply();
    }

    private static void Apply() => Clock.Scale = Scale;
}
