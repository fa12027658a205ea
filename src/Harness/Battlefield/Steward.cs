using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Harness.Battlefield;

/// <summary>Knows what a sensible commander would want next. Others carry it out.</summary>
internal static class Steward
{
    /// <summary>
    /// Whoever is missing most at the lowest tower, the nearest first; with all on their way, swordsmen who clear the road. Null while
    /// the village should save.
    /// </summary>
    public static (Tower Tower, WarriorType Trade)? NextRecruit(Village village)
    {
        // Who stands is manned before the next one rises, and two of the second level go before one of the third.
        var towers = Find.All<Tower>()
            .OrderBy(static tower => !tower.IsRuin && tower.ArchersCount < tower.MaxArchers ? -1 : tower.TowerLevelController.CurrentLevel / 2)
            .ThenBy(static tower => tower.Transform.SiblingIndex).ToArray();
        foreach (var tower in towers)
            if (!tower.IsRuin && tower.Health < .6f * tower.MaxHealth && Coming(tower).Builders < 3 && CanPay(WarriorType.Builder))
                return (tower, WarriorType.Builder);
        foreach (var tower in towers)
        {
            var (coming, needs) = (Coming(tower), tower.Get<WarriorOccupancy>()!);
            (WarriorType Type, float Missing)[] wishes =
            [
                (WarriorType.Swordsman, 1 - (tower.SwordsmenCount + coming.Swordsmen) / (float)needs.MaxSwordsmen),
                (WarriorType.Archer, 1 - (tower.ArchersCount + coming.Archers) / (float)needs.MaxArchers),
                // Builders earn, but it is the others who hold a tower that stands.
                (WarriorType.Builder, (tower.IsRuin ? 1 : .4f) * (1 - (tower.BuildersCount + coming.Builders) / (float)needs.MaxBuilders)),
            ];
            var wish = wishes.MaxBy(static wish => wish.Missing);
            if (wish.Missing <= 0 && coming.Swordsmen < 4) wish = wishes[0];
            else if (wish.Missing <= 0) continue;
            return CanPay(wish.Type) ? (tower, wish.Type) : null;
        }
        return null;

        WarriorAssignmentCounts Coming(Tower tower) => village.GetAssignedWarriors(tower.Get<WarriorDestination>());

        bool CanPay(WarriorType type) => village.GetWarriorCost(type) <= village.ResourceManager!.CurrentResources;
    }

    /// <summary>A blessing for the towers that the village can well afford.</summary>
    public static BuffData? NextBuff(Village village)
    {
        var buffs = village.BuffSystem!;
        return buffs.AvailableBuffs.FirstOrDefault(buff => buff.TowerDamageMultiplier > 1 && !buffs.IsBuffActive(buff)
            && buffs.GetCurrentCost(buff) * 4 < village.ResourceManager!.CurrentResources);
    }
}
