using Domain.Economy.Upgrades;

namespace Battlefield.Economy.Loot;

/// <summary>
/// Draws the rewards that a drop offers: a buff of the village, made stronger by a rarity. The same numbers from 0 to 1 give the
/// same reward.
/// </summary>
public sealed class RewardDraw
{
    private readonly RaritySettings[] rarities;
    private readonly float whole;

    public RewardDraw(IReadOnlyList<RaritySettings> settings)
    {
        rarities = [.. settings.OrderByDescending(static rarity => rarity.Rarity)];
        whole = settings.Sum(static rarity => rarity.Probability);
    }

    /// <summary>The whole number below the count that a number from 0 to 1 stands for.</summary>
    public static int NextIndex(float unit, int count)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, 1);
        if (unit is not (>= 0 and <= 1)) throw new InvalidOperationException("IRandomSource returned a value outside [0,1].");
        return Math.Min((int)(count * unit), count - 1);
    }

    /// <summary>Mixes a list in place.</summary>
    public static void Shuffle<T>(IList<T> list, Func<float> nextUnit)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var other = i + NextIndex(nextUnit(), list.Count - i);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    /// <param name="legendaryBonus">How much nearer the rarest rewards are than usual.</param>
    public Reward Next(IReadOnlyList<BuffData> buffs, float legendaryBonus, Func<float> nextUnit)
    {
        var buff = buffs[NextIndex(nextUnit(), buffs.Count)];
        var rarity = DrawRarity(nextUnit() - legendaryBonus);
        return new(Strengthen(buff, rarity, nextUnit), rarity);
    }

    public RaritySettings DrawRarity(float unit)
    {
        var (share, sum) = (Math.Clamp(unit, 0, 1) * whole, 0f);
        foreach (var rarity in rarities)
            if ((sum += rarity.Probability) >= share) return rarity;
        return rarities[^1];
    }

    /// <summary>What the buff changes becomes stronger, as far as the rarity goes; what is left of that goes to anything else.</summary>
    internal static BuffData Strengthen(BuffData buff, RaritySettings rarity, Func<float> nextUnit)
    {
        var all = Reward.Lines.Select(static line => line.Strength).ToArray();
        var changed = all.Where(strength => buff[strength] != 1).ToArray();
        var multiplier = Smooth.Mix(rarity.StatMultiplierMin, rarity.StatMultiplierMax, nextUnit());
        Strengths strengths = default;
        foreach (var strength in changed.Take(rarity.MaxStatsAffected)) Raise(strength);
        var left = rarity.MaxStatsAffected - changed.Length;
        if (left > 0)
        {
            var others = all.Except(changed).ToList();
            Shuffle(others, nextUnit);
            foreach (var strength in others.Take(left)) Raise(strength);
        }
        return buff with { Duration = buff.Duration * rarity.DurationMultiplier, Strengths = strengths };

        void Raise(Strength strength) => strengths = strengths.With(
            strength, strength == Strength.TowerRange ? rarity.TowerRangeMultiplier : multiplier * buff[strength]);
    }
}
