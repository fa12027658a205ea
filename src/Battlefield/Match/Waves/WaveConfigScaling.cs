using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>Calculates the wave for any number: mixed from the written waves around it, and grown beyond the last of them.</summary>
public static class WaveConfigScaling
{
    /// <summary>Highest armor and evasion that growth can lead to, so that no foe becomes untouchable.</summary>
    private const float HighestGrownShare = .99f;

    public static WaveConfig Evaluate(IReadOnlyList<WaveConfig> waves, int currentWaveNumber)
    {
        var last = waves[^1];
        if (waves.Count == 1 || currentWaveNumber < waves[0].Index) return waves[0];
        if (currentWaveNumber == last.Index) return last;
        var upperIndex = 1;
        while (upperIndex < waves.Count - 1 && waves[upperIndex].Index <= currentWaveNumber) upperIndex++;
        var (lower, upper) = (waves[upperIndex - 1], waves[upperIndex]);
        var isBeyond = currentWaveNumber > last.Index;
        var factor = (float)(currentWaveNumber - lower.Index) / (upper.Index - lower.Index);
        return new()
        {
            Index = currentWaveNumber,
            EnemyTypes = MixGroups(lower.EnemyTypes, upper.EnemyTypes, factor),
            Boss = MixBoss(lower.Boss, upper.Boss, factor, isBeyond),
            BossSpawnInterval = (isBeyond ? upper : lower).BossSpawnInterval,
        };
    }

    /// <summary>
    /// Returns a group between two written ones, or beyond them if the factor is above 1. If one wave has no such group, it counts as
    /// an empty one of the same strength.
    /// </summary>
    public static EnemyTypeConfig InterpolateEnemyTypeConfig(EnemyTypeConfig? lower, EnemyTypeConfig? upper, float factor)
    {
        var first = lower ?? upper ?? throw new ArgumentNullException(nameof(lower));
        var final = upper ?? first;
        var highestShare = factor > 1 ? HighestGrownShare : 1;
        return new()
        {
            Foe = (factor > 1 ? final : first).Foe,
            Count = Round(Scale(lower?.Count ?? 0, upper?.Count ?? 0, factor)),
            Health = Scale(first.Health, final.Health, factor),
            DamageToWarriors = Scale(first.DamageToWarriors, final.DamageToWarriors, factor),
            DamageToTowers = Scale(first.DamageToTowers, final.DamageToTowers, factor),
            DamageToVillage = Scale(first.DamageToVillage, final.DamageToVillage, factor),
            Speed = Scale(first.Speed, final.Speed, factor),
            AttackSpeed = Scale(first.AttackSpeed, final.AttackSpeed, factor),
            Armor = Math.Clamp(Scale(first.Armor, final.Armor, factor), 0, highestShare),
            Evasion = Math.Clamp(Scale(first.Evasion, final.Evasion, factor), 0, highestShare),
            PointsReward = Round(Scale(first.PointsReward, final.PointsReward, factor)),
        };
    }

    public static float Scale(float from, float to, float factor) =>
        factor > 1 ? RelativeWaveGrowth.Extrapolate(from, to, factor - 1) : from + (to - from) * Math.Max(0, factor);

    private static EnemyTypeConfig[] MixGroups(
        IReadOnlyList<EnemyTypeConfig> lower, IReadOnlyList<EnemyTypeConfig> upper, float factor)
    {
        var groups = new EnemyTypeConfig[Math.Max(lower.Count, upper.Count)];
        for (var i = 0; i < groups.Length; i++)
            groups[i] = InterpolateEnemyTypeConfig(lower.ElementAtOrDefault(i), upper.ElementAtOrDefault(i), factor);
        return groups;
    }

    /// <summary>Returns the boss between two written waves. A boss that is written only for the later wave doesn't come before it.</summary>
    private static EnemyTypeConfig? MixBoss(EnemyTypeConfig? lower, EnemyTypeConfig? upper, float factor, bool isBeyond) =>
        upper is null ? lower
        : lower is null && !isBeyond ? null
        : InterpolateEnemyTypeConfig(lower, upper, factor);

    private static int Round(float value) => (int)Math.Round((double)value, MidpointRounding.ToEven);
}
