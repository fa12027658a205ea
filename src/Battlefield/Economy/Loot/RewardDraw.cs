using Domain.Economy.Upgrades;

namespace Battlefield.Economy.Loot;

/// <summary>
/// Draws the rewards of a drop: each is one of the village's buffs, made stronger by a rarity. The same random numbers give the same
/// rewards.
/// </summary>
public sealed class RewardDraw
{
    private readonly RaritySettings[] rarities;

    /// <summary>Sum of all weights.</summary>
    private readonly float totalWeight;

    public RewardDraw(IReadOnlyList<RaritySettings> settings)
    {
        rarities = [.. settings.OrderByDescending(static rarity => rarity.Rarity)];
        totalWeight = settings.Sum(static rarity => rarity.Probability);
    }

    /// <summary>Turns a random number from 0 to 1 into an index below <paramref name="count"/>.</summary>
    public static int NextIndex(float unit, int count)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, 1);
        if (unit is not (>= 0 and <= 1)) throw new InvalidOperationException("IRandomSource returned a value outside [0,1].");
        return Math.Min((int)(count * unit), count - 1);
    }

    /// <summary>Shuffles a list in place.</summary>
    public static void Shuffle<T>(IList<T> list, Func<float> nextUnit)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var other = i + NextIndex(nextUnit(), list.Count - i);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    /// <param name="legendaryBonus">Added chance of the rarest rewards.</param>
    public Reward Next(IReadOnlyList<BuffData> buffs, float legendaryBonus, Func<float> nextUnit)
    {
        var buff = buffs[NextIndex(nextUnit(), buffs.Count)];
        var rarity = DrawRarity(nextUnit() - legendaryBonus);
        return new(Strengthen(buff, rarity, nextUnit), rarity);
    }

    public RaritySettings DrawRarity(float unit)
    {
        var (share, sum) = (Math.Clamp(unit, 0, 1) * totalWeight, 0f);
        foreach (var rarity in rarities)
            if ((sum += rarity.Probability) >= share) return rarity;
        return rarities[^1];
    }

    /// <summary>Improves as many of the buff's strengths as the rarity allows. If the buff has fewer, random others are added.</summary>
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
