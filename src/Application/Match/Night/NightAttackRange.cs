using Domain.Match.DayNight;

namespace Application.Match.Night;

/// <summary>Share of their range that shooters keep at night.</summary>
public static class NightAttackRange
{
    private const double Least = .5, Bonus = .4, FullBonusRange = 15, Fading = 18;

    /// <summary>Returns the share for one shooter. Towers keep most of their range, but the further they shoot by day, the less.</summary>
    public static float Multiplier(DayNightSnapshot snapshot, double daytimeRange, bool fortified) =>
        snapshot.Stage != DayNightStage.Night ? 1
        : !fortified ? (float)Least
        : (float)(Least + Bonus * Math.Exp(-Math.Max(0, daytimeRange - FullBonusRange) / Fading));
}
