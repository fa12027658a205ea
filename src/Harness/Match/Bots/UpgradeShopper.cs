using Battlefield.Economy;
using Domain.Economy.Upgrades;
using static Domain.Economy.Upgrades.Strength;

namespace Harness.Match;

/// <summary>Spends a player's points on lasting upgrades, like a player who defends with towers.</summary>
internal static class UpgradeShopper
{
    /// <summary>Worth of each upgrade. The one whose level is lowest for its worth comes next.</summary>
    private static readonly (Strength Strength, float Worth)[] Wishes =
    [
        (Income, 3), (TowerDamage, 3), (TowerAttackSpeed, 3), (TowerHealth, 1.5f), (KillReward, 1),
        (WarriorHealth, 1), (WarriorDamage, 1),
    ];

    public static void Spend(PlayerRecord record)
    {
        while (Wishes.Where(wish => record.GetUpgradePayment(wish.Strength) != UpgradePayment.Unavailable)
            .OrderBy(wish => (record.GetUpgradeLevel(wish.Strength) + 1) / wish.Worth)
            .Any(wish => record.UpgradeStat(wish.Strength)))
        {
        }
    }
}
