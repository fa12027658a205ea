using Battlefield.Economy;
using Domain.Economy.Upgrades;

namespace Harness.Match;

/// <summary>Spends a player's points on lasting upgrades as somebody does who defends with towers.</summary>
internal static class Shopping
{
    /// <summary>What each upgrade is worth to him. The one that lags furthest behind its worth is next.</summary>
    private static readonly (string Key, float Worth)[] Wishes =
    [
        ("resourcePerSecond", 3), ("towerDamage", 3), ("towerAttackSpeed", 3), ("towerHealth", 1.5f), ("killReward", 1),
        ("warriorHealth", 1), ("warriorDamage", 1),
    ];

    public static void Spend(PlayerRecord record)
    {
        while (Wishes.Where(wish => record.GetUpgradePayment(wish.Key) != UpgradePayment.Unavailable)
            .OrderBy(wish => (record.GetUpgradeLevel(wish.Key) + 1) / wish.Worth)
            .Any(wish => record.UpgradeStat(wish.Key)))
        {
        }
    }
}
