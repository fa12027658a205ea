using System.Globalization;
using Battlefield.Economy;

namespace Battlefield.Hud;

/// <summary>What a running buff's card says.</summary>
public static class BuffWords
{
    /// <summary>Multipliers nearer to each other than this share of them are the same.</summary>
    private const float Alike = 1e-6f;

    private static readonly (string Name, Func<BuffData, float> Of)[] Effects =
    [
        ("DMG", static buff => buff.DamageMultiplier), ("SPD", static buff => buff.SpeedMultiplier),
        ("ATK", static buff => buff.AttackSpeedMultiplier), ("ARM", static buff => buff.ArmorMultiplier),
        ("HP", static buff => buff.HealthMultiplier), ("TDMG", static buff => buff.TowerDamageMultiplier),
        ("RNG", static buff => buff.TowerRangeMultiplier), ("TSPD", static buff => buff.TowerAttackSpeedMultiplier),
        ("THP", static buff => buff.TowerHealthMultiplier), ("INC", static buff => buff.IncomeMultiplier),
        ("GOLD", static buff => buff.KillRewardMultiplier),
    ];

    /// <summary>What a buff changes, in at most two lines: the first two things, and how many more there are.</summary>
    /// <param name="village">Where it runs; all of its kind count together there.</param>
    public static string Effect(BuffData buff, VillageBuffs? village = null)
    {
        var changed = Effects.Where(effect => MathF.Abs(effect.Of(buff) - 1) > Alike).ToArray();
        return changed switch
        {
            [] => "NO STAT CHANGE",
            [var only] => Write(only),
            [var first, var second, .. var more] => $"{Write(first)}\n{Write(second)}{(more.Length > 0 ? $"  +{more.Length}" : "")}",
        };

        string Write((string Name, Func<BuffData, float> Of) effect)
        {
            var times = village == null ? effect.Of(buff)
                : effect.Name == "RNG" ? village.GetActiveTowerRangeMultiplier(buff.Name)
                : village.GetActiveBuffMultiplier(buff.Name, effect.Of);
            var percent = (times - 1) * 100;
            return times > 2
                ? string.Create(CultureInfo.InvariantCulture, $"{effect.Name} ×{times:F1}")
                : string.Create(CultureInfo.InvariantCulture, $"{effect.Name} {(percent > 0 ? "+" : "")}{percent:F0}%");
        }
    }

    /// <summary>A time in as few signs as it needs, never less than what is left.</summary>
    public static string TimeLeft(float time)
    {
        var seconds = Math.Max(0, (int)MathF.Ceiling(time));
        var minutes = (seconds + 59) / 60;
        return seconds switch
        {
            <= 99 => $"{seconds}s",
            <= 3599 => $"{minutes}m",
            _ => minutes % 60 > 0 ? $"{minutes / 60}h {minutes % 60}m" : $"{minutes / 60}h",
        };
    }
}
