namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Balance numbers that are tried out in place of the game's own, by the names of their levers. Empty in a normal run.</summary>
    public static Dictionary<string, float> Tune { get; } = [];

    /// <summary>Returns the number that is tried out for a lever, or else the given one.</summary>
    public static float Tuned(BalanceNumber lever, float value) => Tune.GetValueOrDefault(lever.Name, value);
}
