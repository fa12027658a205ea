using Domain.Match.DayNight;

namespace Application.Match.Night;

/// <summary>Share of their range that shooters keep at night.</summary>
public static class NightAttackRange
{
    private const double SmallestShare = .5, TowerBonus = .4, FullBonusRange = 15, BonusFadingRange = 18;

    /// <summary>Returns the share for one shooter. Towers keep most of their range, but the further they shoot by day, the less.</summary>
    public static float Multiplier(DayNightSnapshot snapshot, double daytimeRange, bool fortified) =>
        snapshot.Stage != DayNightStage.Night ? 1
        : !fortified ? (float)SmallestShare
        : (float)(SmallestShare + TowerBonus * Math.Exp(-Math.Max(0, daytimeRange - FullBonusRange) / BonusFadingRange));
}
