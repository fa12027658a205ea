using System.Globalization;
using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Hud;

/// <summary>Texts on the cards of buffs.</summary>
public static class BuffWords
{
    /// <summary>Difference from 1 up to which a multiplier counts as no change.</summary>
    private const float Tolerance = 1e-6f;

    private static readonly (string Name, Strength Strength)[] Effects =
    [
        ("DMG", WarriorDamage), ("SPD", WarriorSpeed), ("ATK", WarriorAttackSpeed),
        ("ARM", WarriorArmor), ("HP", WarriorHealth), ("TDMG", TowerDamage), ("RNG", TowerRange),
        ("TSPD", TowerAttackSpeed), ("THP", TowerHealth), ("INC", Income), ("GOLD", KillReward),
    ];

    /// <summary>Returns what a buff changes, in at most two lines: the first two strengths, and how many more there are.</summary>
    /// <param name="village">The buffs of the village where it is active; all of its kind count together there.</param>
    public static string Effect(BuffData buff, VillageBuffs? village = null)
    {
        var changed = Effects.Where(effect => MathF.Abs(MultiplierOf(effect.Strength) - 1) > Tolerance).ToArray();
        return changed switch
        {
            [] => "NO STAT CHANGE",
            [var only] => Describe(only),
            [var first, var second, .. var more] => $"{Describe(first)}\n{Describe(second)}{(more.Length > 0 ? $"  +{more.Length}" : "")}",
        };

        string Describe((string Name, Strength Strength) effect) => $"{effect.Name} {Change(MultiplierOf(effect.Strength))}";
        float MultiplierOf(Strength strength)
        {
            var multiplier = village == null ? buff[strength] : village.GetActiveBuffMultiplier(buff.Name, strength);
            return strength == WarriorSpeed ? Warrior.GetScaledSpeedBuffMultiplier(multiplier) : multiplier;
        }
    }

    /// <summary>Returns a time in as few letters as possible, rounded up.</summary>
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

    private static string Change(float multiplier)
    {
        var percent = (multiplier - 1) * 100;
        return multiplier > 2
            ? string.Create(UiLocalization.Numbers, $"×{MathF.Round(multiplier, 1, MidpointRounding.AwayFromZero):F1}")
            : string.Create(CultureInfo.InvariantCulture, $"{(percent > 0 ? "+" : "")}{percent:F0}%");
    }
}
