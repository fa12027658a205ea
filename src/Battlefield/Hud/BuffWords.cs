using System.Globalization;
using Battlefield.Economy;

namespace Battlefield.Hud;

/// <summary>What a running buff changes, in at most two short lines.</summary>
internal static class BuffWords
{
    private static readonly (string Name, Func<BuffData, float> Of)[] Effects =
    [
        ("DMG", static buff => buff.DamageMultiplier), ("SPD", static buff => buff.SpeedMultiplier),
        ("ASPD", static buff => buff.AttackSpeedMultiplier), ("ARM", static buff => buff.ArmorMultiplier),
        ("HP", static buff => buff.HealthMultiplier), ("TDMG", static buff => buff.TowerDamageMultiplier),
        ("TRNG", static buff => buff.TowerRangeMultiplier), ("TSPD", static buff => buff.TowerAttackSpeedMultiplier),
        ("THP", static buff => buff.TowerHealthMultiplier), ("GOLD", static buff => buff.IncomeMultiplier),
        ("KILL", static buff => buff.KillRewardMultiplier),
    ];

    private static readonly Dictionary<(string Name, int Stacks), string> Known = [];

    public static string Of(BuffSystem buffs, BuffData buff)
    {
        var key = (buff.Name, buffs.GetBuffStackCount(buff.Name));
        if (Known.TryGetValue(key, out var words)) return words;
        var changed = Effects.Where(effect => effect.Of(buff) != 1)
            .Select(effect => Write(effect.Name, buffs.GetActiveBuffMultiplier(buff.Name, effect.Of))).ToArray();
        var half = (changed.Length + 1) / 2;
        return Known[key] = changed.Length <= 2
            ? string.Join("  ", changed)
            : string.Join("  ", changed[..half]) + "\n" + string.Join("  ", changed[half..]);
    }

    private static string Write(string name, float times) =>
        string.Create(CultureInfo.InvariantCulture, $"{name} {(times - 1) * 100:+0;-0}%");
}
