using Domain.Match.DayNight;

namespace Application.Match.Night;

/// <summary>Share of their range that shooters keep at night.</summary>
public static class NightAttackRange
{
    /// <summary>Share that every shooter keeps, and the largest share that a tower keeps beyond it.</summary>
    private const double SmallestShare = .5, TowerBonus = .4;

    /// <summary>Metres of range up to which a tower has the whole bonus, and further metres over which it falls to 37 %.</summary>
    private const double FullBonusRange = 15, BonusFadingRange = 18;

    /// <summary>Returns the share for one shooter. Towers keep most of their range, but the further they shoot by day, the less.</summary>
    /// <param name="daytimeRange">Range by day, in metres.</param>
    /// <param name="fortified">Whether the shooter is a tower.</param>
    public static float Multiplier(DayNightSnapshot snapshot, double daytimeRange, bool fortified) =>
        snapshot.Stage != DayNightStage.Night ? 1
        : !fortified ? (float)SmallestShare
        : (float)(SmallestShare + TowerBonus * Math.Exp(-Math.Max(0, daytimeRange - FullBonusRange) / BonusFadingRange));
}
