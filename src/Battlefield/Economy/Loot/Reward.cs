using Battlefield.Forces;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Battlefield.Economy.Loot;

/// <summary>A buff that was found in loot, with the text of its card.</summary>
public sealed class Reward(BuffData buff, RaritySettings rarity)
{
    /// <summary>The strengths that loot can improve, in the order of a card's lines, with their short names.</summary>
    internal static readonly IReadOnlyList<(Strength Strength, string Text)> Lines =
    [
        (WarriorDamage, "Damage"), (WarriorSpeed, "Speed"), (WarriorAttackSpeed, "Atk Speed"),
        (WarriorArmor, "Armor"), (WarriorHealth, "Health"), (TowerDamage, "Tower Dmg"),
        (TowerRange, "Tower Range"), (TowerAttackSpeed, "Tower Atk Spd"), (Income, "Income"),
        (KillReward, "Kill Reward"),
    ];

    public BuffData Buff { get; } = buff;

    public string Text { get; } = $"<color=#{Code(rarity.TextColour)}>{rarity.Rarity} {buff.Name}</color>\nDuration: {buff.Duration}s"
        + string.Concat(Lines.Where(line => buff[line.Strength] != 1).Select(line => Describe(line, buff[line.Strength])));

    private static string Describe((Strength Strength, string Text) line, float multiplier) => line.Strength switch
    {
        TowerRange => $"\n{line.Text}: +{(multiplier - 1) * 100:F0}% (total cap +25%)",
        WarriorSpeed => $"\n{line.Text}: x{Warrior.GetScaledSpeedBuffMultiplier(multiplier):F2}",
        _ => $"\n{line.Text}: x{multiplier:F2}",
    };

    private static string Code(Colour colour) =>
        $"{Byte(colour.R):X2}{Byte(colour.G):X2}{Byte(colour.B):X2}";

    private static int Byte(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
