using Application.Match.Night;
using Battlefield.Sky;

namespace Battlefield.Forces;

/// <summary>Shortens the range of all shooters in a battle at night, least of all behind walls.</summary>
public static class SceneRangedRange
{
    /// <summary>Returns the factor that the time of day has on a range; 1 in scenes without a night.</summary>
    /// <param name="fortified">Whether the shooter stands behind walls.</param>
    public static float Multiplier(Component owner, float daytimeRange, bool fortified) =>
        SceneTimeOfDay.Of(owner) is { } time ? NightAttackRange.Multiplier(time, daytimeRange, fortified) : 1;

    /// <summary>Returns the metres that a range has at this time of day.</summary>
    public static float Apply(Component owner, float daytimeRange, bool fortified) =>
        Multiplier(owner, daytimeRange, fortified) * daytimeRange;
}
