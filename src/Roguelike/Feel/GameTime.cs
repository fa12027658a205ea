namespace Roguelike.Feel;

/// <summary>
/// The only class that sets the speed of game time: a base speed times the effects of the fight, or 0 while anything pauses the game.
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

    public static float Scale => Holds.Count > 0 ? 0 : baseScale * feel;

    /// <summary>Pauses the game for a reason, or removes that reason. A reason counts once, however often it was added.</summary>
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
