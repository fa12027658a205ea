namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Balance values tried out in place of the game's own, by the names of their levers. Empty in a normal run.</summary>
    public static Dictionary<string, float> Tune { get; } = [];

    /// <summary>The value of a lever, or the reader's own.</summary>
    public static float Tuned(Lever lever, float value) => Tune.GetValueOrDefault(lever.Name, value);
}
