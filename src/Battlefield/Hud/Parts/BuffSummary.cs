namespace Battlefield.Hud;

/// <summary>A buff that runs on the village.</summary>
/// <param name="Effect">At most two lines of what it changes.</param>
public readonly record struct BuffSummary(string Name, string Effect, float Left, float Whole, int Stacks = 1)
{
    /// <summary>Whoever counts longer doesn't want to know.</summary>
    private const float LongestTimer = 3600;

    public bool RunsLow => Left <= .2f * Whole;

    public bool ShowsTime => Whole is > 0 and <= LongestTimer;
}
