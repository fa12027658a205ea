namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Balance values tried out in place of the game's own. Empty in a normal run.</summary>
    public static Dictionary<string, float> Tune { get; } = [];

    /// <summary>The value of a named lever, or the reader's own.</summary>
    public static float Tuned(string lever, float value) => Tune.GetValueOrDefault(lever, value);
}
